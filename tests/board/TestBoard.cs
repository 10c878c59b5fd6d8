using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Board;

/// <summary>
/// A running board for tests, written as rows of text. The letters y r b g p o are coloured tiles, a space is a hole, and _ is an empty
/// cell. Other items are added with <see cref="Put"/>. The board has no spawners, unless the test passes <see cref="Refill"/>.
/// </summary>
sealed class TestBoard : InsideRun
{
    const string Tiles = "yrbgpo";

    public TestBoard(params string[] rows) : this(rows, null) { }

    /// <param name="change">Changes the level before the board is built.</param>
    public TestBoard(string[] rows, Action<LevelRuntimeModel>? change, int seed = 1) : base(new() { Seed = seed, Strict = true })
    {
        Game.Prepare(Run);
        var model = ModelOf(rows);
        change?.Invoke(model);
        Level = new SceneObject("level", Run.Root).Add(new LevelManager(model));
        Level.Targets.SetTargets(model.LevelTargets);
        Level.MoveCount = model.NumOfMoves;
        Grid = new SceneObject("board", Run.Root).Add(new Grid(Level));
        Grid.ConfigGrid(model);
        Grid.SetCurrentState(GridState.Init);
        Grid.StartRunning();
        Run.Step();
    }

    public static TestBoard Empty(int columns = 9, int rows = 9) => new([.. Enumerable.Repeat(new string('_', columns), rows)]);

    public LevelManager Level { get; }
    public Grid Grid { get; }

    static LevelRuntimeModel ModelOf(string[] rows)
    {
        var model = new LevelRuntimeModel { Row = rows.Length, Col = rows[0].Length, NumOfMoves = 20, LevelNumber = 10 };
        for (int x = 0; x < model.Col; x++)
            for (int y = 0; y < model.Row; y++)
                model.CellDatas.Add(CellOf(rows[y][x]));
        model.LevelTargets.Add(new(ItemType.Sperator, MatchType.None, 1));  // a target that is never reached, so that the level doesn't end
        model.SpawnItemTileInfos = [.. Enumerable.Range(0, 4)
            .Select(colour => new SpawnItemModel { Type = (SpawnType)colour, percent = 25 })];
        return model;
    }

    static RuntimeCellInfo CellOf(char sign) => sign switch
    {
        ' ' => new() { IsCellExist = false },
        '_' => new(RuntimeTileType.Empty, MatchType.None) { IsCellExist = true },
        _ => new(RuntimeTileType.SolidColor, (MatchType)Tiles.IndexOf(sign)) { IsCellExist = true },
    };

    /// <summary>Makes the top cell of each column a spawner. Pass this to the constructor.</summary>
    public static void Refill(LevelRuntimeModel model)
    {
        for (int x = 0; x < model.Col; x++)
            if (model.CellDatas.GetRange(x * model.Row, model.Row).Find(info => info.IsCellExist) is { } top) top.IsSpawnPoint = true;
    }

    public Cell this[int x, int y] => Grid.GetCellAt(x, y)!;

    public CellContent Put(int x, int y, RuntimeTileType type, MatchType colour = MatchType.None, int layers = 0,
        Action<RuntimeCellInfo>? more = null)
    {
        this[x, y].CurrentItem?.RemoveForceWithoutTargetCheck();
        var info = new RuntimeCellInfo(type, colour) { LayerCount = layers, HasBaseTile = true };
        more?.Invoke(info);
        var item = Grid.LevelBuilder.CreateNewItemByRuntimeInfo(info, x, y);
        item.SetCurrentCell(this[x, y]);
        return item;
    }

    public void Tap(int x, int y)
    {
        Run.Step();
        this[x, y].OnCellClicked();
    }

    public void Settle()
    {
        Run.Step();
        if (!Run.PlayUntil(() => IsAtRest, atMost: 60)) throw new TimeoutException($"The board does not come to rest. {Busy}\n{this}");
    }

    /// <summary>Unlike <see cref="Grid.IsSettled"/>, this doesn't wait for a shuffle that is about to begin.</summary>
    bool IsAtRest =>
        Grid is { CurrentState: GridState.Idle, TouchLocker.Any: false, ShuffleManager.IsAnyItemShuffling: false } && Level.IsBoardAtRest();

    string Busy =>
        string.Join("; ", Grid.TouchLocker, Grid.FallManager.FallBlocker, Grid.FallManager.MechanicAnimation, Level.WinLocker,
            Level.ItemsMovingToTarget);

    /// <summary>The board in the format of the constructor. Items other than tiles are shown as question marks.</summary>
    public override string ToString() => string.Join('\n',
        Enumerable.Range(0, Grid.RowCount).Select(y => string.Concat(Enumerable.Range(0, Grid.ColCount).Select(x => SignOf(this[x, y])))));

    static char SignOf(Cell cell) =>
        !cell.IsExist ? ' '
        : !cell.HasContent ? '_'
        : cell.CurrentItem is SolidColor tile ? Tiles[(int)tile.MatchType]
        : '?';
}
