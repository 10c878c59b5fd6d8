using Wemble.Board;

namespace Wemble.Level;

/// <summary>Makes every item that the board places: the first fill, refills, specials, and what obstacles bring forth.</summary>
public sealed class LevelBuilder
{
    readonly Grid grid;
    readonly Random chance;
    readonly ItemsInBoard board = new();
    readonly RefillPick refill;
    readonly RocketTurns rockets;
    readonly WatermelonColumns watermelons = new();
    readonly Dictionary<int, RuntimeCellInfo> groups = [];
    readonly Dictionary<IReadOnlyList<SpawnItemModel>, SpawnList> customLists = [];
    SpawnList plainColours = new([]), refillList = new([]);
    int? horizontalRocketChance;

    internal LevelBuilder(Grid grid, LevelTargetManager targets, Random chance)
    {
        this.grid = grid;
        this.chance = chance;
        refill = new(board, targets, chance);
        rockets = new(chance);
    }

    /// <summary>The next rocket lies across, whatever chance says: a lesson needs it.</summary>
    public bool CreateHorizontalRocket { get; set; }

    /// <summary>A rocket was made; lessons point at it.</summary>
    public event Action<CellContent> RocketCreated = _ => { };

    /// <summary>A coloured tile was made; an event may give it something to carry.</summary>
    public event Action<SolidColor> TileMade = _ => { };

    public void InitConfig(IReadOnlyList<SpawnItemModel> firstFill, IReadOnlyList<SpawnItemModel> refills)
    {
        plainColours = new([.. firstFill.Where(CoreTypeHelper.IsSpwnTypeSolidColor)]);
        refillList = new(refills);
    }

    /// <summary>The item that a description speaks of, at these coordinates but in no cell yet.</summary>
    public CellContent CreateNewItemByRuntimeInfo(RuntimeCellInfo info, int x, int y)
    {
        if (WantsColour(info))
        {
            info.TileColor = GenerateRandomSolidColorCellInfo().TileColor;
            info.IsColourDrawn = true;
        }
        var item = grid.CreateTile(info.TileType);
        item.SetUp(info);
        item.SetCurrentPos(x, y);
        if (item is SolidColor tile) TileMade(tile);
        IncreaseItemInBoard(item.ItemType, item.MatchType);  // as it leaves: a level may give a colour to what has none
        return item;
    }

    static bool WantsColour(RuntimeCellInfo info) =>
        info.IsContentRandomColor
        || (!info.HasBaseTile && info.TileColor == MatchType.None && info.TileType is RuntimeTileType.SolidColor or RuntimeTileType.Pinwheel);

    /// <summary>An item without a description: covers, and what spreads or is blown out.</summary>
    public CellContent CreateItemByType(RuntimeTileType type)
    {
        var item = grid.CreateTile(type);
        IncreaseItemInBoard(item.ItemType, item.MatchType);
        return item;
    }

    /// <summary>All cells of a group get the same kind and colour, drawn when the first of them asks.</summary>
    public CellContent CreateItemInGroup(RuntimeCellInfo cell, int x, int y)
    {
        if (!groups.TryGetValue(cell.GroupId, out var info))
            groups[cell.GroupId] = info = CoreTypeHelper.ConvertSpawnItemToCellInfo(refillList.Draw(chance));
        return CreateNewItemByRuntimeInfo(info, x, y);
    }

    public CellContent GenerateItemRuntime(int x, int y) => Generate(refillList, x, y);

    /// <summary>From a spawner's own list.</summary>
    public CellContent GenerateItemCustom(int x, int y, IReadOnlyList<SpawnItemModel> entries)
    {
        if (!customLists.TryGetValue(entries, out var list)) customLists[entries] = list = new(entries);
        return Generate(list, x, y);
    }

    /// <summary>A list that refuses all it has still refills: with a plain colour, whatever its cap.</summary>
    CellContent Generate(SpawnList list, int x, int y) =>
        CreateNewItemByRuntimeInfo(CoreTypeHelper.ConvertSpawnItemToCellInfo(refill.From(list) ?? plainColours.Draw(chance)), x, y);

    public RuntimeCellInfo GenerateRandomSolidColorCellInfo() => CoreTypeHelper.ConvertSpawnItemToCellInfo(plainColours.Draw(chance));

    public CellContent CreateRocket(Cell cell, bool hasEffect)
    {
        var info = new RuntimeCellInfo(RuntimeTileType.Rocket, MatchType.None) { LayerCount = IsNextRocketHorizontal() ? 0 : 1 };
        var rocket = CreateNewItemByRuntimeInfo(info, cell.X, cell.Y);
        rocket.SetCurrentCell(cell);
        if (hasEffect) grid.Visuals.ItemCreated(cell);
        RocketCreated(rocket);
        return rocket;
    }

    bool IsNextRocketHorizontal()
    {
        var level = grid.LevelManager.CurrentLevelData;
        bool drawn = rockets.NextIsHorizontal(horizontalRocketChance
            ?? (level.RocketType == RocketType.Ignore ? 50 : level.HorizontalRocketChance));
        if (!CreateHorizontalRocket || grid.LevelManager.recentlyStateChanged) return drawn;
        CreateHorizontalRocket = false;
        return true;
    }

    public void IncreaseItemInBoard(ItemType type, MatchType color) => board.Increase(type, color);
    public void DecreaseItemInBoard(ItemType type, MatchType color) => board.Decrease(type, color);
    public int ItemInBoard(ItemType type, MatchType color) => board[type, color];
    public int ItemInBoard(ItemType type) => board[type];

    public bool CanSpawnWaterMelon(Cell cell) => watermelons.CanSpawn(cell);
    public void DecreaseSpawnItemInCell(Cell cell) => watermelons.Spawned(cell);

    /// <summary>One left through this exit; only watermelons come again.</summary>
    public void IncreaseSpawnItemInCell(Cell cell, ItemType type)
    {
        if (type == ItemType.Watermelon) watermelons.Left(cell);
    }

    /// <summary>The dynamic difficulty's refill list; an empty one changes nothing.</summary>
    public void ReplaceRuntimeConfig(IReadOnlyList<SpawnItemModel> entries)
    {
        if (entries.Count > 0) refillList = new(entries);
    }

    /// <summary>In percent, for the rest of the level.</summary>
    public void ReplaceRocketHChance(int chance) => horizontalRocketChance = chance;
}
