using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>Taps what the lesson or the board points at: the first levels must not be lost this way.</summary>
public sealed class HintMind(Random chance) : IBotMind
{
    public Cell? Choose(Grid grid) =>
        grid.ChainManager.Chains.Count > 0 ? grid.HintManager.ChooseGroup(chance).Cells[0] : grid.Cells.FirstOrDefault(SimpleMind.IsLoneSpecial);
}
