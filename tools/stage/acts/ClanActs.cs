using Wemble.Clan;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Acts for the teams, which the code calls clans. Players can join a team from level 33 on.</summary>
static class ClanActs
{
    static ClanController Client => ClanController.Current;
    static PopupManager Popups => MainContainer.PopupManager;

    /// <summary>Opens the map for a player without a team, who has seen the introduction and the tutorial of the teams.</summary>
    static void OpenMap(Run run, int level = 40)
    {
        Acts.NamePlayer();
        MainContainer.MetaInventory.LastLevel = level;
        ClanPrefs.ShowClanIntroPopupDone = true;
        ClanTutorial.SetAllDone(true);
        Acts.OpenMap(run);
    }

    /// <summary>
    /// Makes the player a member of the team "Tea and Sugar". After some hours, the player has greeted the others and asked for lives.
    /// </summary>
    internal static void Join(Run run, double hours = 3)
    {
        const string TeaAndSugar = "1";  // the team's ID
        OpenMap(run);
        ClanPrefs.HasReceivedTeamJoiningReward = true;  // so there is no gift for joining
        run.Play(() => Client.Users.EditMe(TournamentPref.Avatar, TournamentPref.Username));  // the team sees this name
        run.Play(() => Client.Teams.RequestToJoin(TeaAndSugar, whenJoined: () => { }));
        run.Clock.Shift(TimeSpan.FromHours(hours));
        string hello = TranslationUtil.IsPersian() ? "سلام به همه! 😂 کی مرحلهٔ ۳۴ رو رد کرده؟"
            : "Hello everyone! 😂 Who has got past the level with all the watermelons and the two snails?";
        run.Play(() => Client.Chat.SendMessage(hello));
        run.Play(() => Client.Donations.AskForDonation());
        run.Clock.Shift(TimeSpan.FromMinutes(45));  // meanwhile, simulated members answer
    }

    /// <summary>
    /// Opens the teams' dialog. <c>--fail PATH</c>: the server refuses requests to this path. <c>--friends</c>: only the tabs of the
    /// friends and the leaderboard. <c>--tap A,B</c> taps these buttons, one after the other.
    /// </summary>
    static void ShowTeams(Run run, Options options)
    {
        if (options.Has("fail")) run.World().Faults.Add(new Fault(options.Text("fail", "")) { Status = 500 });
        ClanContainer.Current.ClanMainPopupManager.TryToOpenClanPopup(dialog =>
        {
            if (options.Has("friends")) dialog.Tabs = [ClanTabState.FriendTab, ClanTabState.LeaderboardTab];
        });
        run.PlayUntil(() => Popups.Top is ClanGamePopup);
        foreach (string name in options.Text("tap", "").Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            run.Play(1.1);  // until nothing moves any more
            new Hand(run).Tap(name);
        }
    }

    /// <summary>
    /// The teams' dialog for a player without a team. <c>--early</c>: the player is at level 32, one too low for teams. For the other
    /// options see <see cref="ShowTeams"/>.
    /// </summary>
    [Act("teams", Samples =
    [
        "", "--early", "--friends", "--tap info", "--tap tab-find", "--tap tab-find,search", "--tap tab-find,line",
        "--tap tab-find --fail team/suggested", "--tap tab-create", "--tap tab-create,cloth",
    ])]
    static void WithoutTeam(Run run, Options options)
    {
        OpenMap(run, options.Has("early") ? 32 : 40);
        ShowTeams(run, options);
    }

    /// <summary>The teams' dialog for a member of a team. For the options see <see cref="ShowTeams"/>.</summary>
    [Act("team", Samples = ["--tap tab-chat", "--tap tab-team", "--tap tab-team,about"])]
    static void Member(Run run, Options options)
    {
        Join(run);
        ShowTeams(run, options);
    }

    /// <summary>The player leads a private team, and others have asked to join it.</summary>
    [Act("team-leader", Samples = ["--tap tab-chat", "--tap tab-team,edit"])]
    static void Leader(Run run, Options options)
    {
        OpenMap(run);
        string name = TranslationUtil.IsPersian() ? "آواز بلبل" : "Garden Birds";
        var draft = new TeamDraft(Avatar: "4,5", name, Description: "", MinLevelToJoin: 33, IsPrivate: false);
        run.Play(() => Client.Teams.CreateTeam(draft));

        // Computer players join while the team is open. When it is private, they ask to join it.
        run.Clock.Shift(TimeSpan.FromHours(8));
        run.Play(() => Client.Teams.EditTeam(draft with { IsPrivate = true }));
        run.Clock.Shift(TimeSpan.FromHours(20));
        ShowTeams(run, options);
    }

    /// <summary>
    /// A team with names and messages that could break the layout: markup, control characters, very long words. <c>--notices</c> shows them
    /// in notices instead of messages.
    /// </summary>
    [Act("team-hostile", Samples = [])]
    static void Hostile(Run run, Options options)
    {
        Join(run);
        ShowTeams(run, options);
        run.Play(1);
        string manyLines = "a" + new string('\n', 100) + "b";
        string oddCharacters = "\u202Eevil\uD83D \uE000";  // reversed writing direction, half an emoji, a private-use character
        string[] hostileTexts = ["<color=red>{0}</color> \"'; DROP TABLE %", oddCharacters, manyLines, new('W', 10_000)];
        MessageSender[] members =
        [
            .. hostileTexts.Select(text => new MessageSender { ID = text, ProfileName = text, Avatar = text, Level = int.MaxValue }),
        ];
        string[] messageTypes = options.Has("notices") ? ["Join", "LifeRequest", "JoinRequest"] : ["Conversation"];

        // Each member's ID is a hostile text. It is also the text and the time of the member's messages.
        Client.Models.Chat =
        [
            .. from member in members
               from type in messageTypes
               select new Message { Type = type, Sender = member, Text = member.ID, Time = member.ID },
        ];
        Client.Models.MyTeam!.Members = members;
        Client.Models.MyTeam = Client.Models.MyTeam with { Name = hostileTexts[^1], Description = hostileTexts[^1] };

        // From now on every request fails. A good reply would replace these texts.
        run.World().Faults.Add(new Fault(Path: "") { Status = 500 });
    }

    [Act("teams-intro")]
    static void Introduction(Run run)
    {
        OpenMap(run);
        ClanPopup.Show<ClanIntroPopup>(ClanIntroPopup.Path);
    }

    [Act("teams-tutorial")]
    static void Tutorial(Run run, Options options)
    {
        OpenMap(run);
        ClanTutorial.SetAllDone(false);
        ShowTeams(run, options);
    }

    /// <summary>
    /// The inbox with lives from the team. <c>--alone</c>: the player has no team, and the inbox couldn't be loaded. <c>--alone --late</c>:
    /// the player has no team, and the inbox is still loading.
    /// </summary>
    [Act("teams-inbox", Samples = ["", "--alone", "--alone --late"])]
    static void Inbox(Run run, Options options)
    {
        if (options.Has("alone"))
        {
            OpenMap(run);
            const string Request = "player/heart/inbox";
            run.World().Faults.Add(options.Has("late") ? new Fault(Request) { LateSeconds = 8 } : new Fault(Request) { Status = 500 });
        }
        else Join(run);
        ClanPopup.Show<TaskInboxPopup>(TaskInboxPopup.Path).TryToChangeTab(InboxTabsState.InboxMessageTab);
    }
}
