using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Stage;

static class AccountActs
{
    /// <summary>
    /// Opens the account dialog. Its buttons are "sign in", "yes", "other way" and "confirm". With <c>--signed-in</c>, they are "sign out"
    /// and "delete". <c>--asks sign_out</c> taps that button. <c>--settings</c> only opens the settings, where a button leads to this
    /// dialog.
    /// </summary>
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

    /// <summary>The dialog with the player's name and portrait. <c>--new</c>: the player hasn't chosen them yet.</summary>
    [Act("profile")]
    static void Profile(Run run, Options options)
    {
        if (!options.Has("new")) Acts.NamePlayer();
        Acts.OpenMap(run);
        MainContainer.PopupManager.ShowDialog<ProfilePopup>(ProfilePopup.Path);
    }

    /// <summary>
    /// The player has played on two computers, and must choose which garden to keep. The buttons are "keep here" and "keep there".
    /// </summary>
    [Act("two-gardens")]
    static void TwoGardens(Run run)
    {
        Acts.OpenMap(run);
        var here = new CloudGarden("", "", null, Level: 64, Day: 7, Coins: 12_850, run.Clock.Utc.AddHours(-3));
        var there = here with { Level = 1058, Day = 6, LastPlayed = run.Clock.Utc.AddDays(-12) };
        _ = MainContainer.PopupManager.ShowDialog<TwoGardensPopup>(TwoGardensPopup.Path).Choose(here, there);
    }

    /// <summary>The garden in the cloud was saved by a newer version of the game, so this version can't load it.</summary>
    [Act("newer-game")]
    static void NewerGame(Run run)
    {
        Acts.OpenMap(run);
        ErrorPopup.Show(LocalizationTerms.Gardens.UpdateFirst);
    }

    /// <summary>The sign-in dialog after the player has typed a wrong name and password.</summary>
    [Act("wrong-password")]
    static void SignInWithWrongPassword(Run run)
    {
        Acts.OpenMap(run);
        run.Watch(MainContainer.SaveSystemManager.SignIn(), "the sign-in");
        run.Play(1);
        var hand = new Hand(run);
        foreach (string input in (string[])["Shirin", "pomegranate"])  // the name, then the password
        {
            hand.Type(input);
            hand.Key(EditKey.Enter);
            run.Step();
        }
    }
}
