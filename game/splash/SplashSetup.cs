namespace Wemble.Splash;

/// <summary>Registers the scene and the dialogs of this folder.</summary>
static class SplashSetup
{
    public static void Register(Run run)
    {
        run.Scenes.Register(SplashScene.Path, SplashScene.Build);
        run.Get<Templates>().Register<DownloadFailedPopup>(DownloadFailedPopup.Path);
        run.Get<Templates>().Register<DownloadSizePopup>(DownloadSizePopup.Path);
        run.Get<Templates>().Register<UpdateGamePopup>(UpdateGamePopup.Path);
        run.Get<Templates>().Register<PrivacyPolicyPopup>(PrivacyPolicyPopup.Path);
        run.Get<Templates>().Register<SaveNoticePopup>(SaveNoticePopup.Path);

        // Players accept the privacy policy on each computer, so this isn't saved to the cloud.
        run.Get<CloudSockets>().ExcludeFromCloudSave("privacy_policy_accepted");

        // SaveWatch tells the player when the game can't be saved. LogOutStamp stores when the player leaves the game.
        run.Scenes.KeepAcrossScenes(run.Root.Make("save watch", o => o.Add(new SaveWatch())));
        run.Scenes.KeepAcrossScenes(run.Root.Make("log out", o => o.Add(new LogOutStamp())));
    }
}
