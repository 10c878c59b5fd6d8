using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Tournaments;
using Wemble.Ui;

namespace Wemble.Stage;

static class ContestActs
{
    static T Show<T>(string path) where T : BasePopup => MainContainer.PopupManager.ShowDialog<T>(path);

    /// <summary>Logs what the providers hear of --event NAME.</summary>
    [Act("live-event", OpensDialog = false)]
    static void LiveEvent(Run run, Options options)
    {
        Acts.OpenMap(run);
        new LiveOpsOptions { EventName = options.Text("event", "ProgressiveOffer") }.CollectEvent();
    }

    [Act("profile")]
    static void Profile(Run run, Options options)
    {
        if (!options.Has("new")) Acts.NamePlayer();
        Acts.OpenMap(run);
        Show<ProfilePopup>(ProfilePopup.Path);
    }

    /// <summary>With --price N, --cash or --tags: forms that the calendar never offers.</summary>
    static void PassLastLevel(Run run, Options options)
    {
        Acts.GoTo(run, DayOfWeek.Monday);
        Acts.NamePlayer();
        MainContainer.MetaInventory.LastLevel = run.Get<LevelSource>().LastLevel + 1;
        Acts.OpenMap(run);
        var offer = ChallengePref.Offer!;
        var rules = offer.RewardContent.ServerConfig!;
        (rules.HasEntryCoin, rules.EntryCoin, rules.IsShowdownGameMode, rules.SpecialTagItem) = (options.Has("price"), options.Int("price", 0), options.Has("cash"), options.Has("tags"));
        ChallengePref.Offer = offer;
        TournamentServerConfig.SaveTournamentConfigFromData(rules);
    }

    [Act("champions-new-levels")]
    static void NewLevels(Run run, Options options)
    {
        PassLastLevel(run, options);
        MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
    }

    [Act("champions-start")]
    static void ChampionsStart(Run run, Options options)
    {
        PassLastLevel(run, options);
        Show<BasePopup>("popups/start-tournament");
    }

    /// <summary>With --count cups; --over: the week has ended.</summary>
    [Act("champions")]
    static void Champions(Run run, Options options)
    {
        PassLastLevel(run, options);
        run.Play(() => TournamentLogic.Current.Join(ChallengePref.Offer!, withReminder: false));
        TournamentLogic.Current.IncreaseScore(options.Int("count", 150));
        (TournamentPref.CurrentLevel, TournamentPref.CurrentGoldMedal) = (12, 9);
        run.Get<Prefs>().Set(ChallengePref.GiftsKey, "[5]");
        run.Play(1);
        if (options.Has("over")) run.Clock.Shift(TimeSpan.FromDays(5));
        Show<BasePopup>("popups/tournament");
    }

    /// <summary>On an open map: the table of a hundred, going down and up for ever.</summary>
    public static void ScrollTable(Run run)
    {
        Acts.NamePlayer();
        MainContainer.PopupManager.RemoveAllDialogs();
        run.Play(() => TournamentLogic.Current.FetchOffer());
        run.Play(() => TournamentLogic.Current.Join(ChallengePref.Offer!, withReminder: false));
        var table = Show<BasePopup>("popups/tournament");
        run.Play(1);
        var rows = table.Object.FindBelow<RowList<TableLine>>()!;
        table.Object.Value(0, rows.MaxPosition, 6, place => rows.ScrollTo((float)place)).With(Ease.Linear).Loop(-1, yoyo: true);
    }

    /// <summary>The worst that others can call themselves.</summary>
    [Act("table-names")]
    static void Names(Run run, Options options)
    {
        Champions(run, options);
        run.Play(1);
        string[] names = ["<color=red>x", new('W', 500), "\u202Egnirts desrever", string.Concat(Enumerable.Repeat("نام خیلی دراز ", 40)), "a\nb\nc", ""];
        run.Root.FindBelow<Table>()!.Show([.. names.Select((name, i) => new TableLine(i + 1, name, "avatar-frog", 9_999_999 >> (3 * i)))]);
    }

    [Act("champions-banner", OpensDialog = false)]
    static void Banner(Run run, Options options)
    {
        CoreContainer.GameLevelController.LevelTypeData = LevelType.EndLevelTournament;
        TournamentPref.LastLevelPlayedCount = options.Int("turn", 1);
        Acts.OpenLevel(run);
    }

    /// <summary>As the start of the game does.</summary>
    public static void HearOfTheRace(Run run) =>
        ABTestRepository.RocketTournamentConfig.Save(LocalServices.Race.RunningOrNext(run.World(), run.Clock.Utc).Config().ToJsonString());

    /// <summary>A Wednesday on which the race runs, with so many tickets' worth collected.</summary>
    static void BeginRace(Run run, Options options, double tickets)
    {
        Acts.GoTo(run, DayOfWeek.Wednesday);
        Acts.NamePlayer();
        MainContainer.MetaInventory.LastLevel = 45;
        HearOfTheRace(run);
        Acts.OpenMap(run);
        RocketTournamentLogic.Current.Collect((int)(tickets * RocketTournamentLogic.Current.TicketSize));
        var server = run.Get<NakamaClientManager>();
        int league = options.Int("league", 3);
        run.Play(() => NakamaApi.Storage.UpdateLeagueData(server.GetClient(), server.GetSession()!, league, league));
    }

    [Act("race-ticket")]
    static void Ticket(Run run, Options options)
    {
        BeginRace(run, options, options.Has("full") ? 1 : .6);
        Show<BasePopup>("popups/rocket-ticket");
    }

    [Act("race-start")]
    static void RaceStart(Run run, Options options)
    {
        BeginRace(run, options, 1);
        Show<BasePopup>("popups/rocket-start");
    }

    /// <summary>With --count tickets' worth of items, in --league N; --over: the race has ended.</summary>
    [Act("race")]
    static void Race(Run run, Options options)
    {
        BeginRace(run, options, 1 + options.Number("count", 3.5));
        run.Play(() => RaceJoin.TryToJoinRocketTournament());
        run.Get<Prefs>().Set(RocketTournamentPref.GiftsKey, $"[{RocketTournamentLogic.Current.Config.GiftConfigs[0].ScoreAmount}]");
        if (options.Has("over")) run.Clock.Shift(TimeSpan.FromDays(2));
        Show<BasePopup>("popups/rocket-leaderboard");
    }

    [Act("contest-rules", Samples = ["", "--race"])]
    static void Rules(Run run, Options options)
    {
        if (options.Has("race")) Race(run, options);
        else Champions(run, options);
        run.PlayUntil(() => new Hand(run).TryTap("info"));
    }

    /// <summary>Both on the map, while a level's haul arrives.</summary>
    [Act("contest-icons", OpensDialog = false)]
    static void Icons(Run run, Options options)
    {
        Race(run, options);
        ScrollTable(run);
        MainContainer.PopupManager.RemoveAllDialogs();
        RocketTournamentLogic.Current.Collect(7);
        run.Play(() => RocketTournamentLogic.Current.UpdateCurrentUserRank());
    }

    /// <summary>From 1, the lowest: --from N --to N, with --rank N.</summary>
    [Act("race-league")]
    static void League(Run run, Options options)
    {
        Acts.OpenMap(run);
        Show<LeagueUpgradePopup>(LeagueUpgradePopup.Path).DisplayLeagueInfo(new(RocketTournamentLogic.Current.Config, options.Int("from", 2)), options.Int("to", 3), options.Int("rank", 2));
    }
}
