using System.Diagnostics;
using Wemble.AdsAnalytics;
using Wemble.DevTools;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>A player's whole way from a new start through many levels, or a game that is killed again and again.</summary>
static class JourneyCommand
{
    const double MostSecondsToKill = 60;

    // A new player begins after so many: who has won everything has little left to lose.
    const int KillsOfOnePlayer = 250;

    const int LevelsOfASitting = 4, HoursToTheEvening = 8, SittingsBetweenTrips = 20;

    public static int Run(Options options)
    {
        if (options.Has("witness")) return Witness.Play(options);
        if (options.Has("homes")) return TwoHomes.Run(options);
        var watch = Stopwatch.StartNew();
        int kills = options.Int("kills", 0), processes = options.Int("processes", 0);
        if (options.Has("days"))
        {
            Travel(options, options.Int("seed", 1), journey => LiveDays(journey, options));
            kills = 0;
        }
        else if (options.Has("story") && kills == 0) Travel(options, options.Int("seed", 1), PlayStory);
        else if (kills + processes == 0) Travel(options, options.Int("seed", 1), journey => journey.PlayTo(1 + options.Int("levels", 40)));
        for (int killed = 0; killed < kills; killed += KillsOfOnePlayer)
            Travel(options, options.Int("seed", 1) + killed, journey => BeKilled(journey, Math.Min(KillsOfOnePlayer, kills - killed)));
        if (processes > 0) KilledProcesses.Run(processes, options);
        Console.WriteLine($"Nothing is lost, nothing came twice. {watch.Elapsed.TotalSeconds:0.0} s");
        return 0;
    }

    static void Travel(Options options, int seed, Action<Journey> travel)
    {
        using var own = options.Has("data") ? null : new TempFolder();
        string folder = own ?? NewProfile(options.Text("data", ""));
        using var trail = options.Has("trail") ? new Trail(options.Text("trail", "")) : null;
        var zone = TimeZoneInfo.FindSystemTimeZoneById(options.Text("zone", "UTC"));
        using var world = LocalServices.World.Simulated(new Host.Clock(options.Now, zone), seed);
        MakeTrouble(world, options.Number("trouble", 0));
        // A kill may come before the reports of a start are stored.
        var reports = options.Has("videos") && !options.Has("kills") ? new ReportAccounts(world) : null;
        Journey journey = null!;
        journey = new(folder, seed)
        {
            Zone = zone, StartsAt = options.Now, Curiosity = options.Number("curiosity", 0), Distraction = options.Number("distraction", 0),
            FollowsStory = options.Has("story") || options.Has("days"), ReadsAll = options.Has("reads"), Buys = options.Has("buys"),
            FetchesGifts = options.Has("gifts"), Subscribes = options.Has("bad-clock"),
            Began = run =>
            {
                run.WithServer(world, options.Has("right-server") ? journey.ClockIsAheadBy : default);
                if (options.Has("days-built-in")) Online.OfflineContentReferenceContainer.Current.ShipOnly(options.Int("days-built-in", 3));
                SetLanguage(options);
                if (options.Has("videos")) run.Get<StandInAds>().EndAtOnce();
                if (options.Has("events")) Acts.SwitchEventsOn(run);
                trail?.Follow(run);
                reports?.Follow(run);
            },
        };
        travel(journey);
        journey.TapAtRandom(options.Int("romp-last", 0));
        Console.WriteLine($"{journey.Starts} starts, level {journey.Level}, {journey.Played:h\\:mm\\:ss} played");
        Console.WriteLine($"  story: {journey.Story}");
        Console.WriteLine($"  medals: {journey.Medals}");
        Console.WriteLine($"  paid for: {journey.Paid}");
        Console.WriteLine($"  met: {string.Join(", ", journey.OpenedDialogs.Select(dialog => $"{dialog.Key} {dialog.Value}"))}");
        Console.WriteLine($"  entries of the map by their unasked dialogs: {journey.Diary.Entries}");
        reports?.Check(folder, journey.StartsAt);
        if (options.Has("nonsense")) new Nonsense(folder, journey.StartsAt.AddHours(1), seed, triesAll: options.Text("nonsense", "") == "all", run => run.WithServer()).Try();
        if (options.Has("moments")) new MovedMoments(folder, journey.StartsAt.AddHours(1), seed, zone, _ => SetLanguage(options)).Try();
        if (own != null) return;
        world.CopyTo(Path.Combine(folder, "services"));
        Console.WriteLine($"  play on: --data {folder} --now {journey.StartsAt.AddMinutes(1):yyyy-MM-ddTHH:mmK}");
    }

    static void SetLanguage(Options options)
    {
        if (options.Language == "en") TranslationUtil.SetEnglish();
    }

    /// <summary>That share of all requests is late, fails, is cut off, or is answered and lost.</summary>
    static void MakeTrouble(LocalServices.World world, double share)
    {
        LocalServices.Fault any = new("/") { Share = share / 4 };
        if (share <= 0) return;
        foreach (var fault in new[] { any with { LateSeconds = 12 }, any with { Status = 500 }, any with { IsCutInHalf = true }, any with { LosesReply = true } })
            world.Faults.Add(fault);
    }

    /// <summary>The accounts are kept from the first coin on, and nobody's own game is to be played away.</summary>
    static string NewProfile(string folder) => Directory.CreateDirectory(folder).EnumerateFileSystemInfos().Any()
        ? throw new InvalidOperationException($"'{folder}' is not empty. A journey begins with a new player: name a new folder.") : folder;

    /// <summary>Two sittings a day, morning and evening. Kills and a child's deeds are shared out among them; after the last level they play the contest. After every tenth day they are gone for <c>--away</c> days. On one morning, of the fifth day if none is named, their clock is ahead by <c>--wrong-clock</c> days; with <c>--bad-clock</c> it is a <see cref="BadClock"/>.</summary>
    static void LiveDays(Journey journey, Options options)
    {
        int sittings = 2 * options.Int("days", 1), kills = options.Int("kills", 0), lastLevel = options.Int("levels", LevelPlan.All().Count);
        var first = journey.StartsAt;
        var badClock = options.Has("bad-clock") ? new BadClock(options.Int("seed", 1)) : null;
        for (int sitting = 0; sitting < sittings; sitting++)
        {
            journey.StayAwayUntil(first.AddDays(sitting / 2 + sitting / SittingsBetweenTrips * options.Int("away", 0)).AddHours(sitting % 2 * HoursToTheEvening));
            if (badClock != null) journey.SetClock(badClock.Next());
            else if (sitting == 2 * options.Int("wrong-day", 5) - 2) journey.SetClock(TimeSpan.FromDays(options.Int("wrong-clock", 0)));
            BeKilled(journey, FractionOfBar(kills));
            journey.TapAtRandom(FractionOfBar(options.Int("romp", 0)));
            journey.PlayOneSitting(1 + Math.Min(lastLevel, (sitting + 1) * LevelsOfASitting), contestWins: journey.Level > LevelPlan.All().Count ? LevelsOfASitting : 0);
            if (journey.ClockIsAheadBy != default) journey.SetClock(default);
            if (sitting % 2 == 1) Console.WriteLine($"day {sitting / 2 + 1}: {journey.Diary.CloseDay()}");

            int FractionOfBar(int all) => (int)((long)all * (sitting + 1) / sittings - (long)all * sitting / sittings);
        }
    }

    /// <summary>And one level more: the map must go on after the story's end.</summary>
    static void PlayStory(Journey journey)
    {
        journey.PlayStory();
        journey.PlayTo(journey.Level + 1);
    }

    static void BeKilled(Journey journey, int kills)
    {
        for (int i = 0; i < kills; i++) journey.PlayUntilKilled(MostSecondsToKill);
    }
}
