using Wemble.Inventory;
using Wemble.Level;
using Wemble.Meta;

namespace Wemble.DevTools;

/// <summary>
/// A player's life with the game: started, played, closed or killed, and started again with the same data. After every part of it
/// the accounts must be right: nothing is lost, nothing comes twice.
/// </summary>
public sealed class Journey(string folder, int seed)
{
    const int DeedsOnTheLoose = 100, SittingsBetweenPayments = 2, SecondsOfASitting = 300;

    Belongings? left;
    bool wasAway;
    int coinsReported, starsReported, starsGiven;

    /// <summary>When the next start is.</summary>
    public DateTimeOffset StartsAt { get; set; } = new RunSetup().StartsAt;

    public TimeZoneInfo Zone { get; init; } = TimeZoneInfo.Utc;

    /// <summary>Told at each start, before the first frame.</summary>
    public Action<Run> Began { get; init; } = _ => { };

    public int Starts { get; private set; }
    public int Level { get; private set; } = 1;

    public TimeSpan Played { get; private set; }

    /// <summary>The dialogs that have come, with their number.</summary>
    public SortedDictionary<string, int> Met { get; } = new(StringComparer.Ordinal);

    /// <summary>How often the player taps just anything: 0 to 1.</summary>
    public double Curiosity { get; init; }

    /// <summary>How often they play any group instead of the best: 0 to 1.</summary>
    public double Distraction { get; init; }

    /// <summary>They spend their stars on tasks.</summary>
    public bool FollowsStory { get; init; }

    /// <summary>Now and then they pay money for what they are offered.</summary>
    public bool Buys { get; init; }

    /// <summary>Every few sittings they pay for a pass, a card or an offer.</summary>
    public bool Subscribes { get; init; }

    /// <summary>They type a gift code and visit the pages that pay.</summary>
    public bool FetchesGifts { get; init; }

    /// <summary>They skip nothing, and read at a player's pace.</summary>
    public bool ReadsAll { get; init; }

    /// <summary>The story's own accounts, over all starts.</summary>
    public StoryAccounts Story { get; } = new();

    public MedalAccounts Medals { get; } = new();

    public PaidAccounts Paid { get; } = new();

    public Diary Diary { get; } = new();

    /// <summary>Until the story's last task is counted and its gift taken.</summary>
    public void PlayStory()
    {
        while (!Story.IsOver) Play(traveller => traveller.Travel(() => MetaIsOpen && Reader.HasReadAll));
    }

    /// <summary>Until the player has won all levels before this one. Who leaves the game comes back.</summary>
    public void PlayTo(int level)
    {
        while (Level < level) Play(traveller => traveller.Travel(() => MainContainer.MetaInventory.LastLevel >= level && MetaIsOpen));
    }

    /// <summary>A new start, in which the player looks at every icon of the map, wins up to that level, and leaves.</summary>
    public void Sit(int level, int contestWins = 0)
    {
        Play(traveller =>
        {
            (traveller.OpensIcons, traveller.StopsAt, traveller.ContestWins) = (true, level, contestWins);
            bool wantsToBuy = Subscribes && Run.Current.VisualRandom.Next(SittingsBetweenPayments) == 0;
            double clockIsSetRightAt = Subscribes && ClockIsAheadBy != default ? Run.Current.VisualRandom.Next(2 * SecondsOfASitting) : double.MaxValue;
            traveller.Travel(() =>
            {
                if (Run.Current.Clock.Time > clockIsSetRightAt && ClockIsAheadBy != default) SetClockRight();
                Paid.Look();
                if (wantsToBuy && MetaIsOpen && MetaContainer.MetaStateModel.IsMapFree)
                {
                    wantsToBuy = false;
                    PaidAccounts.BuySomething();
                }
                return !traveller.WantsToPlay && MetaIsOpen && traveller.HasSeenAllIcons;
            });
            Run.Current.Get<GameExit>().Quit();
        });
    }

    /// <summary>The game stays closed until then. Hearts come back meanwhile, so they are not compared.</summary>
    public void StayAwayUntil(DateTimeOffset moment)
    {
        if (moment <= StartsAt) return;
        (StartsAt, wasAway) = (moment, true);
    }

    /// <summary>How far the computer's clock is ahead.</summary>
    public TimeSpan ClockIsAheadBy { get; private set; }

    /// <summary>From the next start on.</summary>
    public void SetClock(TimeSpan aheadBy) => (StartsAt, ClockIsAheadBy, wasAway) = (StartsAt + aheadBy - ClockIsAheadBy, aheadBy, true);

    /// <summary>While the game runs, as a computer does that asks for the time once it is online.</summary>
    void SetClockRight()
    {
        Run.Current.Clock.Shift(-ClockIsAheadBy);
        ClockIsAheadBy = default;
        Paid.NoteClockSetRight();
    }

    static bool MetaIsOpen => Run.Current.Scenes.Active == "Meta";

    /// <summary>One start of the game, killed after at most so many seconds: often soon, now and then after a whole level.</summary>
    public void PlayUntilKilled(double atMost) => Play(traveller =>
    {
        double chance = Run.Current.VisualRandom.NextDouble();
        traveller.Travel(atMost * chance * chance);
        Run.Current.Play(seconds: Run.Current.VisualRandom.NextDouble());  // in the middle of what the last tap brought about
    });

    /// <summary>So many deeds of a child, in as many starts as they take. Every few of them the way must lead to the map and into a level again.</summary>
    public void Romp(int deeds)
    {
        while (deeds > 0)
            Play(traveller =>
            {
                var romp = new Romp(Run.Current);
                while (deeds > 0 && !traveller.HasLeft)
                {
                    for (int more = DeedsOnTheLoose; more > 0 && deeds > 0 && !traveller.HasLeft; more--, deeds--) romp.DoAnything();
                    traveller.Travel(() => MetaIsOpen && StartGate.CanLoadGame);
                    traveller.Travel(() => MainContainer.PopupManager.Top is LevelStartPanelManager || !MetaIsOpen || Level > Run.Current.Get<LevelSource>().LastLevel);
                }
            });
    }

    /// <exception cref="InvalidOperationException">The accounts are wrong.</exception>
    void Play(Action<Traveller> travel)
    {
        using var run = new Run(new() { Seed = seed + Starts++, Data = folder, StartsAt = StartsAt, Zone = Zone, Strict = true, Unseen = true });
        using var here = run.Enter();
        run.Get<OwedRewards>().Credited += Count;  // first: the start pays what was left over
        Game.Prepare(run);
        if (left != null) Compare("after the start", wasAway ? left with { Hearts = Belongings.Now.Hearts } : left, Belongings.Now);
        wasAway = false;
        Story.Follow(run);
        Medals.Follow(run);
        Paid.Follow(run, ClockIsAheadBy);
        Diary.Follow(run);
        Began(run);
        run.Scenes.Open("Splash");
        var traveller = new Traveller(run, ReadsAll) { Curiosity = Curiosity, Distraction = Distraction, FollowsStory = FollowsStory, Buys = Buys, FetchesGifts = FetchesGifts };
        travel(traveller);
        Played += TimeSpan.FromSeconds(run.Clock.Time);
        foreach (var (dialog, times) in traveller.Met) Met[dialog] = Met.GetValueOrDefault(dialog) + times;
        if (traveller.HasLeft) run.TellQuitting();
        CheckAccounts(run);
        Diary.Note(run, traveller);
        (left, Level, StartsAt) = (Belongings.Due, MainContainer.MetaInventory.LastLevel, run.Clock.Utc);
        if (!traveller.HasLeft) run.Get<Prefs>().CutOff();
    }

    /// <summary>Some gifts are never reported: the ledger vouches for those.</summary>
    void Count(RewardSource? source, RewardItem reward)
    {
        Diary.Note(source, reward);
        if (reward.Type == RewardType.Star && source?.ItemType != AnalyticsSourceSink.ItemTypeWin) starsGiven += reward.Value;
        if (source != null) return;
        if (reward.Type == RewardType.Coin) coinsReported += reward.Value;
        if (reward.Type == RewardType.Star) starsReported += reward.Value;
    }

    /// <summary>Every coin and star came from somewhere, every level paid its stars, and every task that has begun took its own.</summary>
    void CheckAccounts(Run run)
    {
        var has = Belongings.Now;
        var journal = run.Get<ResourceJournal>();
        coinsReported += journal.Balance(Currencies.Coin);
        starsReported += journal.Balance(Currencies.Star);
        Compare("coins", MainContainer.GameEconomyConfig.DefaultCoin + coinsReported, has.Coins);
        Compare("stars", starsReported, has.Stars);
        Story.Check(run);
        Medals.Check();
        if (MetaIsOpen && StartGate.CanLoadGame) Paid.Check();
        if (MainContainer.OwedRewards.Left(RewardType.Star) > 0) return;  // whether of a level or a gift shows when they land
        Compare("stars of the levels won", Enumerable.Range(1, has.Level - 1).Sum(level => CoreContainer.GameLevelController.LoadLevelModel(level).StarCount) + starsGiven,
            has.Stars + StoryAccounts.CostOfTasksBegun(run));
    }

    void Compare<T>(string what, T expected, T actual)
    {
        if (!Equals(expected, actual))
            throw new InvalidOperationException($"Wrong {what} in start {Starts} of the journey with seed {seed}: there should be {expected}, there are {actual}.");
    }
}
