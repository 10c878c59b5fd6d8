namespace Wemble.Level;

/// <summary>The items that can fall into the board. SAVE: don't change the numbers, because level files store them.</summary>
public enum SpawnType
{
    Yellow = 0, Red = 1, Blue = 2, Green = 3, Purple = 4, Orange = 5, Ballon = 6, Watermelon = 7, PineCone = 8, Gaz = 9,
    Sunflower = 10, Shampoo = 11, Snail = 12, ColorBallonYellow = 13, ColorBallonRed = 14, ColorBallonBlue = 15,
    ColorBallonGreen = 16, ColorBallonPurple = 17, ColorBallonOrange = 18, Blossom = 19, Chicks = 20, IceCream = 21,
    CandyYellow = 22, CandyRed = 23, CandyBlue = 24, CandyGreen = 25, CandyPurple = 26, CandyOrange = 27,
}
