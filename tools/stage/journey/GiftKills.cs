using Wemble.DevTools;
using Wemble.Gifts;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Stage;

/// <summary>
/// Kills the game while dialogs on the map give gifts to a player who returns after weeks. In the end, the player must have the same as
/// without any kill.
/// </summary>
static class GiftKills
{
    const double SecondsPerStep = .15, SecondsOfLastSitting = 240;

    // If there is no button to tap, the player presses the back key after some seconds, and then stops playing.
    const double SecondsUntilBackKey = 4, MaxIdleSeconds = 8;

    // The first of these buttons that is on the screen is tapped.
    static readonly string[] buttons = ["take", "claim", "visit", "go on", "card 4", "extra-heart"];

    /// <param name="MostHearts">How many hearts the player can have. A gift can raise this number.</param>
    /// <param name="EndlessMinutes">The minutes of endless hearts that the player has received.</param>
    /// <param name="Cards">How many daily gifts the player has got. Each is behind a card.</param>
    /// <param name="Absences">The number of the next gift for coming back.</param>
    sealed record Gained(Belongings Stock, int MostHearts, int EndlessMinutes, int Cards, int Absences);

    public static int Run(Options options)
    {
        var chance = new Random(options.Int("seed", 1));
        int kills = options.Int("kills", 100);
        int killsLeft = kills;
        int players = 0;
        var expected = PlayWithKills(options, killTimes: []);
        while (killsLeft > 0)
        {
            // Each player's game is killed 1 to 7 times, after 3 to 33 seconds. Short times are more frequent.
            int killCount = Math.Min(killsLeft, chance.Next(1, 8));
            double[] killTimes = [.. Enumerable.Range(0, killCount).Select(_ => 3 + 30 * Math.Pow(chance.NextDouble(), 2))];
            killsLeft -= killCount;
            players++;
            var gained = PlayWithKills(options, killTimes);
            if (gained != expected)
            {
                string times = string.Join(", ", killTimes.Select(time => $"{time:0.0}"));
                return Program.Fail($"Killed after {times} s, a player has\n{gained}\nin place of\n{expected}");
            }
        }
        Console.WriteLine($"{kills} kills, {players} players: each has got every gift once.");
        return 0;
    }

    /// <param name="killTimes">
    /// After how many seconds the game is killed each time. In one more sitting, the player then takes all gifts that are left.
    /// </param>
    static Gained PlayWithKills(Options options, double[] killTimes)
    {
        using var folder = new TempFolder();
        int endlessMinutes = 0;
        for (int sitting = 0; ; sitting++)
        {
            using var run = new Run(new() { Data = folder, StartsAt = options.Now.AddMinutes(5 * sitting), Strict = true, Unseen = true });
            using var here = run.Enter();
            int minutesInSitting = 0;
            run.Get<OwedRewards>().Credited += (_, reward) =>
            {
                if (reward.Type == RewardType.InfiniteHeart) minutesInSitting += reward.Value;
            };
            Game.Prepare(run);
            run.WithServer();
            Quiet.StopGreetings(run);
            if (sitting == 0) ComeBackAfterWeeks(run);
            bool isLast = sitting == killTimes.Length;
            double end = run.Clock.Time + (isLast ? SecondsOfLastSitting : killTimes[sitting]);

            // Opens the map again while there are greetings that it hasn't shown yet.
            do TakePresentsOnMap(run, end);
            while (run.Clock.Time < end && MetaPopupWrapperPrefs.GetPopupList().Count > 0);

            // Added only now: what the game credits after this, while it closes, isn't saved and must not count.
            endlessMinutes += minutesInSitting;
            if (isLast)
            {
                // Hearts don't count: they also come back with time.
                return new(Belongings.AtNextStart with { Hearts = 0 }, MainContainer.MetaInventory.GetMaxHeart(), endlessMinutes,
                    DailyRewardData.Time, WelcomeBackRewardData.RewardNumber);
            }
            run.Get<Prefs>().CloseWithoutSaving();
        }
    }

    static void ComeBackAfterWeeks(Run run)
    {
        StoryRehearsal.SkipTheOpening();
        MainContainer.MetaInventory.LastLevel = 17;  // the dialog before this level gives the first water pipes
        DailyRewardData.Time = 2;  // the third daily gift is a box to open
        WelcomeBackRewardData.LastLogOutTime = DailyRewardData.LastClaimTime = run.Clock.Utc.AddDays(-20);
        MiniSeasonPassPref.NotClaimedRewards = [new(RewardType.Coin, 700), new(RewardType.Bomb, 2)];
    }

    static void TakePresentsOnMap(Run run, double end)
    {
        var hand = new Hand(run);
        run.Scenes.Open("Meta");
        double idleSince = run.Clock.Time;
        while (run.Clock.Time < end && run.Clock.Time - idleSince < MaxIdleSeconds)
        {
            run.Step(SecondsPerStep);
            bool hasTapped = Array.Exists(buttons, hand.TryTap);
            if (!hasTapped)
            {
                // "play" opens a dialog that gives one more present: the first water pipes.
                bool canGetWaterPipes = MainContainer.PopupManager is { Top: null } && MainContainer.MetaInventory.WaterPipe == 0;
                if (canGetWaterPipes) hasTapped = hand.TryTap("play");
            }
            if (hasTapped) idleSince = run.Clock.Time;
            else if (run.Clock.Time - idleSince > SecondsUntilBackKey) hand.Key(EditKey.Back);
        }
    }
}
