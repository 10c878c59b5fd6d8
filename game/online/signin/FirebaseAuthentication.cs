namespace Wemble.Online;

/// <summary>
/// Signs the player in for the session at the game server, and stores their account in <see cref="GoogleAuthPrefs"/>. Despite the names,
/// the account is neither Google's nor Firebase's: it is the one that <see cref="SignInService"/> asks for.
/// </summary>
public sealed class FirebaseAuthentication(Run run)
{
    readonly SignInService service = run.Get<SignInService>();

    public UserGoogleAccountInfo UserGoogleAccountInfo { get; } = run.Get<UserGoogleAccountInfo>();

    /// <summary>Asks the player for their account. If they cancel, neither callback is called.</summary>
    public Task SignInWithGoogle(Action<UserGoogleAccountInfo>? onSuccess, Action<SignInException>? onFail) =>
        SignIn(service.SignIn, keepsToken: true, onSuccess, onFail);

    /// <summary>Like <see cref="SignInWithGoogle"/>, but the game doesn't keep the account's token.</summary>
    public Task OnGamesSignIn(Action<UserGoogleAccountInfo>? onSuccess, Action<SignInException>? onFail) =>
        SignIn(service.SignIn, keepsToken: false, onSuccess, onFail);

    /// <summary>Signs in without asking the player, with the account that <see cref="SignInService"/> still remembers.</summary>
    public Task OnSignInSilently(Action<UserGoogleAccountInfo>? onSuccess, Action<SignInException>? onFail) =>
        SignIn(() => Task.FromResult<SocialAuthData?>(service.SignInSilently()), keepsToken: true, onSuccess, onFail);

    async Task SignIn(
        Func<Task<SocialAuthData?>> signIn, bool keepsToken, Action<UserGoogleAccountInfo>? onSuccess, Action<SignInException>? onFail)
    {
        SocialAuthData? signedIn;
        try { signedIn = await signIn(); }
        catch (SignInException e)
        {
            run.Note($"Google Is Faulted {e.Message}");
            onFail?.Invoke(e);
            return;
        }
        run.Note(signedIn == null ? "Google Is Canceled" : "Google Is Succeed");
        if (signedIn == null) return;

        var info = UserGoogleAccountInfo;
        info.UserId = signedIn.id;
        info.DispalyName = signedIn.UserName();
        info.IdToken = keepsToken ? signedIn.token : null;
        if (!string.IsNullOrWhiteSpace(signedIn.email)) info.Email = signedIn.email;
        GoogleAuthPrefs.SaveUserData(info);
        onSuccess?.Invoke(info);

        service.SignOut();  // the next sign-in must ask the player again
    }

    /// <returns>Whether the server accepts the token. Nothing else happens.</returns>
    public async Task<bool> SignInWithGoogleOnFirebase(string idToken)
    {
        var response = await SignInService.Send<object>("check", new { token = idToken });
        return response.IsShowingSuccess();
    }

    public void SignOutFromGoogle()
    {
        GoogleAuthPrefs.DeleteUserData();
        UserGoogleAccountInfo.IdToken = null;
        service.SignOut();
    }

    public static void HandleGooglePossibleErrors(SignInException? error) =>
        NakamaClientManager.ShowError((error ?? new(SignInStatus.Error)).TextForThePlayer);
}
