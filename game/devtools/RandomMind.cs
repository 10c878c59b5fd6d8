using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>Taps random groups, like a player who doesn't think. If there is no group, it taps a special.</summary>
public sealed class RandomMind(Random chance) : IBotMind
{
    public Cell? Choose(Grid grid)
    {
        var chains = grid.ChainManager.Chains;
        if (chains.Count == 0) return grid.Cells.FirstOrDefault(SimpleMind.IsLoneSpecial);
        return chains.ElementAt(chance.Next(chains.Count)).Cells[0];
    }
}
