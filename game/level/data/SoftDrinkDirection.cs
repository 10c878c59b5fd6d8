namespace Wemble.Level;

/// <summary>How a bottle lies. SAVE: level files store the numbers.</summary>
public enum SoftDrinkDirection
{
    BottomToTop = 0, LeftToRight = 1, RightToLeft = 2,
}
