namespace Wemble.Level;

/// <summary>What covers a cell's content. SAVE: level files store the numbers.</summary>
public enum CoverType
{
    None = 0, Bubble = 1, Chain = 20,
}
