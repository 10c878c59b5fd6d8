namespace Wemble.Level;

/// <summary>Interface parts that a lesson can light. SAVE: level files store the numbers.</summary>
public enum CoreHighlightItems
{
    TargetPanel = 1, MovePanel = 2, Trowel = 3, Rake = 4, WaterPipe = 5,
}
