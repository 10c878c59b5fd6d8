using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.LocalServices;
using Wemble.Online;
using Wemble.Tournaments;

namespace Wemble.Stage;

/// <summary>
/// Five players take part in the same Rocket Race and champions' contest. One of them has a clock that is always wrong, another one sets
/// the clock to cheat. All play and claim at the same time over a slow connection, often around the end of a contest. In the end,
/// each player must have received the prizes of their final ranks exactly once.
/// </summary>
sealed class ContestClocks(World world, Random chance)
{
    const int WinningScore = 9000;  // more than any simulated opponent gets, and enough for every gift
    const double MaxSecondsPerRound = 120;

    static readonly DateTimeOffset joinTime = new(2026, 3, 24, 8, 0, 0, TimeSpan.Zero);
    static readonly DateTimeOffset raceEnds = new(2026, 3, 27, 0, 0, 0, TimeSpan.Zero);
    static readonly DateTimeOffset contestEnds = raceEnds.AddDays(1);

    readonly List<string> mistakes = [];

    /// <summary>The latest time that the server can have had so far.</summary>
    DateTimeOffset latestServerTime;

    sealed record Player(string Name, string Folder, bool IsClockWrong = false, bool IsCheating = false)
    {
        // The server's names for the player's Rocket Race and champions' contest.
        public string RaceName { get; set; } = "";
        public string ContestName { get; set; } = "";

        public int CoinsBeforePrizes { get; set; }
    }

    /// <summary>Plays one week of contests for each seed, and prints the mistakes of the game that were found.</summary>
    public static int Run(Options options)
    {
        int weeks = options.Int("weeks", 20), firstSeed = options.Int("seed", 1);
        var mistakes = Enumerable.Range(firstSeed, weeks)
            .SelectMany(seed => PlayAWeek(seed, options.Int("rounds", 16)).Select(mistake => $"seed {seed}: {mistake}"))
            .ToList();
        mistakes.ForEach(Console.WriteLine);
        Console.WriteLine($"{weeks} weeks, {mistakes.Count} faults");
        return mistakes.Count == 0 ? 0 : 1;
    }

    /// <summary>Five players take part in two contests for a week. Some of their clocks are wrong.</summary>
    /// <param name="rounds">How often all five players play at the same time.</param>
    /// <returns>The mistakes of the game that were found, such as a wrong prize.</returns>
    public static List<string> PlayAWeek(int seed, int rounds)
    {
        using var folder = new TempFolder();
        using var world = World.Simulated(new Clock(joinTime, TimeZoneInfo.Utc), seed);
        Player NewPlayer(string name) => new(name, Path.Combine(folder, name));
        Player[] players =
        [
            NewPlayer("Sara"), NewPlayer("Bita"), NewPlayer("Kian"), NewPlayer("Mina") with { IsClockWrong = true },
            NewPlayer("Dara") with { IsCheating = true },
        ];
        return new ContestClocks(world, new(seed)).Play(players, rounds);
    }

    /// <summary>Lets players whose clocks are wrong play and claim their prizes, and then checks the prizes.</summary>
    /// <returns>The mistakes that were found.</returns>
    List<string> Play(Player[] players, int rounds)
    {
        PlayAtOnce(players, joinTime, Join, areClocksRight: true);
        foreach (var now in Enumerable.Range(0, rounds).Select(_ => DrawMoment()).Order().ToList())
        {
            world.Faults.Clear();
            world.Faults.Add(new("/") { LateSeconds = chance.NextDouble() / 2 });  // all replies of the server are late
            PlayAtOnce(players, now, PlayAndClaim, areClocksRight: false);
        }
        world.Faults.Clear();

        // Later than all rounds: the players claim what they haven't claimed yet.
        PlayAtOnce(players, contestEnds.AddDays(20), PlayAndClaim, areClocksRight: true);
        PlayAtOnce(players, contestEnds.AddDays(21), CheckPrizes, areClocksRight: true);
        return mistakes;
    }

    /// <summary>Draws the time of a round: any time of the contests or after them, or a few minutes around one of their ends.</summary>
    DateTimeOffset DrawMoment() => chance.Next(4) switch
    {
        0 => joinTime.AddHours(chance.NextDouble() * 84),
        1 => contestEnds.AddDays(chance.NextDouble() * 14),
        2 => raceEnds.AddMinutes(chance.Next(-15, 20)),
        _ => contestEnds.AddMinutes(chance.Next(-15, 20)),
    };

    /// <summary>Starts the games of all players and plays them frame by frame at the same time, until all have done their task.</summary>
    void PlayAtOnce(Player[] players, DateTimeOffset now, Func<Player, Run, Task> play, bool areClocksRight)
    {
        if (now < latestServerTime) now = latestServerTime;  // the server's time must never go back
        var games = players.Select(player => StartGame(player, now, areClocksRight ? default : DrawClockError(player), play)).ToList();

        // After one to four seconds, the time jumps ahead by some minutes, so that a contest can end while the players play.
        int jumpFrame = chance.Next(60, 240);
        var jump = TimeSpan.FromMinutes(chance.Next(8));
        latestServerTime = now + jump + TimeSpan.FromSeconds(MaxSecondsPerRound);  // the latest time that these games can reach

        for (int frame = 0; frame < MaxSecondsPerRound * 60 && !games.TrueForAll(game => game.Playing.IsCompleted); frame++)
        {
            foreach (var (run, _) in games)
            {
                if (frame == jumpFrame) run.Clock.Shift(jump);
                run.Play(1 / 60.0);
            }
        }
        foreach (var (run, playing) in games)
        {
            if (!playing.IsCompleted) mistakes.Add($"{now:ddd HH:mm}: a call never ended");
            else playing.GetAwaiter().GetResult();  // throws the task's exception, if it has failed
            run.Dispose();
        }
    }

    /// <returns>How far the player's clock is ahead this time. Negative if it is behind.</returns>
    TimeSpan DrawClockError(Player player) => player switch
    {
        { IsClockWrong: true } => TimeSpan.FromDays(chance.Next(2) == 0 ? chance.Next(-3, 4) : chance.Next(-400, 400))
            + TimeSpan.FromMinutes(chance.Next(-90, 90)),
        { IsCheating: true } => TimeSpan.FromHours(chance.Next(-72, 200)),
        _ => TimeSpan.FromSeconds(chance.Next(-120, 120)),
    };

    /// <param name="clockError">How far the player's clock is ahead of the right time.</param>
    (Run Run, Task Playing) StartGame(Player player, DateTimeOffset now, TimeSpan clockError, Func<Player, Run, Task> play)
    {
        var run = new Run(new() { Strict = true, Unseen = true, Data = player.Folder, StartsAt = now + clockError });
        using var here = run.Enter();
        run.WithServer(world, clockError);  // the server subtracts the error, so it has the right time
        Game.Prepare(run);
        run.Step();  // the game's components start in the first frame
        return (run, play(player, run));
    }

    static async Task Join(Player player, Run run)
    {
        ABTestRepository.SaveAdvertisementId($"DEVICE_ID_of_{player.Name}");  // the contests' server knows the player by this ID
        TournamentPref.Username = player.Name;
        TournamentPref.Avatar = "1";

        // Only players who have won all levels can join the champions' contest.
        MainContainer.MetaInventory.LastLevel = run.Get<LevelSource>().LastLevel + 1;

        // Joins the Rocket Race.
        ContestActs.StoreRaceConfig(run);
        var race = RocketTournamentLogic.Current;
        race.ForceActiveTournament();

        // The cheating player leads at first, and tries to claim the first prize before the others catch up.
        int lead = player.IsCheating ? 50 : 0;

        // Players need some items to join the race. The items that they have beyond that number become their first score.
        int itemsToJoin = race.TicketSize;
        race.Collect(itemsToJoin + WinningScore + lead);
        await RaceJoin.TryToJoinRocketTournament();

        // Joins the champions' contest.
        var contest = TournamentLogic.Current;
        await contest.FetchNewContest();
        await contest.Join(ChampionsPref.JoinableContest!, withReminder: false);
        contest.IncreaseScore(WinningScore + lead);

        player.RaceName = RocketTournamentPref.Name!;
        player.ContestName = ChampionsPref.CurrentTournamentName!;
        player.CoinsBeforePrizes = Coins;
    }

    /// <summary>The coins of the player whose game is entered, with those that aren't in the stock yet.</summary>
    static int Coins => MainContainer.MetaInventory.CurrentCoin + MainContainer.OwedRewards.AmountLeft(RewardType.Coin);

    /// <summary>Wins two levels. Before and after each, does what the map does for the contests, and claims the prizes.</summary>
    async Task PlayAndClaim(Player player, Run run)
    {
        var race = RocketTournamentLogic.Current;
        var contest = TournamentLogic.Current;  // the champions' contest. ChampionsPref contains its saved state.
        for (int level = 0; level < 2; level++)
        {
            race.CheckAndShowLeaderboard();
            contest.CheckAndStartTournament();
            await race.UpdateCurrentUserRank();

            // As in the game, the race must be open when the level begins.
            bool countsForRace = RocketTournamentPref.IsUserJoined && race.CanCollectItem();
            await Task.Delay(TimeSpan.FromSeconds(chance.NextDouble() * 3), run.Clock);
            if (countsForRace) race.Collect(chance.Next(1, 40));
            bool countsForContest = ChampionsPref.IsUserAddedToTournament && !ChampionsPref.IsClaimMode;
            if (countsForContest) contest.IncreaseScore(chance.Next(3, 21));
            await race.UpdateCurrentUserRank();
            race.SwitchToClaimIfOver();
            contest.SwitchToClaimIfOver();

            // The cheating player claims everything twice at the same time.
            int claimCount = player.IsCheating ? 2 : 1;
            var claims = Enumerable.Range(0, claimCount).SelectMany(_ => Claim(player));
            await Task.WhenAll(claims);
        }
    }

    /// <summary>Claims the prizes that are due. The cheating player also tries it before the end.</summary>
    static IEnumerable<Task> Claim(Player player)
    {
        if (RocketTournamentPref.IsUserJoined && (RocketTournamentPref.MustClaim || player.IsCheating))
            yield return RaceClaim.ClaimReward();
        if (ChampionsPref.IsUserAddedToTournament && (ChampionsPref.IsClaimMode || player.IsCheating))
            yield return TournamentClaim.ClaimUserReward();
    }

    async Task CheckPrizes(Player player, Run run)
    {
        // Both contests are over. Players who have claimed their prize aren't in a contest any more.
        bool isStillInContest = RocketTournamentPref.IsUserJoined || ChampionsPref.IsUserAddedToTournament;
        if (isStillInContest) mistakes.Add($"{player.Name} still waits for a prize");

        // Gets the prizes of the Rocket Race, and the player's rank in it.
        ContestActs.StoreRaceConfig(run);
        var raceConfig = RocketTournamentLogic.Current.Config;
        var server = run.Get<NakamaClientManager>();
        var client = server.GetClient();
        var session = (await server.ReadySession())!;
        var ownRecord = await NakamaApi.Tournament.TournamentListAroundOwner(client, session, player.RaceName);
        int raceRank = int.Parse(ownRecord.Records.Single().Rank);

        // Gets the player's rank in the champions' contest, and its prizes.
        int contestRank = (await TournamentApi.LeaderboardData(player.ContestName, limit: 1)).Data!.Position;
        var contestData = (await TournamentApi.GetTournament(TournamentServerConfig.Current.TournamentType)).Data![0];

        RewardItem[] prizes =
        [
            // The race: the prize for the rank in league 1, where all players begin, and all gifts, because every player has reached them.
            .. new League(raceConfig, Number: 1).PrizeOf(raceRank)!.RewardItems,
            .. raceConfig.GiftConfigs.SelectMany(gift => gift.Data.RewardItems),

            // The champions' contest: the prize for the rank.
            .. contestData.RewardContent.rewardConfig.reward.Find(prize => prize.Covers(contestRank))!.RewardItems,
        ];
        int earned = Coins - player.CoinsBeforePrizes;
        int expected = prizes.Where(reward => reward.Type == RewardType.Coin).Sum(reward => reward.Value);
        if (earned != expected)
            mistakes.Add($"{player.Name}, {raceRank}. in the race and {contestRank}. in the contest: {earned} coins instead of {expected}");
    }
}
