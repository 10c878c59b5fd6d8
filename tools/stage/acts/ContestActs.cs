using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Tournaments;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Acts for the two weekly contests: the Rocket Race, and the champions' contest, which players can join after the last level of the game.
/// The code also calls the champions' contest "tournament" and "challenge".
/// </summary>
static class ContestActs
{
    static T Show<T>(string path) where T : BasePopup => MainContainer.PopupManager.ShowDialog<T>(path);

    /// <summary>Opens the map for a player who has won the last level, so that the champions' contest is on offer.</summary>
    static void OpenMapAfterLastLevel(Run run, Options options)
    {
        Acts.GoTo(run, DayOfWeek.Monday);  // each contest runs from Saturday to Friday
        Acts.NamePlayer();
        MainContainer.MetaInventory.LastLevel = run.Get<LevelSource>().LastLevel + 1;
        Acts.OpenMap(run);
        ChangeContestRules(options);
    }

    /// <summary>
    /// Changes the rules of the champions' contest that is on offer. <c>--price N</c>: to join costs N coins. <c>--cash</c>: the prize is
    /// money. <c>--tags</c>: players collect medals instead of cups.
    /// </summary>
    static void ChangeContestRules(Options options)
    {
        var offer = ChampionsPref.JoinableContest!;
        var rules = offer.RewardContent.ServerConfig!;
        rules.HasEntryCoin = options.Has("price");
        rules.EntryCoin = options.Int("price", 0);
        rules.IsShowdownGameMode = options.Has("cash");  // in this mode, the prize is money
        rules.SpecialTagItem = options.Has("tags");

        // The game saves the rules in two places.
        ChampionsPref.JoinableContest = offer;
        TournamentServerConfig.SaveTournamentConfigFromData(rules);
    }

    [Act("champions-new-levels")]
    static void NewLevels(Run run, Options options)
    {
        OpenMapAfterLastLevel(run, options);
        MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
    }

    [Act("champions-start")]
    static void ChampionsStart(Run run, Options options)
    {
        OpenMapAfterLastLevel(run, options);
        Show<BasePopup>("popups/start-tournament");
    }

    static void JoinContest(Run run) => run.Play(() => TournamentLogic.Current.Join(ChampionsPref.JoinableContest!, withReminder: false));

    /// <summary>
    /// The ranking of the champions' contest. <c>--count N</c>: the player has N cups. <c>--over</c>: the contest has ended.
    /// </summary>
    [Act("champions")]
    static void Champions(Run run, Options options)
    {
        OpenMapAfterLastLevel(run, options);
        JoinContest(run);
        int cups = options.Int("count", 150);
        TournamentLogic.Current.IncreaseScore(cups);
        TournamentPref.CurrentLevel = 12;  // the player has won eleven levels of the contest

        // Medals bring gifts. The player has 9 medals, and has received the gift for the first 5.
        TournamentPref.CurrentGoldMedal = 9;
        run.Get<Prefs>().Set(ChampionsPref.GiftsKey, "[5]");
        run.Play(1);
        if (options.Has("over")) run.Clock.Shift(TimeSpan.FromDays(5));
        Show<BasePopup>("popups/tournament");
    }

    /// <summary>
    /// Shows the ranking of the champions' contest, which has a hundred rows, and scrolls it down and up without end. The map must be open.
    /// </summary>
    public static void ScrollTable(Run run)
    {
        Acts.NamePlayer();
        MainContainer.PopupManager.RemoveAllDialogs();
        run.Play(() => TournamentLogic.Current.FetchNewContest());
        JoinContest(run);
        var table = Show<BasePopup>("popups/tournament");
        run.Play(1);
        var rows = table.Object.FindBelow<RowList<TableLine>>()!;
        table.Object.Animate(from: 0, to: rows.MaxPosition, seconds: 6, position => rows.ScrollTo((float)position))
            .With(Ease.Linear).Loop(-1, yoyo: true);
    }

    /// <summary>The ranking with player names that could break its layout.</summary>
    [Act("table-names")]
    static void Names(Run run, Options options)
    {
        Champions(run, options);
        run.Play(1);
        string longName = string.Concat(Enumerable.Repeat("نام خیلی دراز ", 40));
        string[] names = ["<color=red>x", new('W', 500), "\u202Egnirts desrever", longName, "a\nb\nc", ""];

        // The scores become shorter from row to row, from seven digits to three.
        var lines = names.Select((name, i) => new TableLine(i + 1, name, "avatar-frog", 9_999_999 >> (3 * i)));
        run.Root.FindBelow<Table>()!.Show([.. lines]);
    }

    /// <summary>The banner at the start of a level of the champions' contest. <c>--turn N</c>: the player's attempt number N.</summary>
    [Act("champions-banner", OpensDialog = false)]
    static void Banner(Run run, Options options)
    {
        CoreContainer.GameLevelController.LevelTypeData = LevelType.EndLevelTournament;
        TournamentPref.LastLevelPlayedCount = options.Int("turn", 1);
        run.Scenes.Open(LevelScene.Path);
    }

    /// <summary>Stores the configuration of the Rocket Race. In a real game, the server sends it when the game starts.</summary>
    public static void StoreRaceConfig(Run run)
    {
        var race = LocalServices.Race.RunningOrNext(run.World(), run.Clock.Utc);
        ABTestRepository.RocketTournamentConfig.Save(race.Config().ToJsonString());
    }

    /// <summary>Opens the map on a Wednesday, when the Rocket Race runs. The player is in league <c>--league N</c>.</summary>
    /// <param name="filledTickets">How many tickets the player has filled with items. .6 is a ticket that is 60 % full.</param>
    static void OpenMapDuringRace(Run run, Options options, double filledTickets)
    {
        Acts.GoTo(run, DayOfWeek.Wednesday);
        Acts.NamePlayer();
        MainContainer.MetaInventory.LastLevel = 45;
        StoreRaceConfig(run);
        Acts.OpenMap(run);
        RocketTournamentLogic.Current.Collect((int)(filledTickets * RocketTournamentLogic.Current.TicketSize));
        var server = run.Get<NakamaClientManager>();
        int league = options.Int("league", 3);
        run.Play(() => NakamaApi.Storage.UpdateLeagueData(
            server.GetClient(), server.GetSession()!, currentLeague: league, nextLeague: league));
    }

    [Act("race-ticket")]
    static void Ticket(Run run, Options options)
    {
        OpenMapDuringRace(run, options, filledTickets: options.Has("full") ? 1 : .6);
        Show<BasePopup>("popups/rocket-ticket");
    }

    [Act("race-start")]
    static void RaceStart(Run run, Options options)
    {
        OpenMapDuringRace(run, options, filledTickets: 1);
        Show<BasePopup>("popups/rocket-start");
    }

    /// <summary>
    /// The ranking of the Rocket Race. To join it, a player fills a ticket with collected items. All further items are the player's score.
    /// <c>--count N</c>: the score is N times the size of a ticket. <c>--over</c>: the race has ended.
    /// </summary>
    [Act("race")]
    static void Race(Run run, Options options)
    {
        const int TicketsToJoin = 1;
        double ticketsForScore = options.Number("count", 3.5);
        OpenMapDuringRace(run, options, filledTickets: TicketsToJoin + ticketsForScore);
        run.Play(() => RaceJoin.TryToJoinRocketTournament());
        int firstGiftScore = RocketTournamentLogic.Current.Config.GiftConfigs[0].ScoreAmount;
        run.Get<Prefs>().Set(RocketTournamentPref.GiftsKey, $"[{firstGiftScore}]");  // the player has received the first gift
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

    /// <summary>The map with the icons of both contests, while items from a level fly to the race's icon.</summary>
    [Act("contest-icons", OpensDialog = false)]
    static void Icons(Run run, Options options)
    {
        Race(run, options);
        ScrollTable(run);  // this joins the champions' contest, so its icon appears too
        MainContainer.PopupManager.RemoveAllDialogs();
        RocketTournamentLogic.Current.Collect(7);
        run.Play(() => RocketTournamentLogic.Current.UpdateCurrentUserRank());
    }

    /// <summary>
    /// The player moves from league <c>--from N</c> to league <c>--to N</c>, after a race with <c>--rank N</c>. League 1 is the lowest.
    /// </summary>
    [Act("race-league")]
    static void ChangeLeague(Run run, Options options)
    {
        Acts.OpenMap(run);
        var popup = Show<LeagueUpgradePopup>(LeagueUpgradePopup.Path);
        var oldLeague = new League(RocketTournamentLogic.Current.Config, options.Int("from", 2));
        popup.DisplayLeagueInfo(oldLeague, options.Int("to", 3), options.Int("rank", 2));
    }
}
