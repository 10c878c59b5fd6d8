using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// One running level: its moves, its locks, and whether it is won or lost. The level scene is made anew for every start,
/// so one manager serves one attempt.
/// </summary>
public sealed class LevelManager(LevelRuntimeModel level) : Component
{
    const int LastFreeLevel = 3;

    Slot<CellContent> lastCreated;
    int moves, checks;

    public LevelRuntimeModel CurrentLevelData { get; } = level;
    public LevelTargetManager Targets { get; } = new();
    public LevelStakes Stakes { get; } = new();
    public CoreDataCollector CoreDataCollector => field ??= new(this);

    /// <summary>The board puts itself here.</summary>
    public Grid Grid { get; internal set; } = null!;
    public LevelOutcome Outcome { get; private set; }

    /// <summary>The level is won or lost, and no continue has followed.</summary>
    public bool recentlyStateChanged => Outcome != LevelOutcome.Playing;

    /// <summary>The attempt counts from here on, once: the first move was made, or it is won without one.</summary>
    public event Action AttemptCounted = () => { };

    /// <summary>The last target was reached, or the last move spent. Each comes once, until a continue.</summary>
    public event Action Won = () => { }, Lost = () => { };

    /// <summary>It is lost for good: given up after a loss, or left after a move.</summary>
    public event Action GivenUp = () => { };

    /// <summary>Steps of the hand-over from the map. While any runs, the board takes no taps and places no boosters.</summary>
    public Busy LoadingState { get; } = new("loading");

    /// <summary>Effects that can still change the targets: the level isn't decided before they end.</summary>
    public Busy WinLocker { get; } = new("effects that may still count");

    /// <summary>Items on their way to the target panel: the level isn't decided before they arrive.</summary>
    public Busy ItemsMovingToTarget { get; } = new("flights to the targets");

    public bool IsTutorialLockBooster { get; set; }
    public bool IsTutorialLockCells { get; set; }
    public bool IsTutorialLockSystems { get; set; }
    public bool tutorialShownInLevel { get; set; }

    public int TrowelUse { get; set; }
    public int RakeUse { get; set; }
    public int WaterPipeUse { get; set; }

    /// <summary>With the moves left, whenever they are set to 0 or more.</summary>
    public event Action<int> OnMoveCountUpdated = _ => { };

    /// <summary>Moves left.</summary>
    public int MoveCount
    {
        get => moves;
        set
        {
            moves = value;
            if (value < 0) return;
            OnMoveCountUpdated(value);
            if (IsHeartOwed()) GameLoopPref.CanDecreaseMove = true;
            if (!recentlyStateChanged) Begin(CheckState());
        }
    }

    /// <summary>Without the move that is still under way: the last target mostly falls before it is charged.</summary>
    public int MovesSaved => Math.Max(0, moves - (Grid.IsMovePending ? 1 : 0));

    /// <summary>By the player: whoever breaks off a level after that loses a heart.</summary>
    public int MovesSpent { get; private set; }

    public bool IsTried { get; private set; }

    /// <summary>When the board lies still again. Who has left meanwhile has not made the move.</summary>
    public void SpendMove()
    {
        if (Outcome == LevelOutcome.Left) return;
        MovesSpent++;
        Try();
        MoveCount--;
    }

    void Try()
    {
        if (IsTried) return;
        IsTried = true;
        AttemptCounted();
    }

    /// <summary>The first levels cost no heart, however they end.</summary>
    public bool IsFree => CurrentLevelData.LevelNumber <= LastFreeLevel;

    /// <summary>Also when the game is killed.</summary>
    bool IsHeartOwed() => !IsFree && moves > 0 && MovesSpent > 0 && !recentlyStateChanged;

    /// <summary>The special that was made last: lessons point at it.</summary>
    public CellContent? LastCreatedItem { get => lastCreated.Value; set => lastCreated.Value = value; }

    /// <summary>The only cells that a lesson lets the player tap.</summary>
    public HashSet<Cell> TutorialAllowCells { get; } = [];
    public bool IsCellAllowToSelect(Cell cell) => !IsTutorialLockCells || TutorialAllowCells.Contains(cell);

    /// <summary>A lesson's dark sheet lies over all of it: no outline may show through.</summary>
    public bool IsDarkened(ChainInfo group) => IsBoardDarkened && !TutorialAllowCells.Overlaps(group.Cells);
    public bool IsBoardDarkened { get; set; }

    /// <summary>In reports of what is won and paid here.</summary>
    public string PlaceName => IsTournamentMode() ? AnalyticsSourceSink.ItemPartTournament : AnalyticsSourceSink.ItemPartCore;

    /// <summary>As the player knows it: a tournament has numbers of its own.</summary>
    public int CurrentLevelNumber() => Stakes.Contest.Ask().FirstOrDefault()?.LevelNumber ?? CurrentLevelData.LevelNumber;

    public bool IsTournamentMode() => CoreContainer.GameLevelController.IsEndLevelTournament();

    protected override void Created()
    {
        CoreContainer.LevelManager = this;
        Targets.WinGame += () => Decide(LevelOutcome.Won);
    }

    /// <summary>The player goes on after a loss.</summary>
    public void Continue() => Outcome = LevelOutcome.Playing;

    /// <summary>The player leaves it. False: it has been won or lost.</summary>
    public bool Leave()
    {
        if (recentlyStateChanged) return false;
        Outcome = LevelOutcome.Left;
        return true;
    }

    /// <summary>A heart goes, and those who count losses hear of it.</summary>
    public void GiveUp()
    {
        GardenStamp.Renew();
        GivenUp();
        if (!IsFree) OwedHeart.Take();
    }

    /// <summary>
    /// Waits until nothing can change the targets any more, then decides. Each change of the moves starts one; the first that
    /// finds a result settles it.
    /// </summary>
    IEnumerator<Wait> CheckState()
    {
        checks++;
        try
        {
            yield return Wait.Seconds(.5);
            yield return Wait.Until(IsBoardAtRest);
        }
        finally { checks--; }
        if (Targets.IsWinGame()) Decide(LevelOutcome.Won);
        else if (MoveCount <= 0) Decide(LevelOutcome.Lost);
    }

    /// <summary>A change of the moves has not been looked at yet.</summary>
    public bool IsCheckingState => checks > 0;

    /// <summary>Nothing can change the targets without the player.</summary>
    public bool IsBoardAtRest() => !WinLocker.Any && !ItemsMovingToTarget.Any && Grid.FallManager.IsAtRest;

    /// <summary>Only the first decision counts.</summary>
    internal void Decide(LevelOutcome outcome)
    {
        if (recentlyStateChanged) return;
        Outcome = outcome;
        Try();
        (outcome == LevelOutcome.Won ? Won : Lost)();
    }
}
