using Wemble.AdsAnalytics;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Kills the game during and after the rewarded videos of the TV set. The player must get the coins of each finished video once, and none
/// for the others.
/// </summary>
static class FilmKills
{
    const double SecondsPerStep = .1;

    public static int Run(Options options)
    {
        using var folder = new TempFolder();
        var chance = new Random(options.Int("seed", 1));
        int kills = options.Int("kills", 100), finishedFilms = 0;

        // One film a day, because the TV set only shows a few each day. The last start only checks the coins after the last kill.
        for (int day = 0; day <= kills; day++)
        {
            using var run = new Run(new() { Seed = day, Data = folder, StartsAt = options.Now.AddDays(day), Strict = true, Unseen = true });
            using var here = run.Enter();
            Game.Prepare(run);
            int expected = MainContainer.GameEconomyConfig.DefaultCoin + finishedFilms * new TvAdvController().GetRewardCoin();
            int coins = MainContainer.MetaInventory.CurrentCoin;
            if (coins != expected) return Program.Fail($"After kill {day} there are {coins} coins instead of {expected}.");
            if (day < kills)
            {
                bool hasFinished = Watch(run, DrawSecondsUntilKill(chance));
                if (hasFinished) finishedFilms++;
            }
            run.Get<Prefs>().CloseWithoutSaving();
        }
        Console.WriteLine($"{kills} kills, {finishedFilms} films finished: each has paid once, and no other.");
        return 0;
    }

    /// <summary>A film takes ten seconds. A third of the kills come at any moment of it, the others around its end or soon after.</summary>
    static double DrawSecondsUntilKill(Random chance) =>
        chance.Next(3) == 0 ? 11 * chance.NextDouble() : 10.5 + 4 * Math.Pow(chance.NextDouble(), 2);

    /// <returns>Whether the film came to its end.</returns>
    static bool Watch(Run run, double seconds)
    {
        var hand = new Hand(run);
        var filmPlayer = run.Get<FilmPlayer>();
        MainContainer.MetaInventory.LastLevel = new TvAdvController().Config.MinimumLevel;
        AdHandler.Initialize();
        Acts.OpenMap(run);
        MainContainer.PopupManager.RemoveAllDialogs();
        if (!run.PlayUntil(() => hand.TryTap("tv")) || !run.PlayUntil(() => hand.TryTap("watch")))
            throw new TimeoutException("The TV set is not on the map.");
        bool hasBegun = false;
        for (double time = 0; time < seconds; time += SecondsPerStep)
        {
            if (MainContainer.PopupManager.Top is GiftUnpackerPopup) hand.TryTap("go on");
            run.Step(SecondsPerStep);
            hasBegun |= filmPlayer.Running != null;
        }
        return hasBegun && filmPlayer.Running == null;
    }
}
