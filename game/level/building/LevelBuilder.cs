using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Creates all items of the board: the first fill, the items that fall in later, specials, and what obstacles produce. Random items are
/// drawn from the level's spawn lists.
/// </summary>
public sealed class LevelBuilder
{
    readonly Grid grid;
    readonly Random random;
    readonly ItemsInBoard itemCounts = new();
    readonly RefillPicker refillPicker;
    readonly RocketDirections rocketDirections;
    readonly WatermelonColumns watermelonColumns = new();

    /// <summary>The item that all cells of a group get. The key is the group's id.</summary>
    readonly Dictionary<int, RuntimeCellInfo> groupItems = [];

    /// <summary>The spawn lists of single spawners, by the entries that they were made from.</summary>
    readonly Dictionary<IReadOnlyList<SpawnItemModel>, SpawnList> customLists = [];

    /// <summary>The plain tiles from the spawn list for the start of the level. All random colours are drawn from them.</summary>
    SpawnList plainTiles = new([]);
    SpawnList refillList = new([]);

    /// <summary>The chance of a horizontal rocket, in percent, as set by the dynamic difficulty. Null if the level's own applies.</summary>
    int? horizontalChanceByDifficulty;

    internal LevelBuilder(Grid grid, LevelTargetManager targets, Random random)
    {
        this.grid = grid;
        this.random = random;
        refillPicker = new(itemCounts, targets, random);
        rocketDirections = new(random);
    }

    /// <summary>
    /// Whether the next rocket that comes from a tapped group must be horizontal. Lessons set this, because they describe what the rocket
    /// will do.
    /// </summary>
    public bool CreateHorizontalRocket { get; set; }

    /// <summary>
    /// The same, but set only when the player taps a group. Until then, rockets may still come from boosters, and the lesson isn't about
    /// these.
    /// </summary>
    bool isNextRocketHorizontal;

    /// <summary>Raised when a rocket was created on the board.</summary>
    public event Action<CellContent> RocketCreated = _ => { };

    /// <summary>Raised when a plain coloured tile was created. A running event may attach its currency to the tile.</summary>
    public event Action<SolidColor> TileCreated = _ => { };

    /// <param name="firstFill">The spawn list for the start of the level.</param>
    /// <param name="refills">The spawn list for items that fall in during play.</param>
    public void InitConfig(IReadOnlyList<SpawnItemModel> firstFill, IReadOnlyList<SpawnItemModel> refills)
    {
        plainTiles = new([.. firstFill.Where(CoreTypeHelper.IsSpwnTypeSolidColor)]);
        refillList = new(refills);
    }

    /// <summary>
    /// Creates the item that is described. It stands at these coordinates, but the caller still has to put it into a cell.
    /// </summary>
    public CellContent CreateNewItemByRuntimeInfo(RuntimeCellInfo info, int x, int y)
    {
        if (NeedsRandomColour(info))
        {
            info.TileColor = GenerateRandomSolidColorCellInfo().TileColor;
            info.GotRandomColour = true;
        }
        var item = grid.CreateTile(info.TileType);
        item.SetUp(info);
        item.SetCurrentPos(x, y);
        if (item is SolidColor tile) TileCreated(tile);
        IncreaseItemInBoard(item.ItemType, item.MatchType);
        return item;
    }

    static bool NeedsRandomColour(RuntimeCellInfo info)
    {
        if (info.IsContentRandomColor) return true;
        if (info.HasBaseTile || info.TileColor != MatchType.None) return false;
        return info.TileType is RuntimeTileType.SolidColor or RuntimeTileType.Pinwheel;
    }

    /// <summary>Creates an item that needs no description, such as a chain, or the balloon that a pump blows out.</summary>
    public CellContent CreateItemByType(RuntimeTileType type)
    {
        var item = grid.CreateTile(type);
        IncreaseItemInBoard(item.ItemType, item.MatchType);
        return item;
    }

    /// <summary>Creates the item for a cell that belongs to a group. All cells of a group get the same random item.</summary>
    public CellContent CreateItemInGroup(RuntimeCellInfo cell, int x, int y)
    {
        if (!groupItems.TryGetValue(cell.GroupId, out var info))
        {
            info = CoreTypeHelper.ConvertSpawnItemToCellInfo(refillList.Draw(random));
            groupItems[cell.GroupId] = info;
        }
        return CreateNewItemByRuntimeInfo(info, x, y);
    }

    /// <summary>Creates a random item that falls into the board.</summary>
    public CellContent GenerateItemRuntime(int x, int y) => CreateRefill(refillList, x, y);

    /// <summary>Creates a random item for a spawner that has its own spawn list.</summary>
    public CellContent GenerateItemCustom(int x, int y, IReadOnlyList<SpawnItemModel> entries)
    {
        if (!customLists.TryGetValue(entries, out var list))
        {
            list = new(entries);
            customLists[entries] = list;
        }
        return CreateRefill(list, x, y);
    }

    CellContent CreateRefill(SpawnList list, int x, int y)
    {
        // If no entry of the list is allowed now, a plain tile falls in, so that the board doesn't stay empty.
        var entry = refillPicker.Pick(list) ?? plainTiles.Draw(random);
        return CreateNewItemByRuntimeInfo(CoreTypeHelper.ConvertSpawnItemToCellInfo(entry), x, y);
    }

    public RuntimeCellInfo GenerateRandomSolidColorCellInfo() => CoreTypeHelper.ConvertSpawnItemToCellInfo(plainTiles.Draw(random));

    public CellContent CreateRocket(Cell cell, bool hasEffect)
    {
        bool isHorizontal = ChooseRocketDirection();
        // Rockets have no layers. Their layer count stands for the direction.
        var info = new RuntimeCellInfo(RuntimeTileType.Rocket, MatchType.None) { LayerCount = isHorizontal ? 0 : 1 };
        var rocket = CreateNewItemByRuntimeInfo(info, cell.X, cell.Y);
        rocket.SetCurrentCell(cell);
        if (hasEffect) grid.Visuals.PlayCreationEffects(cell);
        RocketCreated(rocket);
        return rocket;
    }

    /// <summary>Called when the player has tapped a group, before it leaves a special.</summary>
    public void UpdateGeneratorItems() => isNextRocketHorizontal = CreateHorizontalRocket;

    /// <returns>True if the next rocket is horizontal.</returns>
    bool ChooseRocketDirection()
    {
        bool isHorizontal = rocketDirections.DrawIsHorizontal(horizontalChanceByDifficulty ?? HorizontalChanceOfLevel);
        bool mustBeHorizontal = isNextRocketHorizontal && grid.LevelManager.Outcome == LevelOutcome.Playing;
        if (mustBeHorizontal)  // the lesson is about one rocket, and the next ones are drawn again
        {
            CreateHorizontalRocket = false;
            isNextRocketHorizontal = false;
        }
        return isHorizontal || mustBeHorizontal;
    }

    /// <summary>How many of the level's rockets are horizontal, in percent.</summary>
    int HorizontalChanceOfLevel
    {
        get
        {
            var level = grid.LevelManager.CurrentLevelData;
            bool isSetByLevel = level.RocketType != RocketType.Ignore;
            return isSetByLevel ? level.HorizontalRocketChance : 50;
        }
    }

    public void IncreaseItemInBoard(ItemType type, MatchType color) => itemCounts.Increase(type, color);
    public void DecreaseItemInBoard(ItemType type, MatchType color) => itemCounts.Decrease(type, color);
    public int ItemInBoard(ItemType type, MatchType color) => itemCounts[type, color];
    public int ItemInBoard(ItemType type) => itemCounts[type];

    public bool CanSpawnWaterMelon(Cell cell) => watermelonColumns.CanSpawn(cell);

    /// <summary>Called when a watermelon falls in from this spawner.</summary>
    public void DecreaseSpawnItemInCell(Cell cell) => watermelonColumns.OnSpawned(cell);

    /// <summary>Called when an item leaves the board through this exit. Only watermelons come back afterwards.</summary>
    public void IncreaseSpawnItemInCell(Cell cell, ItemType type)
    {
        if (type == ItemType.Watermelon) watermelonColumns.OnLeft(cell);
    }

    /// <summary>Uses another spawn list for refills, chosen by the dynamic difficulty. An empty list changes nothing.</summary>
    public void ReplaceRuntimeConfig(IReadOnlyList<SpawnItemModel> entries)
    {
        if (entries.Count > 0) refillList = new(entries);
    }

    /// <summary>Changes how many of the new rockets are horizontal, in percent, for the rest of the level.</summary>
    public void ReplaceRocketHChance(int chance) => horizontalChanceByDifficulty = chance;
}
