using System.Diagnostics;
using Wemble.AdsAnalytics;
using Wemble.DevTools;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// The command "journey". Simulated players play many levels or days, or their game is killed again and again. They must lose nothing and
/// get nothing twice.
/// </summary>
static class JourneyCommand
{
    const double MaxSecondsUntilKill = 60;

    // After this number of kills, another player starts anew: one who has won everything has little left to lose.
    const int KillsPerPlayer = 250;

    const int LevelsPerSitting = 4, HoursFromMorningToEvening = 8, SittingsBetweenTrips = 20;

    /// <summary>Plays what the options ask for.</summary>
    public static int Run(Options options)
    {
        if (options.Has("witness")) return Witness.Play(options);  // this process is a game that KilledProcesses has started
        if (options.Has("homes")) return TwoHomes.Run(options);  // one player uses several computers
        var watch = Stopwatch.StartNew();
        int seed = options.Int("seed", 1);
        int kills = options.Int("kills", 0);  // simulated: the game runs in this process
        int processesToKill = options.Int("processes", 0);  // real: each game runs in a process of its own

        // With --processes alone, no journey is played.
        bool asksForJourney = options.Has("days") || kills != 0 || options.Has("story");
        if (asksForJourney || processesToKill == 0) PlayJourneys(kills, seed, options);
        if (processesToKill > 0) KilledProcesses.Run(processesToKill, options);

        // PlayJourneys and KilledProcesses.Run throw an exception if a player has lost something or got it twice.
        Console.WriteLine($"Nothing is lost, nothing came twice. {watch.Elapsed.TotalSeconds:0.0} s");
        return 0;
    }

    static void PlayJourneys(int kills, int seed, Options options)
    {
        if (options.Has("days")) PlayJourney(options, seed, journey => PlayDays(journey, options));
        else if (kills != 0) KillGamesOfSeveralPlayers(kills, seed, options);
        else if (options.Has("story")) PlayJourney(options, seed, PlayStory);
        else PlayJourney(options, seed, journey => journey.PlayTo(1 + options.Int("levels", 40)));
    }

    static void KillGamesOfSeveralPlayers(int kills, int seed, Options options)
    {
        for (int killed = 0; killed < kills; killed += KillsPerPlayer)
        {
            int killsOfPlayer = Math.Min(KillsPerPlayer, kills - killed);
            PlayJourney(options, seed + killed, journey => KillGame(journey, killsOfPlayer));
        }
    }

    /// <summary>
    /// Prepares a new player's journey as the options say, lets <paramref name="play"/> play it, and checks and prints the results.
    /// </summary>
    static void PlayJourney(Options options, int seed, Action<Journey> play)
    {
        using var tempFolder = options.Has("data") ? null : new TempFolder();
        string folder = tempFolder ?? NewProfile(options.Text("data", ""));
        using var trail = options.Has("trail") ? new Trail(options.Text("trail", "")) : null;
        var zone = TimeZoneInfo.FindSystemTimeZoneById(options.Text("zone", "UTC"));
        using var world = LocalServices.World.Simulated(new Host.Clock(options.Now, zone), seed);
        MakeTrouble(world, options.Number("trouble", 0));

        // With kills the reports can't be checked: the game may be killed before it has stored them.
        var reports = options.Has("videos") && !options.Has("kills") ? new ReportChecker(world) : null;
        Journey journey = null!;  // declared first, because OnStarted uses it
        journey = new(folder, seed)
        {
            Zone = zone, StartsAt = options.Now,
            RandomTapProbability = options.Number("curiosity", 0), RandomMoveProbability = options.Number("distraction", 0),
            FollowsStory = options.Has("story") || options.Has("days"), ReadsAll = options.Has("reads"), Buys = options.Has("buys"),
            FetchesGifts = options.Has("gifts"),
            Subscribes = options.Has("bad-clock"),  // a wrong clock must not end a subscription that the player has paid for
            OnStarted = run =>
            {
                // With --right-server, the server has the right time even if the player's clock is wrong.
                run.WithServer(world, options.Has("right-server") ? journey.ClockIsAheadBy : default);

                // With --days-built-in, the game must download the later days of the story.
                if (options.Has("days-built-in"))
                    Online.OfflineContentReferenceContainer.Current.HideDaysAfter(options.Int("days-built-in", 3));
                SetLanguage(options);
                if (options.Has("videos")) run.Get<StandInAds>().EndAtOnce();
                if (options.Has("events")) Acts.SwitchEventsOn(run);
                trail?.Record(run);
                reports?.AddJournalOf(run);
            },
        };
        play(journey);
        journey.TapAtRandom(options.Int("romp-last", 0));
        Console.WriteLine($"{journey.Starts} starts, level {journey.Level}, {journey.Played:h\\:mm\\:ss} played");
        Console.WriteLine($"  story: {journey.Story}");
        Console.WriteLine($"  medals: {journey.Medals}");
        Console.WriteLine($"  paid for: {journey.Purchases}");
        Console.WriteLine($"  met: {string.Join(", ", journey.OpenedDialogs.Select(dialog => $"{dialog.Key} {dialog.Value}"))}");
        Console.WriteLine($"  entries of the map by their unasked dialogs: {journey.Diary.MapVisitsByGreetingDialogs}");
        reports?.Check(folder, journey.StartsAt);
        if (options.Has("nonsense"))
        {
            bool triesAll = options.Text("nonsense", "") == "all";
            new Nonsense(folder, journey.StartsAt.AddHours(1), seed, triesAll, run => run.WithServer()).Try();
        }
        if (options.Has("moments")) new MovedMoments(folder, journey.StartsAt.AddHours(1), seed, zone, _ => SetLanguage(options)).Try();
        if (tempFolder != null) return;

        // With --data, the save and the server's data are kept, so that somebody can play on with them in the real game.
        world.CopyTo(Path.Combine(folder, "services"));
        Console.WriteLine($"  play on: --data {folder} --now {journey.StartsAt.AddMinutes(1):yyyy-MM-ddTHH:mmK}");
    }

    static void SetLanguage(Options options)
    {
        if (options.Language == "en") TranslationUtil.SetEnglish();
    }

    /// <summary>
    /// Makes this share of all requests fail, in four ways that are equally frequent: the reply is late, is an error, is cut in half or
    /// gets lost.
    /// </summary>
    static void MakeTrouble(LocalServices.World world, double share)
    {
        if (share <= 0) return;
        LocalServices.Fault any = new("/") { Share = share / 4 };
        world.Faults.Add(any with { LateSeconds = 12 });
        world.Faults.Add(any with { Status = 500 });
        world.Faults.Add(any with { IsCutInHalf = true });
        world.Faults.Add(any with { LosesReply = true });
    }

    /// <summary>
    /// Creates the folder for a new player. It must be empty: the journey has to know every coin from the start, and mustn't play with
    /// somebody's own save.
    /// </summary>
    static string NewProfile(string folder)
    {
        bool hasFiles = Directory.CreateDirectory(folder).EnumerateFileSystemInfos().Any();
        if (hasFiles)
            throw new InvalidOperationException($"'{folder}' is not empty. A journey begins with a new player: name a new folder.");
        return folder;
    }

    /// <summary>
    /// The player plays twice a day, in the morning and in the evening. <c>--kills</c> and the random clicks of <c>--romp</c> are spread
    /// evenly over these sittings. After the last level, the player plays the contest. After every tenth day, the player is away for
    /// <c>--away</c> days. On the morning of day <c>--wrong-day</c>, the clock is ahead by <c>--wrong-clock</c> days. With
    /// <c>--bad-clock</c> it is a <see cref="BadClock"/>.
    /// </summary>
    static void PlayDays(Journey journey, Options options)
    {
        int sittings = 2 * options.Int("days", 1);
        int kills = options.Int("kills", 0);
        int lastLevel = options.Int("levels", LevelPlan.All().Count);
        var firstMorning = journey.StartsAt;
        var badClock = options.Has("bad-clock") ? new BadClock(options.Int("seed", 1)) : null;
        for (int sitting = 0; sitting < sittings; sitting++)
        {
            bool isEvening = sitting % 2 == 1;
            int playedDay = 1 + sitting / 2;  // doesn't count the days on which the player is away
            int trips = sitting / SittingsBetweenTrips;  // how often the player has been away until now
            int daysAway = trips * options.Int("away", 0);
            var morning = firstMorning.AddDays(playedDay - 1 + daysAway);
            journey.StayAwayUntil(isEvening ? morning.AddHours(HoursFromMorningToEvening) : morning);

            if (badClock != null) journey.SetClock(badClock.NextError());
            else if (playedDay == options.Int("wrong-day", 5) && !isEvening)
                journey.SetClock(TimeSpan.FromDays(options.Int("wrong-clock", 0)));
            KillGame(journey, ShareOfThisSitting(kills));
            journey.TapAtRandom(ShareOfThisSitting(options.Int("romp", 0)));
            int levelsToWin = Math.Min(lastLevel, (sitting + 1) * LevelsPerSitting);
            bool isInContest = journey.Level > LevelPlan.All().Count;

            // The player wins all levels before the given one.
            journey.PlayOneSitting(stopsAtLevel: 1 + levelsToWin, contestWins: isInContest ? LevelsPerSitting : 0);
            if (journey.ClockIsAheadBy != default) journey.SetClock(default);
            if (isEvening) Console.WriteLine($"day {playedDay}: {journey.Diary.CloseDay()}");

            // The rounding of these shares evens out, so that all of them together are exactly the total. Example: of 5 kills in two
            // sittings, 2 happen in the first and 3 in the second.
            int ShareOfThisSitting(int all) => (int)((long)all * (sitting + 1) / sittings - (long)all * sitting / sittings);
        }
    }

    /// <summary>Plays the whole story, and then one more level, because the map must still work after the story's end.</summary>
    static void PlayStory(Journey journey)
    {
        journey.PlayStory();
        journey.PlayTo(journey.Level + 1);
    }

    static void KillGame(Journey journey, int kills)
    {
        for (int i = 0; i < kills; i++) journey.PlayUntilKilled(MaxSecondsUntilKill);
    }
}
