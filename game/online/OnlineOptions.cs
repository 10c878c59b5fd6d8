using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Online;

/// <summary>The developers' ways to the sign-in, the game server, and the texts for the server's configuration.</summary>
[Category("Online")]
sealed class OnlineOptions(Run run)
{
    /// <summary>Success: the dialog decides.</summary>
    public SignInStatus SignInEndsWith
    {
        get => run.Get<SignInService>().ForcedStatus ?? SignInStatus.Success;
        set => run.Get<SignInService>().ForcedStatus = value;
    }

    public double SignInLateSeconds
    {
        get => run.Get<SignInService>().LateSeconds;
        set => run.Get<SignInService>().LateSeconds = value;
    }

    public bool SignInAnswersTwice
    {
        get => run.Get<SignInService>().AnswersTwice;
        set => run.Get<SignInService>().AnswersTwice = value;
    }

    public AuthType GameServerAuthType
    {
        get => NakamaPrefs.GetAuthType();
        set => NakamaPrefs.SetAuthType(value);
    }

    public void SaveToTheCloud() => run.Watch(MainContainer.SaveSystemManager.TryToSaveGameInSilence(), "the cloud save");
    public void ResetGameServerSession() => MainContainer.NakamaClientManager.ResetSession();

    public void SignInAndLinkGameServer() =>
        run.Watch(MainContainer.FirebaseAuthentication.SignInWithGoogle(who => run.Watch(Link(who), "the link"), FirebaseAuthentication.HandleGooglePossibleErrors), "the sign-in");

    async Task Link(UserGoogleAccountInfo who)
    {
        if (await MainContainer.FirebaseAuthentication.SignInWithGoogleOnFirebase(who.IdToken!))
            await MainContainer.NakamaClientManager.LinkEmail(() => run.Note("The game server's account is linked."), () => FirebaseAuthentication.HandleGooglePossibleErrors(null));
    }

    public void SignOutOfGameServer() => MainContainer.FirebaseAuthentication.SignOutFromGoogle();
    public void CopyApiKeysJson() => run.Get<Device>().Clipboard = MainContainer.ServerApiKeysRepository.GenerateJson();
    public void CopyGameServerJson() => run.Get<Device>().Clipboard = MainContainer.NakamaClientManager.GetConfig().GenerateJson();
}
