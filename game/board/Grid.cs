using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// The board of a running level. It owns the cells and the managers that work on them, and it spends the player's move when nothing
/// falls any more. Grid.Taps.cs turns taps into moves. Grid.Specials.cs holds what specials and boosters need.
/// </summary>
[Order(-10)]
public sealed partial class Grid(LevelManager level) : Component
{
    public LevelManager LevelManager { get; } = level;
    public LevelTargetManager Targets => LevelManager.Targets;
    public LevelBuilder LevelBuilder { get; private set; } = null!;
    public ObjectPool ObjectPool { get; private set; } = null!;
    public TileFactory TileFactory { get; private set; } = null!;
    public FallManager FallManager { get; private set; } = null!;
    public GridChainManager ChainManager { get; private set; } = null!;
    public GridShuffleManager ShuffleManager { get; private set; } = null!;
    public HintManager HintManager { get; private set; } = null!;
    public SpecialCreator Specials { get; private set; } = null!;

    /// <summary>Lets the grass grow.</summary>
    public BuxusController BuxusController { get; private set; } = null!;
    public SoftDrinkController Bottles { get; } = new();
    public Collectors Collectors { get; } = new();

    /// <summary>Everything on the board that the player sees and hears besides the items themselves.</summary>
    public BoardVisuals Visuals { get; private set; } = null!;

    /// <summary>
    /// The parent of all items and effects. In its coordinates one unit is one cell, and cell (x, y) is at (x, RowCount - y). The board
    /// is centred around the grid's own object.
    /// </summary>
    public SceneObject BoardRoot { get; private set; } = null!;

    /// <summary>While this is held, taps do nothing.</summary>
    public Busy TouchLocker { get; } = new("touch");

    public int ColCount { get; private set; }
    public int RowCount { get; private set; }

    /// <summary>All cells, column by column from top to bottom. The index of a cell is x * RowCount + y.</summary>
    public IReadOnlyList<Cell> Cells { get; private set; } = [];
    public GridState CurrentState { get; private set; }

    /// <summary>Whether the player has made a move that isn't subtracted from the moves yet, because the board is still moving.</summary>
    public bool IsMovePending { get; private set; }

    /// <summary>Raised after a move was subtracted from the player's moves. Grass grows then, and lessons continue.</summary>
    public event Action MoveSpent = () => { };

    /// <summary>Raised when something counts for a target or a bubble pops. The character beside the board cheers then.</summary>
    public event Action Cheered = () => { };

    protected override void Created()
    {
        LevelManager.Grid = this;
        BoardRoot = new SceneObject("items", Object);
        Visuals = new(this);
        ObjectPool = new(BoardRoot);
        TileFactory = new(BoardRoot, ObjectPool);
        LevelBuilder = new(this, Targets, Run.GameRandom);
        FallManager = new(this);
        ChainManager = new(this);
        ShuffleManager = new(this);
        HintManager = new(this);
        Specials = new(this);
        BuxusController = new(this);
        ChainManager.ChainsFound += ShuffleManager.OnChainsFound;
        ChainManager.ChainNotFound += ShuffleManager.OnChainNotFound;
    }

    /// <summary>Builds the board that the level describes. Nothing moves until <see cref="StartRunning"/> is called.</summary>
    public void ConfigGrid(LevelRuntimeModel model)
    {
        ColCount = model.Col;
        RowCount = model.Row;
        var middleOfBoard = (PositionAt(0, 0) + PositionAt(ColCount - 1, RowCount - 1)) / 2;
        BoardRoot.Position = new(-middleOfBoard.X, -middleOfBoard.Y, 0);  // centres the board
        LevelBuilder.InitConfig(model.GetInitSpawnInfo(LevelManager), model.GetRuntimeSpawnInfo(LevelManager));
        Cells = model.CellDatas.Select((info, i) => new Cell(this, info, x: i / RowCount, y: i % RowCount)).ToArray();
        new GridCellCreator(this).FillAndLinkCells(model);
        ChainManager.Init();
        FallManager.Init();
        Visuals.Build();
    }

    public void StartRunning()
    {
        ChainManager.IsRunning = true;
        FallManager.IsRunning = true;
        Begin(RemoveItemsOnExits());
    }

    /// <summary>Items leave when they land on an exit. Items that start on an exit never land, so they are removed here.</summary>
    IEnumerator<Wait> RemoveItemsOnExits()
    {
        yield return Wait.Until(() => !LevelManager.LoadingState.Any);  // the player should see how the items leave
        foreach (var cell in Cells) cell.CurrentItem?.LeaveIfOnExit();
    }

    /// <summary>Where the cell (x, y) lies below <see cref="BoardRoot"/>. Also works for places outside the board.</summary>
    public Vector3 PositionAt(int x, int y) => new(x, RowCount - y, 0);

    /// <returns>Null if the position is outside the board. The cell may be a hole, see <see cref="Cell.IsExist"/>.</returns>
    public Cell? GetCellAt(int x, int y)
    {
        bool isInside = x >= 0 && x < ColCount && y >= 0 && y < RowCount;
        return isInside ? Cells[x * RowCount + y] : null;
    }

    public bool IsCellExist(int x, int y) => GetCellAt(x, y) is { IsExist: true };
    public Cell? GetUpCell(Cell cell) => GetCellAt(cell.X, cell.Y - 1);
    public Cell? GetDownCell(Cell cell) => GetCellAt(cell.X, cell.Y + 1);
    public Cell? GetLeftCell(Cell cell) => GetCellAt(cell.X - 1, cell.Y);
    public Cell? GetRightCell(Cell cell) => GetCellAt(cell.X + 1, cell.Y);

    /// <summary>
    /// Makes an item for this board that is in no cell yet. It isn't counted as an item on the board either, so most callers should use
    /// the <see cref="LevelBuilder"/> instead.
    /// </summary>
    public CellContent CreateTile(RuntimeTileType type)
    {
        var item = TileFactory.CreateTile(type);
        item.Init(this);
        return item;
    }

    /// <summary>Puts the item that was under a broken cover into the cell.</summary>
    public void ExtractSubItem(Cell cell, CellContent subItem)
    {
        subItem.SetCurrentCell(cell);
        subItem.ExtractRecent();  // most obstacles ignore further hits of the same move
        subItem.LeaveIfOnExit();
    }

    /// <summary>Whether nothing moves on the board any more, everything has been counted, and no shuffle will follow.</summary>
    public bool IsSettled =>
        CurrentState == GridState.Idle
        && ChainManager.IsUpToDate
        && !ShuffleManager.IsAnyItemShuffling
        && !ShuffleManager.IsShuffleDue
        && !TouchLocker.Any
        && LevelManager.IsBoardAtRest();

    protected override void Frame()
    {
        FallManager.Frame();
        ChainManager.Frame();
    }

    protected override void LateFrame() => HintManager.LateFrame();

    /// <summary>
    /// Sets what the board is doing. Whoever changes the board sets Falling. The fall manager sets Idle when nothing falls any more, and
    /// then a pending move is spent.
    /// </summary>
    public void SetCurrentState(GridState state)
    {
        if (!Enum.IsDefined(state)) throw new ArgumentOutOfRangeException(nameof(state), state, "The board has no such state.");
        CurrentState = state;
        if (state == GridState.Idle && IsMovePending) SpendPendingMove();
    }

    void SpendPendingMove()
    {
        IsMovePending = false;
        if (LevelManager.MoveCount <= 0) return;
        LevelManager.SpendMove();
        MoveSpent();
        Collectors.FinishMove();
    }

    /// <summary>Counts one item for its target, if the target still needs it, and plays the sound for that.</summary>
    /// <param name="cheersCharacter">False if the character has been happy about this item already, when it started to fly.</param>
    public void CountTarget(ItemType type, MatchType colour, bool cheersCharacter = true)
    {
        if (!Targets.CanAcceptAsTarget(type, colour)) return;
        if (cheersCharacter) CheerCharacter();
        Targets.Decrease(type, colour);
        PlaySound("TARGET");
    }

    public void CheerCharacter() => Cheered();

    /// <param name="pitchStep">For sounds with several pitches: which one to play. 1 is the lowest.</param>
    public void PlaySound(string name, int pitchStep = 1) => Visuals.PlaySound(name, pitchStep);
}
