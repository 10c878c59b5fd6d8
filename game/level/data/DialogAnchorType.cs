namespace Wemble.Level;

/// <summary>Where the text of a lesson stands on the screen. SAVE: don't change the numbers, because level files store them.</summary>
public enum DialogAnchorType
{
    BottomCenter = 0, Center = 10, TopCenter = 20,
}
