using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// The board of a running level: it owns the cells and its working parts, turns taps into moves (Grid.Taps.cs), and charges a
/// spent move once everything has settled.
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
    public SoftDrinkController Bottles { get; } = new();
    public Collectors Collectors { get; } = new();

    /// <summary>What is seen of the board beside its items.</summary>
    public BoardVisuals Visuals { get; private set; } = null!;

    /// <summary>Where all items live: cell (x, y) stands at (x, rows - y), the whole board around the origin.</summary>
    public SceneObject BoardRoot { get; private set; } = null!;

    /// <summary>Taps do nothing while it is held.</summary>
    public Busy TouchLocker { get; } = new("touch");

    public int ColCount { get; private set; }
    public int RowCount { get; private set; }

    /// <summary>Column by column, from the top: x * rows + y.</summary>
    public IReadOnlyList<Cell> Cells { get; private set; } = [];
    public GridState CurrentState { get; private set; }

    /// <summary>A move was played, and the board has not settled since.</summary>
    public bool IsMovePending { get; private set; }

    /// <summary>A spent move was charged: grass grows, lessons go on.</summary>
    public event Action MoveSpent = () => { };

    /// <summary>Something counted for a target: the gardener is glad.</summary>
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

    /// <summary>Builds the board that the level describes. Nothing moves before <see cref="StartRunning"/>.</summary>
    public void ConfigGrid(LevelRuntimeModel model)
    {
        (ColCount, RowCount) = (model.Col, model.Row);
        BoardRoot.Position = new(.5f - ColCount * .5f, -.5f - RowCount * .5f, 0);
        LevelBuilder.InitConfig(model.GetInitSpawnInfo(LevelManager), model.GetRuntimeSpawnInfo(LevelManager));
        Cells = model.CellDatas.Select((info, i) => new Cell(this, info, i / RowCount, i % RowCount)).ToArray();
        new GridCellCreator(this).GenerateCells(model);
        ChainManager.Init();
        FallManager.Init();
        Visuals.Build();
    }

    public void StartRunning()
    {
        ChainManager.IsRunning = FallManager.IsRunning = true;
        Begin(OpenExits());
    }

    /// <summary>What begins on an exit never lands there. It leaves when the player can see it.</summary>
    IEnumerator<Wait> OpenExits()
    {
        yield return Wait.Until(() => !LevelManager.LoadingState.Any);
        foreach (var cell in Cells) cell.CurrentItem?.LeaveIfOnExit();
    }

    public void StopRunning() => ChainManager.IsRunning = FallManager.IsRunning = false;

    /// <summary>Null outside the board.</summary>
    public Cell? GetCellAt(int x, int y) => x >= 0 && x < ColCount && y >= 0 && y < RowCount ? Cells[x * RowCount + y] : null;
    public bool IsCellExist(int x, int y) => GetCellAt(x, y) is { IsExist: true };
    public Cell? GetUpCell(Cell cell) => GetCellAt(cell.X, cell.Y - 1);
    public Cell? GetDownCell(Cell cell) => GetCellAt(cell.X, cell.Y + 1);
    public Cell? GetLeftCell(Cell cell) => GetCellAt(cell.X - 1, cell.Y);
    public Cell? GetRightCell(Cell cell) => GetCellAt(cell.X + 1, cell.Y);

    /// <summary>A new item, bound to this board but in no cell yet and not counted: most callers want the level builder's.</summary>
    public CellContent CreateTile(RuntimeTileType type)
    {
        var item = TileFactory.CreateTile(type);
        item.Init(this);
        return item;
    }

    /// <summary>A cover breaks and gives free what it held.</summary>
    public void ExtractSubItem(Cell cell, CellContent subItem)
    {
        subItem.SetCurrentCell(cell);
        subItem.ExtractRecent();
        subItem.LeaveIfOnExit();
    }

    /// <summary>Everything lies still, has arrived and was counted, and no shuffle is to come.</summary>
    public bool IsSettled =>
        CurrentState == GridState.Idle && ChainManager.IsUpToDate && !ShuffleManager.IsAnyItemShuffling && !ShuffleManager.IsDue
        && !TouchLocker.Any && LevelManager.IsBoardAtRest();

    protected override void Frame()
    {
        FallManager.Frame();
        ChainManager.Frame();
    }

    protected override void LateFrame() => HintManager.LateFrame();

    /// <summary>Falling says that the board has changed; the fall manager brings it back to Idle when all lies still.</summary>
    public void SetCurrentState(GridState state)
    {
        if (!Enum.IsDefined(state)) throw new ArgumentOutOfRangeException(nameof(state), state, "The board has no such state.");
        CurrentState = state;
        if (state == GridState.Idle) Settle();
    }

    void Settle()
    {
        if (IsMovePending)
        {
            IsMovePending = false;
            ChargeMove();
        }
        ChainManager.IsRunning = true;
    }

    void ChargeMove()
    {
        if (LevelManager.MoveCount <= 0) return;
        LevelManager.SpendMove();
        MoveSpent();
        Collectors.FinishTurn();
    }

    /// <summary>One less to collect, and the player hears it.</summary>
    /// <param name="cheersCharacter">False where the gardener was glad already, as the item took off.</param>
    public void CountTarget(ItemType type, MatchType colour, bool cheersCharacter = true)
    {
        if (!Targets.CanAcceptAsTarget(type, colour)) return;
        if (cheersCharacter) CheerCharacter();
        Targets.Decrease(type, colour);
        PlaySound("TARGET");
    }

    public void CheerCharacter() => Cheered();

    public void PlaySound(string name, int rise = 1) => Visuals.PlaySound(name, rise);
}
