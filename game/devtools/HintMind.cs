using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>Taps the groups that the game's hints show. A beginner who follows the hints must win the first levels.</summary>
public sealed class HintMind(Random chance) : IBotMind
{
    public Cell? Choose(Grid grid)
    {
        if (grid.ChainManager.Chains.Count == 0) return grid.Cells.FirstOrDefault(SimpleMind.IsLoneSpecial);
        return grid.HintManager.ChooseGroup(chance).Cells[0];
    }
}
