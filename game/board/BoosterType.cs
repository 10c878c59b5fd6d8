namespace Wemble.Board;

/// <summary>The tool that waits for a cell.</summary>
public enum BoosterType
{
    None = 0, Trowel = 10, WaterPipe = 20, Rake = 30,
}
