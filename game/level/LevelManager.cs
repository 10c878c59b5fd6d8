using Wemble.Board;
using Wemble.Host;

namespace Wemble.Level;

/// <summary>
/// One running level: its moves, its locks, and whether it is won or lost. The level scene is made anew for every start,
/// so one manager serves one attempt.
/// </summary>
public sealed class LevelManager(LevelRuntimeModel level) : Component
{
    int moves;

    public LevelRuntimeModel CurrentLevelData { get; } = level;
    public LevelTargetManager Targets { get; } = new();

    /// <summary>Steps of the hand-over from the map. While any runs, the board takes no taps and places no boosters.</summary>
    public Busy LoadingState { get; } = new("loading");

    /// <summary>Effects that can still change the targets: the level isn't decided before they end.</summary>
    public Busy WinLocker { get; } = new("effects that may still count");

    /// <summary>Items on their way to the target panel: the level isn't decided before they arrive.</summary>
    public Busy ItemsMovingToTarget { get; } = new("flights to the targets");

    /// <summary>The level is won or lost, and no continue has followed.</summary>
    public bool recentlyStateChanged { get; private set; }

    public bool IsTutorialLockBooster { get; set; }
    public bool IsTutorialLockCells { get; set; }
    public bool IsTutorialLockSystems { get; set; }
    public bool tutorialShownInLevel { get; set; }

    /// <summary>The only cells that a lesson lets the player tap.</summary>
    public HashSet<Cell> TutorialAllowCells { get; } = [];
    public bool IsCellAllowToSelect(Cell cell) => !IsTutorialLockCells || TutorialAllowCells.Contains(cell);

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
            if (value >= 0) OnMoveCountUpdated(value);
        }
    }
}
