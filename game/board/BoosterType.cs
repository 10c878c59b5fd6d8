namespace Wemble.Board;

/// <summary>The tools that the player can use on a cell during a level.</summary>
public enum BoosterType
{
    None = 0, Trowel = 10, WaterPipe = 20, Rake = 30,
}
