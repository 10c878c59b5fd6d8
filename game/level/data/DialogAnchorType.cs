namespace Wemble.Level;

/// <summary>Where a lesson's words stand. SAVE: level files store the numbers.</summary>
public enum DialogAnchorType
{
    BottomCenter = 0, Center = 10, TopCenter = 20,
}
