namespace Wemble.Level;

/// <summary>
/// The colours in level files. The value All means a random colour. SAVE: don't change the numbers, because level files store them.
/// </summary>
public enum ContentColor
{
    None = 0, All = 1, Red = 2, Green = 3, Blue = 4, Yellow = 5, Purple = 6, Orange = 7,
}
