namespace Wemble.Level;

/// <summary>A colour as level files number it; All draws one. SAVE: level files store the numbers.</summary>
public enum ContentColor
{
    None = 0, All = 1, Red = 2, Green = 3, Blue = 4, Yellow = 5, Purple = 6, Orange = 7,
}
