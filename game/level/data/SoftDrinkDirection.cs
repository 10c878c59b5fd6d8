namespace Wemble.Level;

/// <summary>
/// The direction in which the neck of a soft drink bottle points. SAVE: don't change the numbers, because level files store them.
/// </summary>
public enum SoftDrinkDirection
{
    BottomToTop = 0, LeftToRight = 1, RightToLeft = 2,
}
