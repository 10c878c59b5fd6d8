using Wemble.Meta;
using Wemble.Online;

namespace Wemble.Stage;

static class AccountActs
{
    /// <summary>Tap on: "sign in", "yes", "other way", "confirm"; with --signed-in "sign out" or "delete". <c>--asks</c> taps the first.</summary>
    [Act("account", Samples = ["", "--signed-in", "--signed-in --asks sign_out", "--signed-in --asks delete"])]
    static void Account(Run run, Options options)
    {
        Acts.OpenMap(run);
        GoogleSignInPref.IsSignedIn = options.Has("signed-in");
        MainContainer.PopupManager.ShowDialog<SettingPopup2>(SettingPopup2.Path);
        if (!options.Has("settings")) AccountPopup.Entry().Open();
        run.Play(.6);
        if (options.Has("asks")) new Hand(run).Tap(options.Text("asks", "").Replace('_', ' '));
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
