namespace Wemble.Online;

/// <summary>The sign-in whose record the game server's session goes by.</summary>
public sealed class FirebaseAuthentication(Run run)
{
    readonly SignInService service = run.Get<SignInService>();

    public UserGoogleAccountInfo UserGoogleAccountInfo { get; } = run.Get<UserGoogleAccountInfo>();

    /// <summary>A cancel calls neither.</summary>
    public Task SignInWithGoogle(Action<UserGoogleAccountInfo>? onSuccess, Action<SignInException>? onFail) => Finish(service.SignIn, withToken: true, onSuccess, onFail);

    public Task OnGamesSignIn(Action<UserGoogleAccountInfo>? onSuccess, Action<SignInException>? onFail) => Finish(service.SignIn, withToken: false, onSuccess, onFail);

    public Task OnSignInSilently(Action<UserGoogleAccountInfo>? onSuccess, Action<SignInException>? onFail) =>
        Finish(() => Task.FromResult<SocialAuthData?>(service.SignInSilently()), withToken: true, onSuccess, onFail);

    async Task Finish(Func<Task<SocialAuthData?>> signIn, bool withToken, Action<UserGoogleAccountInfo>? onSuccess, Action<SignInException>? onFail)
    {
        SocialAuthData? who;
        try { who = await signIn(); }
        catch (SignInException e)
        {
            run.Note($"Google Is Faulted {e.Message}");
            onFail?.Invoke(e);
            return;
        }
        run.Note(who == null ? "Google Is Canceled" : "Google Is Succeed");
        if (who == null) return;
        var info = UserGoogleAccountInfo;
        (info.UserId, info.DispalyName, info.IdToken) = (who.id, who.UserName(), withToken ? who.token : null);
        if (!string.IsNullOrWhiteSpace(who.email)) info.Email = who.email;
        GoogleAuthPrefs.SaveUserData(info);
        onSuccess?.Invoke(info);
        service.SignOut();  // the next one asks anew
    }

    /// <summary>Only checks the token.</summary>
    public async Task<bool> SignInWithGoogleOnFirebase(string idToken) => (await SignInService.Ask<object>("check", new { token = idToken })).IsShowingSuccess();

    public void SignOutFromGoogle()
    {
        GoogleAuthPrefs.DeleteUserData();
        UserGoogleAccountInfo.IdToken = null;
        service.SignOut();
    }

    public static void HandleGooglePossibleErrors(SignInException? error) => NakamaClientManager.ShowError((error ?? new(SignInStatus.Error)).TextForThePlayer);
}
