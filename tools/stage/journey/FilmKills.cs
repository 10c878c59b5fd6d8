using Wemble.AdsAnalytics;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Kills the game in and after the films of the TV set: each finished one must have paid once, and no other.</summary>
static class FilmKills
{
    const double Stride = .1;

    public static int Run(Options options)
    {
        using var folder = new TempFolder();
        var chance = new Random(options.Int("seed", 1));
        int kills = options.Int("kills", 100), finished = 0;
        for (int day = 0; day <= kills; day++)
        {
            using var run = new Run(new() { Seed = day, Data = folder, StartsAt = options.Now.AddDays(day), Strict = true, Unseen = true });
            using var here = run.Enter();
            Game.Prepare(run);
            int due = MainContainer.GameEconomyConfig.DefaultCoin + finished * new TvAdvController().GetRewardCoin(), there = MainContainer.MetaInventory.CurrentCoin;
            if (there != due) return Program.Fail($"After kill {day} there are {there} coins instead of {due}.");
            if (day < kills && Watch(run, seconds: chance.Next(3) == 0 ? 11 * chance.NextDouble() : 10.5 + 4 * Math.Pow(chance.NextDouble(), 2))) finished++;
            run.Get<Prefs>().CutOff();
        }
        Console.WriteLine($"{kills} kills, {finished} films finished: each has paid once, and no other.");
        return 0;
    }

    /// <returns>Whether the film came to its end.</returns>
    static bool Watch(Run run, double seconds)
    {
        var (hand, cinema) = (new Hand(run), run.Get<FilmPlayer>());
        MainContainer.MetaInventory.LastLevel = new TvAdvController().Config.MinimumLevel;
        AdHandler.Initialize();
        Acts.OpenMap(run);
        MainContainer.PopupManager.RemoveAllDialogs();
        if (!run.PlayUntil(() => hand.TryTap("tv")) || !run.PlayUntil(() => hand.TryTap("watch"))) throw new TimeoutException("The TV set is not on the map.");
        bool hasBegun = false;
        for (double time = 0; time < seconds; time += Stride)
        {
            if (MainContainer.PopupManager.Top is GiftUnpackerPopup) hand.TryTap("go on");
            run.Step(Stride);
            hasBegun |= cinema.Running != null;
        }
        return hasBegun && cinema.Running == null;
    }
}
