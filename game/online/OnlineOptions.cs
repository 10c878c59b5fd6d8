using System.ComponentModel;

namespace Wemble.Online;

/// <summary>Options in the developers' panel for the sign-in, the game server and the server's configuration.</summary>
[Category("Online")]
sealed class OnlineOptions(Run run)
{
    const string LoginCategory = "Nakama Login";

    [Option("How a sign-in ends. With Success, it ends as the player chooses in the dialog.")]
    public SignInStatus SignInEndsWith
    {
        get => run.Get<SignInService>().ForcedStatus ?? SignInStatus.Success;
        set => run.Get<SignInService>().ForcedStatus = value;
    }

    [Option("The delay of a sign-in's result in seconds.")]
    public double SignInLateSeconds
    {
        get => run.Get<SignInService>().LateSeconds;
        set => run.Get<SignInService>().LateSeconds = value;
    }

    [Option("Whether a sign-in reports its result twice.")]
    public bool SignInAnswersTwice
    {
        get => run.Get<SignInService>().AnswersTwice;
        set => run.Get<SignInService>().AnswersTwice = value;
    }

    [Category(LoginCategory), Option("Stores Custom as the kind of login at the game server.")]
    public void SetCustomLogin() => NakamaPrefs.SetAuthType(AuthType.Custom);

    [Category(LoginCategory), Option("Stores Email as the kind of login at the game server.")]
    public void SetEmailLogin() => NakamaPrefs.SetAuthType(AuthType.Email);

    [Category(LoginCategory), Option("Stores Google as the kind of login: a linked account then gets no new session.")]
    public void SetGoogleLogin() => NakamaPrefs.SetAuthType(AuthType.Google);

    [Option("Uploads the save of a player who is signed in.")]
    public Task SaveToTheCloud() => MainContainer.SaveSystemManager.TryToSaveGameInSilence();

    [Option("Forgets the game server's session, and asks for a new one.")]
    public void ResetGameServerSession() => MainContainer.NakamaClientManager.ResetSession();

    [Option("Signs in, and links the game server's account to that one.", ClosesPanel = true)]
    public void SignInAndLinkGameServer()
    {
        var signIn = MainContainer.FirebaseAuthentication.SignInWithGoogle(
            account => run.Watch(Link(account), "the link"), FirebaseAuthentication.HandleGooglePossibleErrors);
        run.Watch(signIn, "the sign-in");
    }

    async Task Link(UserGoogleAccountInfo account)
    {
        bool isTokenValid = await MainContainer.FirebaseAuthentication.SignInWithGoogleOnFirebase(account.IdToken!);
        if (!isTokenValid) return;
        await MainContainer.NakamaClientManager.LinkEmail(
            () => run.Note("The game server's account is linked."), () => FirebaseAuthentication.HandleGooglePossibleErrors(null));
    }

    [Option("Signs out of the linked account.")]
    public void SignOutOfGameServer() => MainContainer.FirebaseAuthentication.SignOutFromGoogle();

    [Option("Copies the server's paths, in the form of its configuration.")]
    public void CopyApiKeysJson() => run.Get<Device>().Clipboard = MainContainer.ServerApiKeysRepository.GenerateJson();

    [Option("Copies the game server's settings, in the form of its configuration.")]
    public void CopyGameServerJson() => run.Get<Device>().Clipboard = MainContainer.NakamaClientManager.GetConfig().GenerateJson();
}
