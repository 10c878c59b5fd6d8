using Wemble.DevTools;
using Wemble.Gifts;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Passes;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>Kills the game amid the greetings that give something: whoever comes back must get just what they would have got in one sitting.</summary>
static class GiftKills
{
    const double Stride = .15, LongestSitting = 240;

    // In the order in which a player would tap them.
    static readonly string[] buttons = ["take", "claim", "visit", "go on", "card 4", "extra-heart"];

    sealed record Gained(Belongings Stock, int MostHearts, int EndlessMinutes, int Cards, int Absences);

    public static int Run(Options options)
    {
        var chance = new Random(options.Int("seed", 1));
        int kills = options.Int("kills", 100), players = 0;
        var due = Live(options, []);
        for (int left = kills; left > 0; players++)
        {
            double[] sittings = [.. Enumerable.Range(0, Math.Min(left, chance.Next(1, 8))).Select(_ => 3 + 30 * Math.Pow(chance.NextDouble(), 2))];
            left -= sittings.Length;
            if (Live(options, sittings) is var got && got != due) return Program.Fail($"Killed after {string.Join(", ", sittings.Select(time => $"{time:0.0}"))} s, a player has\n{got}\nin place of\n{due}");
        }
        Console.WriteLine($"{kills} kills, {players} players: each has got every gift once.");
        return 0;
    }

    /// <param name="sittings">How many seconds each lasts until the game is killed. Then one follows in which they take all that is left.</param>
    static Gained Live(Options options, double[] sittings)
    {
        using var folder = new TempFolder();
        int minutes = 0;
        for (int sitting = 0; ; sitting++)
        {
            using var run = new Run(new() { Data = folder, StartsAt = options.Now.AddMinutes(5 * sitting), Strict = true, Unseen = true });
            using var here = run.Enter();
            int inSitting = 0;
            run.Get<OwedRewards>().Credited += (_, reward) => inSitting += reward.Type == RewardType.InfiniteHeart ? reward.Value : 0;
            Game.Prepare(run);
            run.WithServer();
            Quiet.All(run);
            if (sitting == 0) ComeBackAfterWeeks(run);
            bool isLast = sitting == sittings.Length;
            double end = run.Clock.Time + (isLast ? LongestSitting : sittings[sitting]);
            do OpenMapAndTake(run, end);
            while (run.Clock.Time < end && MetaPopupWrapperPrefs.GetPopupList().Count > 0);
            minutes += inSitting;
            if (isLast) return new(Belongings.Due with { Hearts = 0 }, MainContainer.MetaInventory.GetMaxHeart(), minutes, DailyRewardData.Time, WelcomeBackRewardData.RewardNumber);
            run.Get<Prefs>().CutOff();
        }
    }

    /// <summary>As far as the level's panel, which has a gift too.</summary>
    static bool WantsToPlay => MainContainer.PopupManager is { Top: null } && MainContainer.MetaInventory.WaterPipe == 0;

    static void ComeBackAfterWeeks(Run run)
    {
        StoryRehearsal.SkipTheOpening();
        MainContainer.MetaInventory.LastLevel = 17;  // its panel brings the first water pipes
        DailyRewardData.Time = 2;  // the third card opens a box
        WelcomeBackRewardData.LastLogOutTime = DailyRewardData.LastClaimTime = run.Clock.Utc.AddDays(-20);
        MiniSeasonPassPref.NotClaimedRewards = [new(RewardType.Coin, 700), new(RewardType.Bomb, 2)];
    }

    static void OpenMapAndTake(Run run, double end)
    {
        var hand = new Hand(run);
        run.Scenes.Open("Meta");
        for (double idleSince = run.Clock.Time; run.Clock.Time < end && run.Clock.Time - idleSince < 8;)
        {
            run.Step(Stride);
            if (Array.Exists(buttons, hand.TryTap) || (WantsToPlay && hand.TryTap("play"))) idleSince = run.Clock.Time;
            else if (run.Clock.Time - idleSince > 4) hand.Key(EditKey.Back);
        }
    }
}
