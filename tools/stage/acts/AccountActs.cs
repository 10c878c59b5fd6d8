using Wemble.Meta;
using Wemble.Online;

namespace Wemble.Stage;

static class AccountActs
{
    /// <summary>Tap on: "sign in", "yes", "other way", "confirm"; with --signed-in "sign out" or "delete".</summary>
    [Act("account")]
    static void Account(Run run, Options options)
    {
        Acts.OpenMap(run);
        GoogleSignInPref.IsSignedIn = options.Has("signed-in");
        MainContainer.PopupManager.ShowDialog<SettingPopup2>(SettingPopup2.Path);
        if (!options.Has("settings")) AccountPopup.Entry().Open();
    }

    [Act("wrong-password")]
    static void WrongPassword(Run run)
    {
        Acts.OpenMap(run);
        run.Watch(MainContainer.SaveSystemManager.SignIn(), "the sign-in");
        run.Play(1);
        var hand = new Hand(run);
        foreach (string typed in (string[])["Shirin", "pomegranate"])
        {
            hand.Type(typed);
            hand.Key(EditKey.Enter);
            run.Step();
        }
    }
}
