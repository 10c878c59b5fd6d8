using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.LocalServices;
using Wemble.Tournaments;

namespace Wemble.Stage;

/// <summary>A week in both contests over a slow line, with the game killed at any moment. What it ends with must be what was earned.</summary>
sealed class ContestKills(string folder, World world, Random chance)
{
    const int KillsAWeek = 50, MostFrames = 50, Medals = 5;

    // Kept in the player's own save, in the frame of the win: a win that a kill takes back is taken back here too.
    const string CupsKey = "witness_cups", ItemsKey = "witness_items";

    static readonly DateTimeOffset tuesday = new(2026, 3, 24, 8, 0, 0, TimeSpan.Zero), saturday = tuesday.AddDays(4);

    readonly List<string> faults = [];
    int coinsDue;

    public static int Run(Options options)
    {
        int weeks = Math.Max(1, options.Int("kills", 500) / KillsAWeek);
        var faults = Enumerable.Range(options.Int("seed", 1), weeks).SelectMany(seed => PlayAWeek(seed, KillsAWeek).Select(fault => $"seed {seed}: {fault}")).ToList();
        faults.ForEach(Console.WriteLine);
        Console.WriteLine($"{weeks * KillsAWeek} kills, {faults.Count} faults");
        return Math.Sign(faults.Count);
    }

    public static List<string> PlayAWeek(int seed, int kills)
    {
        using var folder = new TempFolder();
        using var world = World.Simulated(new Clock(tuesday, TimeZoneInfo.Utc), seed);
        return new ContestKills(folder, world, new(seed)).Play(kills);
    }

    List<string> Play(int kills)
    {
        Live(tuesday, JoinBoth);
        // The server has done its work some frames before the game hears of it.
        world.Faults.Add(new("/") { LateSeconds = .03, BytesPerSecond = 40_000 });
        for (int kill = 0; kill < kills * 3 / 4; kill++) Live(tuesday, WinBoth, isKilled: true);
        Live(tuesday, SendAll);
        Live(saturday, WorkOutWhatIsDue);
        for (int kill = kills * 3 / 4; kill < kills; kill++) Live(saturday, ClaimBoth, isKilled: true);
        Live(saturday, ClaimBoth);
        Live(saturday, run => Task.FromResult(Expect("coins", coinsDue, MainContainer.MetaInventory.CurrentCoin)));
        return faults;
    }

    void Live(DateTimeOffset now, Func<Run, Task> life, bool isKilled = false)
    {
        using var run = new Run(new() { Strict = true, Unseen = true, Data = folder, StartsAt = now });
        using var here = run.Enter();
        run.WithServer(world);
        Game.Prepare(run);
        run.Step();
        var task = life(run);
        if (isKilled) run.Play(chance.Next(MostFrames) / 60.0);
        else if (!run.PlayUntil(() => task.IsCompleted)) faults.Add("a call never ended");
        if (task.IsFaulted) task.GetAwaiter().GetResult();
        if (isKilled) run.Get<Prefs>().CutOff();
    }

    static async Task JoinBoth(Run run)
    {
        ABTestRepository.SaveAdvertisementId("DEVICE_ID_killed");
        (TournamentPref.Username, TournamentPref.Avatar, TournamentPref.CurrentGoldMedal) = ("Sara", "1", Medals);
        MainContainer.MetaInventory.LastLevel = run.Get<LevelSource>().LastLevel + 1;
        ContestActs.StoreRaceConfig(run);
        RocketTournamentLogic.Current.ForceActiveTournament();
        run.Get<Prefs>().Set(ItemsKey, 1);
        await RaceJoin.TryToJoinRocketTournament();
        await TournamentLogic.Current.FetchOffer();
        await TournamentLogic.Current.Join(ChallengePref.Offer!, withReminder: false);
    }

    async Task WinBoth(Run run)
    {
        while (true)
        {
            int cups = chance.Next(3, 21), items = chance.Next(9);
            var prefs = run.Get<Prefs>();
            prefs.Set(CupsKey, prefs.Int(CupsKey) + cups);
            prefs.Set(ItemsKey, prefs.Int(ItemsKey) + items);
            TournamentLogic.Current.IncreaseScore(cups);
            RocketTournamentLogic.Current.Collect(items);
            run.Watch(RocketTournamentLogic.Current.UpdateCurrentUserRank(), "sending");
            await Task.Delay(TimeSpan.FromSeconds(chance.NextDouble() / 2), run.Clock);
        }
    }

    /// <summary>The rank's question reads the score at the server.</summary>
    async Task SendAll(Run run)
    {
        TournamentLogic.Current.IncreaseScore(0);
        await Task.Delay(TimeSpan.FromSeconds(2), run.Clock);
        for (int i = 0; i < 2; i++) await RocketTournamentLogic.Current.UpdateCurrentUserRank();
        Expect("cups at the server", run.Get<Prefs>().Int(CupsKey), (await TournamentApi.GetPlayerTournament()).Data!.ActiveChallenge[0].Score);
        Expect("items at the server", run.Get<Prefs>().Int(ItemsKey), RocketTournamentPref.Score);
    }

    async Task WorkOutWhatIsDue(Run run)
    {
        var race = RocketTournamentLogic.Current;
        await race.UpdateCurrentUserRank();
        int rank = (await TournamentApi.LeaderboardData(ChallengePref.CurrentTournamentName, 1)).Data!.Position;
        RewardItem[] due =
        [
            .. ChallengePref.Running!.RewardContent.rewardConfig.reward.Find(prize => prize.Covers(rank))?.RewardItems ?? [],
            .. TournamentConfig.Current.GiftConfigs.Where(gift => gift.cupCount <= Medals).SelectMany(gift => gift.mData.RewardItems),
            .. race.League.PrizeOf(RocketTournamentPref.Rank)?.RewardItems ?? [],
            .. race.Config.GiftConfigs.Where(gift => gift.ScoreAmount <= RocketTournamentPref.Score).SelectMany(gift => gift.Data.RewardItems),
        ];
        coinsDue = MainContainer.MetaInventory.CurrentCoin + due.Where(reward => reward.Type == RewardType.Coin).Sum(reward => reward.Value);
    }

    /// <summary>No gift is opened: the next start pays what is owed.</summary>
    static Task ClaimBoth(Run run) => Task.WhenAll(
        ChallengePref.IsUserAddedToTournament ? TournamentClaim.ClaimUserReward() : Task.CompletedTask,
        RocketTournamentPref.IsUserJoined ? RaceClaim.ClaimReward() : Task.CompletedTask);

    bool Expect(string what, int earned, int found)
    {
        if (earned != found) faults.Add($"{what}: {found}, earned {earned}");
        return earned == found;
    }
}
