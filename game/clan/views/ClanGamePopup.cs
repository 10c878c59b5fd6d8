using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

public enum ClanTabState { AboutTeamTab, LeaderboardTab, FriendTab, CreateTeamTab, JoinTeamTab, MyTeamTab, ChatTab }

/// <summary>
/// The teams' main dialog. When it opens, all tabs send their requests to the server. The content of a tab is built when it is shown for
/// the first time.
/// </summary>
public sealed class ClanGamePopup : ClanPopup
{
    public const string Path = "popups/clan";

    const double FadeSeconds = .15;

    readonly List<View> pages = [];
    TabRow tabRow = null!;
    Component pageArea = null!;

    /// <summary>Which tabs the dialog has. That depends on the player's level, and on whether the player is in a team.</summary>
    public IReadOnlyList<ClanTabState> Tabs { get; set; } = ChooseTabs();

    /// <summary>A message that is shown for a moment when the dialog has opened.</summary>
    public string? OpeningMessage { get; set; }
    public ClanTabState CurrentTab => Tabs[tabRow.OpenIndex];

    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>The content of a tab. Null if the dialog doesn't have that tab.</summary>
    public T? Page<T>() where T : View => pages.OfType<T>().FirstOrDefault();

    static ClanTabState[] ChooseTabs()
    {
        if (!ClanContainer.Current.IsClanUnlocked) return [ClanTabState.AboutTeamTab, ClanTabState.LeaderboardTab];
        if (Client.Models.MyTeam == null) return [ClanTabState.LeaderboardTab, ClanTabState.JoinTeamTab, ClanTabState.CreateTeamTab];
        return [ClanTabState.LeaderboardTab, ClanTabState.MyTeamTab, ClanTabState.ChatTab];
    }

    protected override Component Build()
    {
        pages.AddRange(Tabs.Select(tab => Part($"{tab}", MakePage(tab)).Fill()));
        foreach (var page in pages) page.Object.Active = page == pages[0];
        Component[] buttons = [.. Tabs.Select(TabButton)];
        tabRow = Part("tabs", new TabRow(buttons, open: 0) { ClosedHeight = 92, OpenHeight = 126 }).Holding(Row(22, buttons).High(126));
        pageArea = Layers([.. pages]).Fill();
        return ClanParts.Sheet(pageArea, Close).Holding(
            tabRow.At(0, 0, 60, -126),
            InfoButton(() => Show<ClanInfoPopup>(ClanInfoPopup.Path)).At(0, 0, -34, -40));
    }

    protected override void Started() => Object.Later(0, () =>
    {
        // By now the open tab has built its parts, too.
        if (OpeningMessage != null) ClanAnimatedErrorText.Show(OpeningMessage, pageArea, holdSeconds: 2.5);
        if (ClanContainer.Current.IsClanUnlocked && !ClanPrefs.GetShownMainTutorial()) Object.Add(new ClanTutorial(this));
    });

    static View MakePage(ClanTabState tab) => tab switch
    {
        ClanTabState.LeaderboardTab => new LeaderboardTab(),
        ClanTabState.JoinTeamTab => new JoinTeamTab(),
        ClanTabState.CreateTeamTab => new CreateTeamTab(),
        ClanTabState.MyTeamTab => new MyTeamTab(Client.Models.MyTeam!),
        ClanTabState.ChatTab => new ChatTab(Client.Models.MyTeam!),
        ClanTabState.FriendTab => new AboutTeamTab(LocalizationTerms.General.Utils.ComingSoon),
        _ => new AboutTeamTab(string.Format(LocalizationTerms.Clan.About.FromLevel, Digits(ClanConfig.Teams.UnlockedLevel))),
    };

    Component TabButton(ClanTabState tab)
    {
        var (picture, title) = tab switch
        {
            ClanTabState.LeaderboardTab => ("tab-top", LocalizationTerms.Clan.Buttons.Leaderboard.Title),
            ClanTabState.JoinTeamTab => ("tab-find", LocalizationTerms.Clan.Buttons.JoinTeam.Title),
            ClanTabState.CreateTeamTab => ("tab-create", LocalizationTerms.Clan.Buttons.CreateTeam.Title),
            ClanTabState.MyTeamTab => ("tab-team", LocalizationTerms.Clan.Buttons.MyTeam.Title),
            ClanTabState.ChatTab => ("tab-chat", LocalizationTerms.Clan.Buttons.Chat.Title),
            ClanTabState.FriendTab => ("tab-friends", LocalizationTerms.Clan.Buttons.FriendButton.Title),
            _ => ("tab-about", LocalizationTerms.Clan.Buttons.AboutTeam.Title),
        };
        return Row(12, Icon(picture, 76), Text(title).Sized(40).OneLine()).Pad(24, 8, 24, 0).Wide(380).On("tab")
            .Tap(() => TryToChangeTab(tab)).AtBottom().Named(picture);
    }

    public void TryToChangeTab(ClanTabState tab)
    {
        if (tab == CurrentTab) return;
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        pages[tabRow.OpenIndex].Object.Active = false;
        tabRow.Show(Tabs.ToList().IndexOf(tab));
        var page = pages[tabRow.OpenIndex].Object;

        // Fade the new page in. A Block sets the opacity of its whole object, here of the page.
        var pageBlock = page.Find<Block>() ?? page.Add(new Block());
        page.Active = true;
        pageBlock.Alpha = 0;
        page.Animate(0, 1, FadeSeconds, alpha => pageBlock.Alpha = (float)alpha);
    }
}
