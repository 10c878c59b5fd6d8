namespace Wemble.Level;

/// <summary>The bubble or chain that covers a cell's content. SAVE: level files store the numbers.</summary>
public enum CoverType
{
    None = 0, Bubble = 1, Chain = 20,
}
