namespace Wemble.Level;

/// <summary>Where the text of a lesson stands on the screen. SAVE: level files store the numbers.</summary>
public enum DialogAnchorType
{
    BottomCenter = 0, Center = 10, TopCenter = 20,
}
