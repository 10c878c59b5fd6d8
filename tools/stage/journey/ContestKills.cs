using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.LocalServices;
using Wemble.Tournaments;

namespace Wemble.Stage;

/// <summary>
/// A player takes part in the Rocket Race and the champions' contest for a week. The connection is slow, and the game is killed at any
/// moment. In the end, the player must have exactly the prizes that the results are worth.
/// </summary>
sealed class ContestKills(string folder, World world, Random chance)
{
    const int KillsPerWeek = 50, MaxFramesUntilKill = 50;

    // The player's medals in the champions' contest. They bring gifts.
    const int Medals = 5;

    // How many cups and items the player has won. These numbers are in the player's own save: if a kill undoes a win that isn't saved yet,
    // the numbers also go back.
    const string WonCupsKey = "witness_cups", WonItemsKey = "witness_items";

    static readonly DateTimeOffset tuesday = new(2026, 3, 24, 8, 0, 0, TimeSpan.Zero), saturday = tuesday.AddDays(4);

    readonly List<string> faults = [];

    /// <summary>How many coins the player must have after claiming all prizes.</summary>
    int expectedCoins;

    public static int Run(Options options)
    {
        int killCount = options.Int("kills", 500);  // how often the game is killed while the player takes part in the contests
        int weeks = Math.Max(1, killCount / KillsPerWeek);
        var faults = Enumerable.Range(options.Int("seed", 1), weeks)
            .SelectMany(seed => PlayAWeek(seed, KillsPerWeek).Select(fault => $"seed {seed}: {fault}"))
            .ToList();
        faults.ForEach(Console.WriteLine);
        Console.WriteLine($"{weeks * KillsPerWeek} kills, {faults.Count} faults");
        return faults.Count == 0 ? 0 : 1;
    }

    public static List<string> PlayAWeek(int seed, int kills)
    {
        using var folder = new TempFolder();
        using var world = World.Simulated(new Clock(tuesday, TimeZoneInfo.Utc), seed);
        return new ContestKills(folder, world, new(seed)).Play(kills);
    }

    List<string> Play(int kills)
    {
        PlayOnce(tuesday, JoinBoth);

        // From now on replies are slow. So the game can be killed when the server has already done something, and the game doesn't know it
        // yet.
        world.Faults.Add(new("/") { LateSeconds = .03, BytesPerSecond = 40_000 });
        int killsWhileWinning = kills * 3 / 4;  // the other kills come while the player claims the prizes
        for (int kill = 0; kill < killsWhileWinning; kill++) PlayOnce(tuesday, WinBoth, isKilled: true);

        // The player must send the last scores before Saturday, when the server takes none any more.
        PlayOnce(tuesday, SendAndCheckScores);

        // On Saturday both contests are over, and the player can claim the prizes.
        PlayOnce(saturday, WorkOutExpectedCoins);
        for (int kill = killsWhileWinning; kill < kills; kill++) PlayOnce(saturday, ClaimBoth, isKilled: true);
        PlayOnce(saturday, ClaimBoth);
        PlayOnce(saturday, CheckCoins);
        return faults;
    }

    /// <summary>
    /// Starts the game and does one thing in it. The game is then either killed after some frames, or ended when the task is done.
    /// </summary>
    void PlayOnce(DateTimeOffset now, Func<Run, Task> play, bool isKilled = false)
    {
        using var run = new Run(new() { Strict = true, Unseen = true, Data = folder, StartsAt = now });
        using var here = run.Enter();
        run.WithServer(world);
        Game.Prepare(run);
        run.Step();  // the game's components start in the first frame
        var task = play(run);
        if (isKilled) run.Play(chance.Next(MaxFramesUntilKill) / 60.0);
        else if (!run.PlayUntil(() => task.IsCompleted)) faults.Add("a call never ended");
        if (task.IsFaulted) task.GetAwaiter().GetResult();  // throws the task's exception
        if (isKilled) run.Get<Prefs>().CloseWithoutSaving();
    }

    static async Task JoinBoth(Run run)
    {
        ABTestRepository.SaveAdvertisementId("DEVICE_ID_killed");  // the contests' server knows the player by this ID
        TournamentPref.Username = "Sara";
        TournamentPref.Avatar = "1";
        TournamentPref.CurrentGoldMedal = Medals;

        // Only players who have won all levels can join the champions' contest.
        MainContainer.MetaInventory.LastLevel = run.Get<LevelSource>().LastLevel + 1;

        // Joins the Rocket Race.
        ContestActs.StoreRaceConfig(run);
        RocketTournamentLogic.Current.ForceActiveTournament();
        await RaceJoin.TryToJoinRocketTournament();

        // Joins the champions' contest.
        await TournamentLogic.Current.FetchNewContest();
        await TournamentLogic.Current.Join(ChampionsPref.JoinableContest!, withReminder: false);
    }

    /// <summary>Wins cups for the champions' contest and items for the race, again and again until the game is killed.</summary>
    async Task WinBoth(Run run)
    {
        while (true)
        {
            int cups = chance.Next(3, 21), items = chance.Next(9);

            // Notes in the save how much the player has won, to compare it with the server's scores in the end.
            var prefs = run.Get<Prefs>();
            prefs.Set(WonCupsKey, prefs.Int(WonCupsKey) + cups);
            prefs.Set(WonItemsKey, prefs.Int(WonItemsKey) + items);
            TournamentLogic.Current.IncreaseScore(cups);  // also sends the cups to the server

            // The race only stores the items at first. Updating the rank sends them.
            RocketTournamentLogic.Current.Collect(items);
            run.Watch(RocketTournamentLogic.Current.UpdateCurrentUserRank(), "sending");
            await Task.Delay(TimeSpan.FromSeconds(chance.NextDouble() / 2), run.Clock);
        }
    }

    /// <summary>Sends the scores that the server doesn't have yet, and checks that it then has what the player has won.</summary>
    async Task SendAndCheckScores(Run run)
    {
        TournamentLogic.Current.IncreaseScore(0);  // sends the cups that the server doesn't have yet
        await Task.Delay(TimeSpan.FromSeconds(2), run.Clock);

        // The first call sends the items that the server doesn't have yet. The second call asks the server how many it has, and stores the
        // reply in RocketTournamentPref.Score.
        await RocketTournamentLogic.Current.UpdateCurrentUserRank();
        await RocketTournamentLogic.Current.UpdateCurrentUserRank();
        int cupsAtServer = (await TournamentApi.GetPlayerTournament()).Data!.ActiveChallenge[0].Score;
        int itemsAtServer = RocketTournamentPref.Score;

        const int ItemsSentWhenJoining = 1;  // a player who joins the race without any items starts with 1
        var prefs = run.Get<Prefs>();
        Expect("cups at the server", prefs.Int(WonCupsKey), cupsAtServer);
        Expect("items at the server", prefs.Int(WonItemsKey) + ItemsSentWhenJoining, itemsAtServer);
    }

    /// <summary>Adds up the coins that the player must have after claiming the prizes of both contests.</summary>
    async Task WorkOutExpectedCoins(Run run)
    {
        var race = RocketTournamentLogic.Current;
        await race.UpdateCurrentUserRank();
        var championsContest = await TournamentApi.LeaderboardData(ChampionsPref.CurrentTournamentName, limit: 1);
        int playersRank = championsContest.Data!.Position;
        RewardItem[] prizes =
        [
            // The champions' contest: the prize for the rank, and the gifts for medals. A gift needs cupCount medals.
            .. ChampionsPref.JoinedContest!.RewardContent.rewardConfig.reward.Find(prize => prize.Covers(playersRank))?.RewardItems ?? [],
            .. TournamentConfig.Current.GiftConfigs.Where(gift => gift.cupCount <= Medals).SelectMany(gift => gift.mData.RewardItems),

            // The Rocket Race: the prize for the rank, and the gifts for the score.
            .. race.League.PrizeOf(RocketTournamentPref.Rank)?.RewardItems ?? [],
            .. race.Config.GiftConfigs.Where(gift => gift.ScoreAmount <= RocketTournamentPref.Score)
                .SelectMany(gift => gift.Data.RewardItems),
        ];
        expectedCoins = MainContainer.MetaInventory.CurrentCoin
            + prizes.Where(reward => reward.Type == RewardType.Coin).Sum(reward => reward.Value);
    }

    /// <summary>Claims both prizes, but doesn't unpack them. The next start of the game adds them to the stock.</summary>
    static Task ClaimBoth(Run run) => Task.WhenAll(
        ChampionsPref.IsUserAddedToTournament ? TournamentClaim.ClaimUserReward() : Task.CompletedTask,
        RocketTournamentPref.IsUserJoined ? RaceClaim.ClaimReward() : Task.CompletedTask);

    Task CheckCoins(Run run)
    {
        Expect("coins", expectedCoins, MainContainer.MetaInventory.CurrentCoin);
        return Task.CompletedTask;
    }

    /// <summary>Adds a fault if the two numbers differ.</summary>
    void Expect(string what, int earned, int found)
    {
        if (earned != found) faults.Add($"{what}: {found}, earned {earned}");
    }
}
