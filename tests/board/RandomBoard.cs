using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Board;

/// <summary>Makes boards with random items of all kinds, for tests that only check that the board keeps working.</summary>
static class RandomBoard
{
    static readonly RuntimeTileType[] large =
        [RuntimeTileType.WatermelonGiant, RuntimeTileType.CatStatue, RuntimeTileType.YarnBasket, RuntimeTileType.EggBasket];

    static readonly RuntimeTileType[] small =
    [
        RuntimeTileType.Balloon, RuntimeTileType.Watermelon, RuntimeTileType.Crate, RuntimeTileType.CratePot, RuntimeTileType.Blossom,
        RuntimeTileType.Buxus, RuntimeTileType.PineCone, RuntimeTileType.Bomb, RuntimeTileType.Rocket, RuntimeTileType.Pinwheel,
        RuntimeTileType.CrateColored, RuntimeTileType.BallonColored, RuntimeTileType.Ladybug, RuntimeTileType.Chicks,
        RuntimeTileType.Sunflower, RuntimeTileType.Gaz, RuntimeTileType.Frog, RuntimeTileType.Snail, RuntimeTileType.Pump,
        RuntimeTileType.SpiderWeb, RuntimeTileType.RingBox, RuntimeTileType.IceCream, RuntimeTileType.Shampoo, RuntimeTileType.Lantern,
        RuntimeTileType.Candy,
    ];

    public static TestBoard Make(int seed)
    {
        var chance = new Random(seed);
        int columns = chance.Next(5, 14), rows = chance.Next(5, 10);
        string[] text = [.. Enumerable.Range(0, rows)
            .Select(_ => string.Concat(Enumerable.Range(0, columns).Select(_ => chance.Next(12) == 0 ? ' ' : "yrbg"[chance.Next(4)])))];
        return new(text, level => AddItemsAndTargets(level, chance), seed);
    }

    static void AddItemsAndTargets(LevelRuntimeModel level, Random chance)
    {
        level.NumOfMoves = 100_000;
        for (int x = 0; x < level.Col; x++)
            for (int y = 0; y < level.Row; y++)
                if (chance.Next(3) == 0) PutSomething(level, x, y, chance);
        foreach (var cell in level.CellDatas.Where(cell => cell.IsCellExist && chance.Next(12) == 0))
            (cell.HasCover, cell.CoverType) = (true, chance.Next(2) == 0 ? CoverType.Bubble : CoverType.Chain);
        TestBoard.Refill(level);
        LinkColumns(level, chance);
        foreach (var type in new[] { ItemType.SolidColorRed, ItemType.Watermelon, ItemType.Crate, ItemType.Balloon, ItemType.Buxus,
            ItemType.Egg, ItemType.YarnItem })
            level.LevelTargets.Add(new(type, MatchType.None, chance.Next(1, 40)));
    }

    /// <summary>Ends some columns in an exit, and others in a portal to a column further right. So no item can fall in a circle.</summary>
    static void LinkColumns(LevelRuntimeModel level, Random chance)
    {
        for (int x = 0; x < level.Col; x++)
        {
            var foot = level.CellAt(x, level.Row - 1)!;
            int to = x + 1 + chance.Next(3);
            if (!foot.IsCellExist || chance.Next(3) > 0) continue;
            if (level.CellAt(to, 0) is { IsCellExist: true }) (foot.IsPortalExitPoint, foot.PortalEnterX) = (true, to);
            else foot.IsExitPoint = true;
        }
    }

    static void PutSomething(LevelRuntimeModel level, int x, int y, Random chance)
    {
        if (!IsPlain(level, x, y)) return;
        switch (chance.Next(12))
        {
            case 0 when IsPlain(level, x + 1, y) && IsPlain(level, x, y - 1) && IsPlain(level, x + 1, y - 1):
                Put(level, x, y, large[chance.Next(large.Length)], chance);
                foreach (var (right, up) in new[] { (1, 0), (1, 1), (0, 1) }) Clear(level, x + right, y - up);
                break;
            case 1 when IsPlain(level, x, y - 1):
                Put(level, x, y, RuntimeTileType.SoftDrink, chance);
                Clear(level, x, y - 1);
                break;
            default:
                Put(level, x, y, small[chance.Next(small.Length)], chance);
                break;
        }
    }

    static bool IsPlain(LevelRuntimeModel level, int x, int y) =>
        level.CellAt(x, y) is { IsCellExist: true, TileType: RuntimeTileType.SolidColor };

    static void Clear(LevelRuntimeModel level, int x, int y) =>
        level.CellDatas[x * level.Row + y] = new(RuntimeTileType.Empty, MatchType.None) { IsCellExist = true };

    static void Put(LevelRuntimeModel level, int x, int y, RuntimeTileType type, Random chance)
    {
        var colour = (MatchType)chance.Next(4);
        var info = new RuntimeCellInfo(type, colour)
        {
            IsCellExist = true, HasBaseTile = true, LayerCount = chance.Next(0, 4),
            DrinkItemType = SolidColor.GetItemTypeFromColor(colour), DrinkTotalItemCollect = chance.Next(1, 20),
            DrinkOrder = chance.Next(3),
        };
        info.ContentColors.AddRange(Enumerable.Range(0, 6).Select(_ => (MatchType)chance.Next(4)));
        level.CellDatas[x * level.Row + y] = info;
    }
}
