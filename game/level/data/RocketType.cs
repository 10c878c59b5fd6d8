namespace Wemble.Level;

/// <summary>A rocket's orientation; Ignore leaves it to chance. SAVE: level files store the numbers.</summary>
public enum RocketType
{
    Ignore = 0, Horizontal = 1, Vertical = 2,
}
