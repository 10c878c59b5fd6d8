namespace Wemble.Level;

/// <summary>The bubble or chain that covers a cell's content. SAVE: don't change the numbers, because level files store them.</summary>
public enum CoverType
{
    None = 0, Bubble = 1, Chain = 20,
}
