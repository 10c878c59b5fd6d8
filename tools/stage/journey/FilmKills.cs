using Wemble.AdsAnalytics;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Kills the game while the player watches films for coins: the rewarded videos of the TV set on the map. Only a finished film may pay.
/// </summary>
static class FilmKills
{
    const double SecondsPerStep = .1;

    /// <summary>
    /// Each day, the player watches a film, and the game is killed during it or soon after. The player must get the coins of each finished
    /// film once, and none for the others.
    /// </summary>
    public static int Run(Options options)
    {
        using var folder = new TempFolder();
        var chance = new Random(options.Int("seed", 1));
        int kills = options.Int("kills", 100), finishedFilms = 0;
        for (int day = 0; day <= kills; day++)
        {
            using var run = new Run(new() { Seed = day, Data = folder, StartsAt = options.Now.AddDays(day), Strict = true, Unseen = true });
            using var here = run.Enter();
            Game.Prepare(run);
            int expected = MainContainer.GameEconomyConfig.DefaultCoin + finishedFilms * new TvAdvController().GetRewardCoin();
            int coins = MainContainer.MetaInventory.CurrentCoin;
            if (coins != expected) return Program.Fail($"After kill {day} there are {coins} coins instead of {expected}.");
            bool isLastStart = day == kills;  // it only checks the coins after the last kill
            if (!isLastStart)
            {
                bool hasFinished = WatchFilm(run, DrawSecondsUntilKill(chance));
                if (hasFinished) finishedFilms++;
            }
            run.Get<Prefs>().CloseWithoutSaving();  // kills the game
        }
        Console.WriteLine($"{kills} kills, {finishedFilms} films finished: each has paid once, and no other.");
        return 0;
    }

    /// <summary>A film takes ten seconds. A third of the kills come at any moment of it, the others around its end or soon after.</summary>
    static double DrawSecondsUntilKill(Random chance) =>
        chance.Next(3) == 0 ? 11 * chance.NextDouble() : 10.5 + 4 * Math.Pow(chance.NextDouble(), 2);

    /// <summary>The player starts a film at the TV set on the map, and the game goes on for the given time.</summary>
    /// <returns>Whether the film has finished in this time.</returns>
    static bool WatchFilm(Run run, double seconds)
    {
        var hand = new Hand(run);
        var filmPlayer = run.Get<FilmPlayer>();
        int firstLevelWithTv = new TvAdvController().Config.MinimumLevel;
        MainContainer.MetaInventory.LastLevel = firstLevelWithTv;
        AdHandler.Initialize();
        Acts.OpenMap(run);
        MainContainer.PopupManager.RemoveAllDialogs();
        if (!run.PlayUntil(() => hand.TryTap("tv"))) throw new TimeoutException("The TV set is not on the map.");
        bool hasBegun = false;
        for (double time = 0; time < seconds; time += SecondsPerStep)
        {
            if (MainContainer.PopupManager.Top is GiftUnpackerPopup) hand.TryTap("go on");  // it shows the coins for the film
            run.Step(SecondsPerStep);
            hasBegun |= filmPlayer.Running != null;
        }
        return hasBegun && filmPlayer.Running == null;
    }
}
