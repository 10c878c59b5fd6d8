namespace Wemble.Level;

/// <summary>The direction in which a bottle of soft drink lies. SAVE: level files store the numbers.</summary>
public enum SoftDrinkDirection
{
    BottomToTop = 0, LeftToRight = 1, RightToLeft = 2,
}
