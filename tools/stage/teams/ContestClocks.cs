using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.LocalServices;
using Wemble.Online;
using Wemble.Tournaments;

namespace Wemble.Stage;

/// <summary>
/// Five players in one race and one champions' contest. One has a clock that is wrong in another way each time, one sets theirs to get more, and all
/// win and claim at once over a slow line, mostly around the ends. Each must end with the prize of their last rank, once.
/// </summary>
sealed class ContestClocks(World world, Random chance)
{
    const int Winning = 9000;  // more than residents win, and enough for every gift
    const double MostSeconds = 120;

    static readonly DateTimeOffset tuesday = new(2026, 3, 24, 8, 0, 0, TimeSpan.Zero), raceEnds = new(2026, 3, 27, 0, 0, 0, TimeSpan.Zero), contestEnds = raceEnds.AddDays(1);

    readonly List<string> faults = [];

    /// <summary>So late it is at the server: its clock never runs back.</summary>
    DateTimeOffset reached;

    sealed record Player(string Name, string Folder, bool IsClockWrong = false, bool IsCheating = false)
    {
        public string Race { get; set; } = "";
        public string Contest { get; set; } = "";
        public int Coins { get; set; }
    }

    public static int Run(Options options)
    {
        int seeds = options.Int("weeks", 20), first = options.Int("seed", 1);
        var faults = Enumerable.Range(first, seeds).SelectMany(seed => PlayAWeek(seed, options.Int("rounds", 16)).Select(fault => $"seed {seed}: {fault}")).ToList();
        faults.ForEach(Console.WriteLine);
        Console.WriteLine($"{seeds} weeks, {faults.Count} faults");
        return Math.Sign(faults.Count);
    }

    /// <param name="rounds">In which all five play at the same time.</param>
    public static List<string> PlayAWeek(int seed, int rounds)
    {
        using var folder = new TempFolder();
        using var world = World.Simulated(new Clock(tuesday, TimeZoneInfo.Utc), seed);
        Player Named(string name) => new(name, Path.Combine(folder, name));
        return new ContestClocks(world, new(seed)).Play([Named("Sara"), Named("Bita"), Named("Kian"), Named("Mina") with { IsClockWrong = true }, Named("Dara") with { IsCheating = true }], rounds);
    }

    List<string> Play(Player[] players, int rounds)
    {
        PlayAtOnce(players, tuesday, Join, areClocksRight: true);
        foreach (var now in Enumerable.Range(0, rounds).Select(_ => SomeMoment()).Order().ToList())
        {
            world.Faults.Clear();
            world.Faults.Add(new("/") { LateSeconds = chance.NextDouble() / 2 });
            PlayAtOnce(players, now, PlayAndClaim);
        }
        world.Faults.Clear();
        PlayAtOnce(players, contestEnds.AddDays(20), PlayAndClaim, areClocksRight: true);
        PlayAtOnce(players, contestEnds.AddDays(21), DoTheAccounts, areClocksRight: true);
        return faults;
    }

    DateTimeOffset SomeMoment() => chance.Next(4) switch
    {
        0 => tuesday.AddHours(chance.NextDouble() * 84),
        1 => contestEnds.AddDays(chance.NextDouble() * 14),
        2 => raceEnds.AddMinutes(chance.Next(-15, 20)),
        _ => contestEnds.AddMinutes(chance.Next(-15, 20)),
    };

    void PlayAtOnce(Player[] players, DateTimeOffset now, Func<Player, Run, Task> life, bool areClocksRight = false)
    {
        if (now < reached) now = reached;
        var sittings = players.Select(player => Begin(player, now, areClocksRight ? default : ClockIsAheadBy(player), life)).ToList();
        int jumpsAt = chance.Next(60, 240);
        var jump = TimeSpan.FromMinutes(chance.Next(8));
        reached = now + jump + TimeSpan.FromSeconds(MostSeconds);
        for (int frame = 0; frame < MostSeconds * 60 && !sittings.TrueForAll(sitting => sitting.Life.IsCompleted); frame++)
            foreach (var (run, _) in sittings)
            {
                if (frame == jumpsAt) run.Clock.Shift(jump);
                run.Play(1 / 60.0);
            }
        foreach (var (run, playing) in sittings)
        {
            if (!playing.IsCompleted) faults.Add($"{now:ddd HH:mm}: a call never ended");
            else playing.GetAwaiter().GetResult();
            run.Dispose();
        }
    }

    TimeSpan ClockIsAheadBy(Player player) => player switch
    {
        { IsClockWrong: true } => TimeSpan.FromDays(chance.Next(2) == 0 ? chance.Next(-3, 4) : chance.Next(-400, 400)) + TimeSpan.FromMinutes(chance.Next(-90, 90)),
        { IsCheating: true } => TimeSpan.FromHours(chance.Next(-72, 200)),
        _ => TimeSpan.FromSeconds(chance.Next(-120, 120)),
    };

    (Run Run, Task Life) Begin(Player player, DateTimeOffset now, TimeSpan aheadBy, Func<Player, Run, Task> life)
    {
        var run = new Run(new() { Strict = true, Unseen = true, Data = player.Folder, StartsAt = now + aheadBy });
        using var here = run.Enter();
        run.WithServer(world, aheadBy);
        Game.Prepare(run);
        run.Step();
        return (run, life(player, run));
    }

    static async Task Join(Player player, Run run)
    {
        ABTestRepository.SaveAdvertisementId($"DEVICE_ID_of_{player.Name}");
        (TournamentPref.Username, TournamentPref.Avatar) = (player.Name, "1");
        MainContainer.MetaInventory.LastLevel = run.Get<LevelSource>().LastLevel + 1;
        ContestActs.StoreRaceConfig(run);
        RocketTournamentLogic.Current.ForceActiveTournament();
        // Who cheats leads at first: a prize that they get before the end is too good.
        int lead = player.IsCheating ? 50 : 0;
        RocketTournamentLogic.Current.Collect(RocketTournamentLogic.Current.TicketSize + Winning + lead);
        await RaceJoin.TryToJoinRocketTournament();
        await TournamentLogic.Current.FetchOffer();
        await TournamentLogic.Current.Join(ChallengePref.Offer!, withReminder: false);
        TournamentLogic.Current.IncreaseScore(Winning + lead);
        (player.Race, player.Contest, player.Coins) = (RocketTournamentPref.Name!, ChallengePref.CurrentTournamentName!, Coins);
    }

    static int Coins => MainContainer.MetaInventory.CurrentCoin + MainContainer.OwedRewards.AmountLeft(RewardType.Coin);

    /// <summary>A level, and what the map does before and after it.</summary>
    async Task PlayAndClaim(Player player, Run run)
    {
        var (race, contest) = (RocketTournamentLogic.Current, TournamentLogic.Current);
        for (int level = 0; level < 2; level++)
        {
            race.CheckAndShowLeaderboard();
            contest.CheckAndStartTournament();
            await race.UpdateCurrentUserRank();
            bool countsForRace = RocketTournamentPref.IsUserJoined && race.CanCollectItem();
            await Task.Delay(TimeSpan.FromSeconds(chance.NextDouble() * 3), run.Clock);
            if (countsForRace) race.Collect(chance.Next(1, 40));
            if (ChallengePref.IsUserAddedToTournament && !ChallengePref.IsClaimMode) contest.IncreaseScore(chance.Next(3, 21));
            await race.UpdateCurrentUserRank();
            race.SwitchToClaimIfOver();
            contest.SwitchToClaimIfOver();
            await Task.WhenAll(Enumerable.Range(0, player.IsCheating ? 2 : 1).SelectMany(_ => Claims(player)));
        }
    }

    static IEnumerable<Task> Claims(Player player)
    {
        if (RocketTournamentPref.IsUserJoined && (RocketTournamentPref.MustClaim || player.IsCheating)) yield return RaceClaim.ClaimReward();
        if (ChallengePref.IsUserAddedToTournament && (ChallengePref.IsClaimMode || player.IsCheating)) yield return TournamentClaim.ClaimUserReward();
    }

    async Task DoTheAccounts(Player player, Run run)
    {
        if (RocketTournamentPref.IsUserJoined || ChallengePref.IsUserAddedToTournament) faults.Add($"{player.Name} still waits for a prize");
        ContestActs.StoreRaceConfig(run);
        var race = RocketTournamentLogic.Current.Config;
        var server = run.Get<NakamaClientManager>();
        var row = (await NakamaApi.Tournament.TournamentListAroundOwner(server.GetClient(), (await server.ReadySession())!, player.Race)).Records.Single();
        int raced = int.Parse(row.Rank), rank = (await TournamentApi.LeaderboardData(player.Contest, 1)).Data!.Position;
        RewardItem[] due =
        [
            .. new League(race, Number: 1).PrizeOf(raced)!.RewardItems,
            .. race.GiftConfigs.SelectMany(gift => gift.Data.RewardItems),
            .. (await TournamentApi.GetTournament(TournamentServerConfig.Current.TournamentType)).Data![0].RewardContent.rewardConfig.reward.Find(prize => prize.Covers(rank))!.RewardItems,
        ];
        int earned = Coins - player.Coins, expected = due.Where(reward => reward.Type == RewardType.Coin).Sum(reward => reward.Value);
        if (earned != expected) faults.Add($"{player.Name}, {raced}. in the race and {rank}. in the contest: {earned} coins instead of {expected}");
    }
}
