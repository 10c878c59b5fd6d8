using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// One attempt at a level: counts its moves and decides whether it is won or lost. The level scene is built anew for each attempt, and a
/// new manager with it.
/// </summary>
public sealed class LevelManager(LevelRuntimeModel level) : Component
{
    const int LastBeginnerLevel = 3;

    Slot<CellContent> lastCreated;
    int movesLeft;

    /// <summary>How many <see cref="CheckState"/> routines are running.</summary>
    int runningChecks;

    public LevelRuntimeModel CurrentLevelData { get; } = level;
    public LevelTargetManager Targets { get; } = new();
    public AttemptSockets AttemptSockets { get; } = new();
    public CoreDataCollector CoreDataCollector => field ??= new(this);

    /// <summary>Set by the board itself when it is created.</summary>
    public Grid Grid { get; internal set; } = null!;

    /// <summary>The tournament that this level is played for. Null in the main game.</summary>
    public IContest? Contest => AttemptSockets.Contest.GetAll().FirstOrDefault();

    /// <summary>The level's number as the player sees it. A tournament numbers its levels itself.</summary>
    public int CurrentLevelNumber() => Contest?.LevelNumber ?? CurrentLevelData.LevelNumber;

    public bool IsTournamentMode() => CoreContainer.GameLevelController.IsEndLevelTournament();

    /// <summary>Whether this is one of the first levels. Failing there costs no heart.</summary>
    public bool IsBeginnerLevel => CurrentLevelData.LevelNumber <= LastBeginnerLevel;

    /// <summary>How reports name the place where the player gets or pays something in this level.</summary>
    public string PlaceName => IsTournamentMode() ? AnalyticsSourceSink.ItemPartTournament : AnalyticsSourceSink.ItemPartCore;

    public LevelOutcome Outcome { get; private set; }

    /// <summary>Whether the level is over: won, lost or left. A continue after a loss makes this false again.</summary>
    public bool recentlyStateChanged => Outcome != LevelOutcome.Playing;

    /// <summary>Raised when the last target is reached.</summary>
    public event Action Won = () => { };

    /// <summary>Raised when no moves are left. After a continue the level can be lost again.</summary>
    public event Action Lost = () => { };

    /// <summary>Raised when the attempt has finally failed: the player gave up after a loss, or left the level after a move.</summary>
    public event Action GivenUp = () => { };

    /// <summary>Held by each step of opening the level. Meanwhile the board takes no taps and places no boosters.</summary>
    public Busy LoadingState { get; } = new("loading");

    /// <summary>Held by effects that can still collect targets. The level isn't lost before they end.</summary>
    public Busy WinLocker { get; } = new("effects that may still count");

    /// <summary>Held by collected items that are flying to the target panel. The level isn't lost before they arrive.</summary>
    public Busy ItemsMovingToTarget { get; } = new("flights to the targets");

    /// <summary>How often the player has used each tool since the last report.</summary>
    public int TrowelUse { get; set; }
    public int RakeUse { get; set; }
    public int WaterPipeUse { get; set; }

    /// <summary>Raised with the number of moves left, each time it is set to 0 or more.</summary>
    public event Action<int> OnMoveCountUpdated = _ => { };

    /// <summary>The number of moves left.</summary>
    public int MoveCount
    {
        get => movesLeft;
        set
        {
            movesLeft = value;
            if (value < 0) return;
            OnMoveCountUpdated(value);
            // Saves that a heart is at stake, so that the player also loses it if the game is killed in the middle of the level.
            if (WouldLeavingCostHeart()) GameLoopPref.CanDecreaseMove = true;
            if (Outcome == LevelOutcome.Playing) Begin(CheckState());
        }
    }

    /// <summary>
    /// The moves that are left after a win. A move is subtracted only when the board has come to rest, and the last target is usually
    /// reached before that, so the winning move is subtracted here.
    /// </summary>
    public int UnusedMoves => Math.Max(0, movesLeft - (Grid.IsMovePending ? 1 : 0));

    /// <summary>How many moves the player has made. Leaving the level costs a heart from the first one on.</summary>
    public int MovesSpent { get; private set; }

    /// <summary>
    /// Called when the board has come to rest after a move. If the player has left the level by then, the move doesn't count.
    /// </summary>
    public void SpendMove()
    {
        if (Outcome == LevelOutcome.Left) return;
        MovesSpent++;
        MoveCount--;
    }

    bool WouldLeavingCostHeart() => !IsBeginnerLevel && movesLeft > 0 && MovesSpent > 0 && Outcome == LevelOutcome.Playing;

    protected override void Created()
    {
        CoreContainer.LevelManager = this;
        Targets.WinGame += () => Decide(LevelOutcome.Won);
    }

    /// <summary>Called when the player pays for more moves after a loss.</summary>
    public void Continue() => Outcome = LevelOutcome.Playing;

    /// <summary>Called when the player leaves a running level.</summary>
    /// <returns>False if the level is already over.</returns>
    public bool Leave()
    {
        if (Outcome != LevelOutcome.Playing) return false;
        Outcome = LevelOutcome.Left;
        return true;
    }

    /// <summary>Counts the attempt as failed: tells the features and takes a heart.</summary>
    public void GiveUp()
    {
        GardenStamp.Renew();  // a failed attempt is a change that the cloud has to save
        GivenUp();
        if (!IsBeginnerLevel) HeartPenalty.TakeHeart();
    }

    /// <summary>Whether the level may still be decided without another move.</summary>
    public bool IsCheckingState => runningChecks > 0;

    /// <summary>
    /// Waits until nothing can collect targets any more, then decides whether the level is won or lost. Runs after each change of the
    /// number of moves. If several run at the same time, the first result counts.
    /// </summary>
    IEnumerator<Wait> CheckState()
    {
        runningChecks++;  // for IsCheckingState
        try
        {
            yield return Wait.Seconds(.5);
            yield return Wait.Until(IsBoardAtRest);
        }
        finally { runningChecks--; }
        if (Targets.IsWinGame()) Decide(LevelOutcome.Won);
        else if (MoveCount <= 0) Decide(LevelOutcome.Lost);
    }

    /// <summary>Whether no more targets can be collected until the player acts.</summary>
    public bool IsBoardAtRest() => !WinLocker.Any && !ItemsMovingToTarget.Any && Grid.FallManager.IsAtRest;

    /// <summary>Ends the level as won or lost. Does nothing if it is already over.</summary>
    internal void Decide(LevelOutcome outcome)
    {
        if (Outcome != LevelOutcome.Playing) return;
        Outcome = outcome;
        if (outcome == LevelOutcome.Won) Won();
        else Lost();
    }

    /// <summary>Whether a lesson keeps the player from using the tools and the settings.</summary>
    public bool IsTutorialLockBooster { get; set; }

    /// <summary>Whether a lesson keeps the player from tapping cells other than <see cref="TutorialAllowCells"/>.</summary>
    public bool IsTutorialLockCells { get; set; }

    /// <summary>Whether a lesson stops the hints that the board gives after a while without a move.</summary>
    public bool IsTutorialLockSystems { get; set; }

    /// <summary>True from the start of the level's lesson until its last step has ended, also between two steps.</summary>
    public bool tutorialShownInLevel { get; set; }

    /// <summary>The special item that was created last. Lessons point at it.</summary>
    public CellContent? LastCreatedItem { get => lastCreated.Value; set => lastCreated.Value = value; }

    /// <summary>While a lesson locks the cells, the player can tap only these.</summary>
    public HashSet<Cell> TutorialAllowCells { get; } = [];
    public bool IsCellAllowToSelect(Cell cell) => !IsTutorialLockCells || TutorialAllowCells.Contains(cell);

    /// <summary>Whether a lesson darkens the board, except for the cells that it explains.</summary>
    public bool IsBoardDarkened { get; set; }

    /// <summary>Whether a lesson darkens all cells of this group. The group's outline is hidden then.</summary>
    public bool IsDarkened(ChainInfo group) => IsBoardDarkened && !TutorialAllowCells.Overlaps(group.Cells);
}
