using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>Taps any group: what a level gives to someone who doesn't think.</summary>
public sealed class RandomMind(Random chance) : IBotMind
{
    public Cell? Choose(Grid grid) =>
        grid.ChainManager.Chains is { Count: > 0 } chains ? chains.ElementAt(chance.Next(chains.Count)).Cells[0] : grid.Cells.FirstOrDefault(SimpleMind.IsLoneSpecial);
}
