using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;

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

    /// <summary>Both have been played since they parted. Tap on: "keep here", "keep there".</summary>
    [Act("two-gardens")]
    static void TwoGardens(Run run)
    {
        Acts.OpenMap(run);
        var here = new CloudGarden("", "", null, Level: 64, Day: 7, Coins: 12_850, run.Clock.Utc.AddHours(-3));
        _ = MainContainer.PopupManager.ShowDialog<TwoGardensPopup>(TwoGardensPopup.Path).Choose(here, here with { Level = 1058, Day = 6, LastPlayed = run.Clock.Utc.AddDays(-12) });
    }

    /// <summary>The garden at the server is one that this version of the game can't take.</summary>
    [Act("newer-game")]
    static void NewerGame(Run run)
    {
        Acts.OpenMap(run);
        ErrorPopup.Show(LocalizationTerms.Gardens.UpdateFirst);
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
