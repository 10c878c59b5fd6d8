namespace Wemble.Board;

/// <summary>What an item counts as for targets, events and rewards. SAVE: don't change the numbers.</summary>
public enum ItemType
{
    None = 0, Sperator = 1, ColoredBalloon = 2, RocketAndBomb = 3, DiscoBallAndBomb = 4, DiscoBallAndRocket = 5,
    DoubleDiscoBall = 6, DoubleBomb = 7, DoubleRocket = 8, Bomb = 9, Rocket = 10, DiscoBall = 11, SolidColorYellow = 12,
    SolidColorRed = 13, SolidColorBlue = 14, SolidColorGreen = 15, SolidColorPurple = 16, SolidColorOrange = 17, Watermelon = 18,
    Balloon = 19, PineCone = 20, Blossom = 21, Crate = 22, ColoredCrate = 23, Bubble = 24, WatermelonGiant = 25, EasterEgg = 26,
    LadybugCreator = 27, Ladybug = 28, Buxus = 29, EggBasket = 30, Egg = 31, Chain = 32, Chicks = 33, YarnItem = 34,
    Sunflower = 35, CatStatue = 36, Gaz = 37, Frog = 38, Snail = 39, SpiderWeb = 40, RingBox = 41, IceCream = 42,
    WaterBucket = 43, SoftDrink = 44, Lantern = 45, DiscoAndRocketAndBomb = 46, PotCrate = 47, Candy = 48,
}
