namespace Wemble.Level;

/// <summary>The panels and tools that a lesson can highlight. SAVE: don't change the numbers, because level files store them.</summary>
public enum CoreHighlightItems
{
    TargetPanel = 1, MovePanel = 2, Trowel = 3, Rake = 4, WaterPipe = 5,
}
