using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>
/// Simulates how one player plays the game for a long time. The game is started, played, closed or killed, and started again with the same
/// saved data. After each start the journey checks that the player has lost nothing and received nothing twice.
/// </summary>
/// <param name="folder">Where the player's data is saved.</param>
public sealed class Journey(string folder, int seed)
{
    const int RandomActionsInARow = 100, SittingsPerPurchase = 2, SecondsPerSitting = 300;

    /// <summary>What the player must have at the next start. Null before the first one.</summary>
    Belongings? expectedBelongings;

    /// <summary>Whether time has passed between two starts, in which hearts come back.</summary>
    bool wasAway;

    /// <summary>What the player has gained minus what they have spent, over all starts.</summary>
    int coinBalance, starBalance;
    int starsFromGifts;

    /// <summary>The date and time of the next start.</summary>
    public DateTimeOffset StartsAt { get; set; } = new RunSetup().StartsAt;

    /// <summary>How far the computer's clock is ahead of the correct time. Negative if it is behind.</summary>
    public TimeSpan ClockIsAheadBy { get; private set; }

    public TimeZoneInfo Zone { get; init; } = TimeZoneInfo.Utc;

    /// <summary>Called at each start, before the first frame.</summary>
    public Action<Run> OnStarted { get; init; } = _ => { };

    /// <summary>How often the game was started.</summary>
    public int Starts { get; private set; }

    /// <summary>The next level that the player has to win.</summary>
    public int Level { get; private set; } = 1;

    public TimeSpan Played { get; private set; }

    /// <summary>How often each dialog has opened, by the name of its class.</summary>
    public SortedDictionary<string, int> OpenedDialogs { get; } = new(StringComparer.Ordinal);

    /// <summary>How often the player taps just anything, from 0 to 1.</summary>
    public double RandomTapProbability { get; init; }

    /// <summary>How often the player taps any group in a level instead of a good one, from 0 to 1.</summary>
    public double RandomMoveProbability { get; init; }

    /// <summary>Whether the player spends stars on the tasks of the story.</summary>
    public bool FollowsStory { get; init; }

    /// <summary>Whether the player sometimes pays money for something that a dialog offers.</summary>
    public bool Buys { get; init; }

    /// <summary>Whether the player sometimes pays for a pass, a subscription card or another offer of the map.</summary>
    public bool Subscribes { get; init; }

    /// <summary>Whether the player enters a gift code, and visits the web pages that give a gift for it.</summary>
    public bool FetchesGifts { get; init; }

    /// <summary>Whether the player takes the time to read everything, and skips nothing.</summary>
    public bool ReadsAll { get; init; }

    public StoryChecker Story { get; } = new();
    public MedalChecker Medals { get; } = new();
    public PurchaseChecker Purchases { get; } = new();
    public Diary Diary { get; } = new();

    static bool IsMapOpen => Run.Current.Scenes.Active == "Meta";

    /// <summary>Whether the map is open, and the splash doesn't cover it any more.</summary>
    static bool IsMapReached => IsMapOpen && StartGate.CanLoadGame;

    /// <summary>Whether the next level is offered on the map, or has already started.</summary>
    static bool IsLevelReached => MainContainer.PopupManager.Top is LevelStartPanelManager || !IsMapOpen;
    bool HasWonAllLevels => Level > Run.Current.Get<LevelSource>().LastLevel;

    /// <summary>Plays until the player has finished the story and received its last gift.</summary>
    public void PlayStory()
    {
        while (!Story.IsOver) Play(bot => bot.PlayUntil(() => IsMapOpen && StoryReader.HasFinishedStory));
    }

    /// <summary>Plays until the player has won all levels before this one. If the player closes the game, it is started again.</summary>
    public void PlayTo(int level)
    {
        while (Level < level) Play(bot => bot.PlayUntil(() => MainContainer.MetaInventory.LastLevel >= level && IsMapOpen));
    }

    /// <summary>
    /// Starts the game once. The player opens every icon on the map, wins the next levels, and closes the game.
    /// </summary>
    /// <param name="stopsAtLevel">The first level that the player doesn't start any more.</param>
    /// <param name="contestWins">How many levels of the champions' contest the player wins after the normal levels.</param>
    public void PlayOneSitting(int stopsAtLevel, int contestWins = 0)
    {
        Play(bot =>
        {
            bot.OpensIcons = true;
            bot.StopsAtLevel = stopsAtLevel;
            bot.ContestWins = contestWins;
            var random = Run.Current.VisualRandom;
            bool wantsToBuy = Subscribes && random.Next(SittingsPerPurchase) == 0;

            // Some journeys run with a wrong clock, to test that the player keeps what they have subscribed to. The clock is corrected at a
            // random time, unless the player closes the game before.
            bool correctsClock = Subscribes && ClockIsAheadBy != default;
            double clockCorrectionTime = correctsClock ? random.Next(2 * SecondsPerSitting) : double.MaxValue;

            // The bot asks several times a second whether it is done. That is also the time to correct the clock and to buy something.
            bot.PlayUntil(() =>
            {
                bool isClockStillWrong = ClockIsAheadBy != default;
                if (Run.Current.Clock.Time > clockCorrectionTime && isClockStillWrong) CorrectClock();
                Purchases.CountNewGifts();
                if (wantsToBuy && IsMapOpen && MetaContainer.MetaStateModel.IsMapFree)
                {
                    wantsToBuy = false;
                    PurchaseChecker.BuySomething();
                }
                return !bot.WantsToPlay && IsMapOpen && bot.HasSeenAllIcons;
            });
            Run.Current.Get<GameExit>().Quit();
        });
    }

    /// <summary>Lets time pass until this moment, while the game is closed.</summary>
    public void StayAwayUntil(DateTimeOffset moment)
    {
        if (moment <= StartsAt) return;
        StartsAt = moment;
        wasAway = true;
    }

    /// <summary>Sets the computer's clock wrong, or right again, while the game is closed.</summary>
    public void SetClock(TimeSpan aheadBy)
    {
        StartsAt = StartsAt + aheadBy - ClockIsAheadBy;
        ClockIsAheadBy = aheadBy;
        wasAway = true;
    }

    /// <summary>Corrects the clock while the game runs. Computers do that when they are online again.</summary>
    void CorrectClock()
    {
        Run.Current.Clock.Shift(-ClockIsAheadBy);
        ClockIsAheadBy = default;
        Purchases.OnClockCorrected();
    }

    /// <summary>
    /// Starts the game once, and kills it after a random time. That is often soon after the start, and sometimes only after a whole level.
    /// </summary>
    /// <param name="atMost">The longest time in seconds.</param>
    public void PlayUntilKilled(double atMost) => Play(bot =>
    {
        double share = Run.Current.VisualRandom.NextDouble();
        bot.PlayFor(atMost * share * share);

        // Go on for a moment without any tap, so that the game is killed in the middle of what the last tap has started.
        Run.Current.Play(seconds: Run.Current.VisualRandom.NextDouble());
    });

    /// <summary>
    /// Taps and types at random, as a small child would. Again and again, it checks that a player can still reach the map and start a
    /// level. The game is started as often as necessary.
    /// </summary>
    public void TapAtRandom(int actionCount)
    {
        int actionsLeft = actionCount;
        while (actionsLeft > 0)
        {
            Play(bot =>
            {
                var input = new RandomInput(Run.Current);
                for (int i = 1; actionsLeft > 0 && !bot.HasLeft; i++)
                {
                    input.DoAnything();
                    actionsLeft--;
                    bool isTimeToCheck = i % RandomActionsInARow == 0 || actionsLeft == 0;
                    if (!isTimeToCheck) continue;

                    // PlayUntil does nothing if a random tap has closed the game.
                    bot.PlayUntil(() => IsMapReached);
                    if (!HasWonAllLevels) bot.PlayUntil(() => IsLevelReached);
                }
            });
        }
    }

    /// <summary>
    /// Starts the game, lets the player do something, and checks the accounts. If the player hasn't closed the game by then, it is killed.
    /// </summary>
    /// <exception cref="InvalidOperationException">The player has lost something, or received something twice.</exception>
    void Play(Action<BotPlayer> playOnce)
    {
        int runSeed = seed + Starts;
        Starts++;
        using var run = new Run(new() { Seed = runSeed, Data = folder, StartsAt = StartsAt, Zone = Zone, Strict = true, Unseen = true });
        using var here = run.Enter();
        run.Get<OwedRewards>().Credited += CountReward;  // before Prepare, which credits the rewards that the last start has left
        Game.Prepare(run);
        if (expectedBelongings != null) CompareWithLastStart(expectedBelongings);
        wasAway = false;
        Story.OnGameStart(run);
        Medals.OnGameStart(run);
        Purchases.OnGameStart(run, ClockIsAheadBy);
        Diary.OnGameStart(run);
        OnStarted(run);

        run.Scenes.Open("Splash");
        var bot = new BotPlayer(run, ReadsAll)
        {
            RandomTapProbability = RandomTapProbability, RandomMoveProbability = RandomMoveProbability,
            FollowsStory = FollowsStory, Buys = Buys, FetchesGifts = FetchesGifts,
        };
        playOnce(bot);

        Played += TimeSpan.FromSeconds(run.Clock.Time);
        foreach (var (dialog, count) in bot.OpenedDialogs)
            OpenedDialogs[dialog] = OpenedDialogs.GetValueOrDefault(dialog) + count;
        if (bot.HasLeft) Close(run);
        CheckAccounts(run);
        Diary.RecordProgress(run, bot);
        expectedBelongings = Belongings.AtNextStart;
        Level = MainContainer.MetaInventory.LastLevel;
        StartsAt = run.Clock.Utc;

        if (!bot.HasLeft) Kill(run);
    }

    /// <summary>
    /// Ends the game as if the player had closed it. Open dialogs credit their rewards then, so the accounts are checked after that.
    /// </summary>
    static void Close(Run run)
    {
        run.TellQuitting();
        run.Root.DestroyNow();
    }

    /// <summary>Ends the game as if it were killed: from now on, nothing is saved.</summary>
    void Kill(Run run)
    {
        run.Get<Prefs>().CloseWithoutSaving();

        // When the run ends, open dialogs still credit their rewards. They don't count, because the player gets them at the next start.
        run.Get<OwedRewards>().Credited -= CountReward;
    }

    void CompareWithLastStart(Belongings expected)
    {
        // While the player was away, hearts have come back. So any number of hearts is right.
        if (wasAway) expected = expected with { Hearts = Belongings.Now.Hearts };
        Compare("after the start", expected, Belongings.Now);
    }

    /// <summary>Called when a reward is added to the player's stock.</summary>
    void CountReward(RewardSource? source, RewardItem reward)
    {
        Diary.RecordReward(source, reward);
        bool isFromLevel = source?.ItemType == AnalyticsSourceSink.ItemTypeWin;
        if (reward.Type == RewardType.Star && !isFromLevel) starsFromGifts += reward.Value;
        if (source == null) CountRewardWithoutSource(reward);
    }

    /// <summary>
    /// The game writes rewards into its journal only if they have a source. <see cref="CheckAccounts"/> counts those, and this method the
    /// others.
    /// </summary>
    void CountRewardWithoutSource(RewardItem reward)
    {
        if (reward.Type == RewardType.Coin) coinBalance += reward.Value;
        if (reward.Type == RewardType.Star) starBalance += reward.Value;
    }

    /// <summary>
    /// Called once in each run of the game, at its end. Checks that the player's coins, stars, medals and purchases are exactly what they
    /// have earned, bought and spent.
    /// </summary>
    void CheckAccounts(Run run)
    {
        var has = Belongings.Now;
        var journal = run.Get<ResourceJournal>();  // what the player has gained and spent in this run
        coinBalance += journal.Balance(Currencies.Coin);
        starBalance += journal.Balance(Currencies.Star);
        Compare("coins", MainContainer.GameEconomyConfig.DefaultCoin + coinBalance, has.Coins);
        Compare("stars", starBalance, has.Stars);
        Story.Check(run);
        Medals.Check();
        if (IsMapReached) Purchases.Check();  // relies on the date that the game notes when the map opens

        bool hasReceivedAllStars = MainContainer.OwedRewards.AmountLeft(RewardType.Star) == 0;
        if (hasReceivedAllStars) CheckStarsOfLevels(run, has);
    }

    /// <summary>Checks that the player has received the stars of each level that they have won.</summary>
    void CheckStarsOfLevels(Run run, Belongings has)
    {
        var levels = CoreContainer.GameLevelController;
        int starsFromLevels = Enumerable.Range(1, has.Level - 1).Sum(level => levels.LoadLevelModel(level).StarCount);
        int spentStars = StoryChecker.CostOfTasksBegun(run);
        Compare("stars of the levels won", starsFromLevels + starsFromGifts, has.Stars + spentStars);
    }

    void Compare<T>(string what, T expected, T actual)
    {
        if (Equals(expected, actual)) return;
        throw new InvalidOperationException(
            $"Wrong {what} in start {Starts} of the journey with seed {seed}: there should be {expected}, there are {actual}.");
    }
}
