namespace Wemble.Board;

/// <summary>The kinds of items that the <see cref="TileFactory"/> can make. Empty stands for a cell that starts without an item.</summary>
public enum RuntimeTileType
{
    SolidColor = 0, Balloon = 1, Watermelon = 2, WatermelonGiant = 3, Crate = 4, CratePot = 5, Blossom = 6, Buxus = 7,
    PineCone = 8, Bomb = 9, Rocket = 10, Pinwheel = 11, Bubble = 12, Empty = 13, CrateColored = 14, BallonColored = 15,
    Ladybug = 16, DoubleRocket = 17, DoubleBomb = 18, DoubleDisco = 19, RocketBomb = 20, RocketDisco = 21, BombDisco = 22,
    EggBasket = 23, Chain = 24, Chicks = 25, YarnBasket = 26, Sunflower = 27, CatStatue = 28, Gaz = 29, Frog = 30, Snail = 31,
    Pump = 32, SpiderWeb = 33, RingBox = 34, IceCream = 35, Shampoo = 36, SoftDrink = 37, Lantern = 38, Candy = 39,
}
