using Wemble.Clan;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

static class ClanActs
{
    static ClanController Client => ClanController.Current;
    static PopupManager Popups => MainContainer.PopupManager;

    /// <summary>A player of level 40 on the map, who knows the teams.</summary>
    static void Arrive(Run run, int level = 40)
    {
        Acts.NamePlayer();
        (MainContainer.MetaInventory.LastLevel, ClanPrefs.ShowClanIntroPopupDone) = (level, true);
        ClanTutorial.SetAllDone(true);
        Acts.OpenMap(run);
    }

    /// <summary>In "Tea and Sugar" since a while: the player has said hello and asked for lives.</summary>
    internal static void Join(Run run, double hours = 3)
    {
        Arrive(run);
        ClanPrefs.HasReceivedTeamJoiningReward = true;
        run.Play(() => Client.Users.EditMe(TournamentPref.Avatar, TournamentPref.Username));
        run.Play(() => Client.Teams.RequestToJoin("1", () => { }));
        run.Clock.Shift(TimeSpan.FromHours(hours));
        run.Play(() => Client.Chat.SendMessage(TranslationUtil.IsPersian() ? "سلام به همه! 😂 کی مرحلهٔ ۳۴ رو رد کرده؟" : "Hello everyone! 😂 Who has got past the level with all the watermelons and the two snails?"));
        run.Play(() => Client.Donations.AskForDonation());
        run.Clock.Shift(TimeSpan.FromMinutes(45));
    }

    /// <summary>With <c>--early</c> for level 32, <c>--friends</c>, <c>--fail PATH</c>. <c>--tap A,B</c> goes further.</summary>
    [Act("teams", Samples = ["", "--early", "--friends", "--tap info", "--tap tab-find", "--tap tab-find,search", "--tap tab-find,line", "--tap tab-find --fail team/suggested", "--tap tab-create", "--tap tab-create,cloth"])]
    static void Without(Run run, Options options)
    {
        Arrive(run, options.Has("early") ? 32 : 40);
        Show(run, options);
    }

    [Act("team", Samples = ["--tap tab-chat", "--tap tab-team", "--tap tab-team,about"])]
    static void Member(Run run, Options options)
    {
        Join(run);
        Show(run, options);
    }

    /// <summary>Of a private team, with residents at its door.</summary>
    [Act("team-leader", Samples = ["--tap tab-chat", "--tap tab-team,edit"])]
    static void Leader(Run run, Options options)
    {
        Arrive(run);
        var draft = new TeamDraft("4,5", TranslationUtil.IsPersian() ? "آواز بلبل" : "Garden Birds", "", 33, IsPrivate: false);
        run.Play(() => Client.Teams.CreateTeam(draft));
        run.Clock.Shift(TimeSpan.FromHours(8));
        run.Play(() => Client.Teams.EditTeam(draft with { IsPrivate = true }));
        run.Clock.Shift(TimeSpan.FromHours(20));
        Show(run, options);
    }

    /// <summary>What a careless server might send. It answers nothing more, so that this stays.</summary>
    [Act("team-hostile", Samples = [])]
    static void Hostile(Run run, Options options)
    {
        Join(run);
        Show(run, options);
        run.Play(1);
        string[] words = ["<color=red>{0}</color> \"'; DROP TABLE %", "\u202Eevil\uD83D \uE000", "a" + new string('\n', 100) + "b", new('W', 10_000)];
        MessageSender[] people = [.. words.Select(word => new MessageSender { ID = word, ProfileName = word, Avatar = word, Level = int.MaxValue })];
        string[] kinds = options.Has("notices") ? ["Join", "LifeRequest", "JoinRequest"] : ["Conversation"];
        Client.Models.Chat = [.. from one in people from kind in kinds select new Message { Type = kind, Sender = one, Text = one.ID, Time = one.ID }];
        Client.Models.MyTeam!.Members = people;
        Client.Models.MyTeam = Client.Models.MyTeam with { Name = words[^1], Description = words[^1] };
        run.World().Faults.Add(new Fault("") { Status = 500 });
    }

    static void Show(Run run, Options options)
    {
        if (options.Has("fail")) run.World().Faults.Add(new Fault(options.Text("fail", "")) { Status = 500 });
        ClanContainer.Current.ClanMainPopupManager.TryToOpenClanPopup(dialog =>
        {
            if (options.Has("friends")) dialog.Tabs = [ClanTabState.FriendTab, ClanTabState.LeaderboardTab];
        });
        run.PlayUntil(() => Popups.Top is ClanGamePopup);
        foreach (string name in options.Text("tap", "").Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            run.Play(1.1);
            new Hand(run).Tap(name);
        }
    }

    [Act("teams-intro")]
    static void Introduction(Run run)
    {
        Arrive(run);
        ClanPopup.Show<ClanIntroPopup>(ClanIntroPopup.Path);
    }

    [Act("teams-tutorial")]
    static void Tutorial(Run run, Options options)
    {
        Arrive(run);
        ClanTutorial.SetAllDone(false);
        Show(run, options);
    }

    /// <summary>Lives that wait; with <c>--alone</c> the banner, and below it the failed row, or with <c>--late</c> the waiting one.</summary>
    [Act("teams-inbox", Samples = ["", "--alone", "--alone --late"])]
    static void Inbox(Run run, Options options)
    {
        if (options.Has("alone")) Arrive(run);
        else Join(run);
        if (options.Has("alone")) run.World().Faults.Add(options.Has("late") ? new("player/heart/inbox") { LateSeconds = 8 } : new Fault("player/heart/inbox") { Status = 500 });
        ClanPopup.Show<TaskInboxPopup>(TaskInboxPopup.Path).TryToChangeTab(InboxTabsState.InboxMessageTab);
    }
}
