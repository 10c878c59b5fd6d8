using Wemble.Clan;
using Wemble.Inventory;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Clan;

/// <summary>
/// A game in English with the map open, and its server. Unless <c>isNew</c> is true, the player has a name and has seen the lessons about
/// teams.
/// </summary>
sealed class TeamGame : IDisposable
{
    readonly MapScene map;

    public TeamGame(int level = 40, bool isNew = false, World? world = null, string? data = null, string name = "Sara") => map = new(() =>
    {
        Run.Current.WithServer(world);
        TranslationUtil.SetEnglish();
        Stock.LastLevel = level;
        if (isNew) return;
        TournamentPref.Username = name;
        ClanPrefs.ShowClanIntroPopupDone = true;
        ClanTutorial.SetAllDone(true);
    }, data);

    public Run Run => map.Run;
    public Hand Hand => map.Hand;
    public World World => Run.World();

    public static MetaInventory Stock => MainContainer.MetaInventory;
    public static BasePopup? Top => MainContainer.PopupManager.Top;
    public static ClanController Client => ClanController.Current;

    public void Until(string what, Func<bool> isSo) => map.Until(what, isSo);
    public int RequestsTo(string path) => map.RequestsTo(path);
    public T Await<T>(Task<T> task) => map.Await(task);

    public void Tap(params string[] names)
    {
        foreach (string name in names)
        {
            Hand.Tap(name);
            Run.Play(Top is YesNoPopup ? 1.1 : .4);  // questions ignore taps for a second
        }
    }

    public void Type(string field, string text)
    {
        Hand.Tap(field);
        Hand.Key(EditKey.SelectAll);
        Hand.Type(text);
    }

    /// <summary>Closes all dialogs, and opens the teams with the button on the map.</summary>
    public void Open()
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        Until("the button for teams can be tapped", () => Hand.TryTap("teams"));
        Run.Play(.4);
    }

    public void OpenInbox()
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        ClanPopup.Show<TaskInboxPopup>(TaskInboxPopup.Path).TryToChangeTab(InboxTabsState.InboxMessageTab);
        Run.Play(.5);
    }

    public void TakeGift()
    {
        Assert.IsType<GiftUnpackerPopup>(Top);
        for (int taps = 0; taps < 30 && Top is not ClanGamePopup; taps++, Run.Play(.5)) Hand.TapAnything(new(1));
    }

    /// <summary>Joins the team "Tea and Sugar". The player doesn't get the gift for the first team.</summary>
    public void Join()
    {
        ClanPrefs.HasReceivedTeamJoiningReward = true;
        Assert.Null(Await(Client.Teams.RequestToJoin("1", () => { })));
    }

    public void PassMinutes(double minutes) => Run.Clock.Shift(TimeSpan.FromMinutes(minutes));
    public void Dispose() => map.Dispose();
}
