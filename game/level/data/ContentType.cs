namespace Wemble.Level;

/// <summary>What a cell contains at the start of the level. SAVE: don't change the numbers, because level files store them.</summary>
public enum ContentType
{
    Empty = 0, ColorTile = 1, Ballon = 2, Watermelon = 3, WatermelonGiant = 4, Bubble = 5, Carrot = 6, Crate = 7, Blossom = 8,
    Buxus = 9, PineCone = 10, CrateColored = 11, BalloonColored = 12, Ladybug = 13, EggBasket = 30, Chain = 35, Rocket = 40,
    Bomb = 45, PinWheel = 50, Chicks = 60, YarnBasket = 70, Sunflower = 80, CatStatue = 90, Gaz = 100, Frog = 110, Snail = 120,
    Pump = 130, SpiderWeb = 140, RingBox = 150, Icecream = 160, Shampoo = 170, SoftDrink = 180, Lantern = 190, CratePot = 200,
    Candy = 210,
}
