namespace Wemble.Level;

/// <summary>The direction in which a bottle of soft drink lies. SAVE: don't change the numbers, because level files store them.</summary>
public enum SoftDrinkDirection
{
    BottomToTop = 0, LeftToRight = 1, RightToLeft = 2,
}
