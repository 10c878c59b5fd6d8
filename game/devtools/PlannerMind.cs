using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// Looks one tap ahead: what would each tap bring for the targets, and what could the next one bring then? Like people, it looks
/// away now and then: every fifth tap is any group.
/// </summary>
public sealed class PlannerMind(Random chance) : IBotMind
{
    const int TapsToDistraction = 5;
    const double Rocket = 2.2, Bomb = 3, Pinwheel = 5, AnyTile = .04, Patience = .7;
    int taps;

    /// <summary>Never looks away.</summary>
    public bool IsFocused { get; init; }

    public Cell? Choose(Grid grid)
    {
        taps++;
        if (!IsFocused && taps % TapsToDistraction == 0 && grid.ChainManager.Chains.Count > 0)
            return grid.ChainManager.Chains.ElementAt(chance.Next(grid.ChainManager.Chains.Count)).Cells[0];
        var gains = new Gains(grid);
        var outlook = new Outlook(grid);
        outlook.Look();
        bool isLast = grid.LevelManager.MoveCount <= 1;
        (Cell? Cell, double Worth) best = (null, double.MinValue);
        foreach (var chain in grid.ChainManager.Chains) Compare(chain.Cells[0], chain.CanGenerateCombo ? OfCombo(chain, gains) : OfGroup(chain, gains, isLast) + (isLast ? 0 : outlook.After(chain) * Patience));
        foreach (var cell in grid.Cells)
            if (SimpleMind.IsLoneSpecial(cell)) Compare(cell, OfSpecial(cell, gains));
        return best.Cell;

        void Compare(Cell cell, double worth)
        {
            if (worth > best.Worth) best = (cell, worth);
        }
    }

    static double OfGroup(ChainInfo chain, Gains gains, bool isLast)
    {
        gains.StartOver();
        var colour = chain.Cells[0].CurrentItem!.MatchType;
        foreach (var cell in chain.Cells) gains.Clear(cell, colour);
        return gains.Sum + chain.Size * AnyTile + (isLast ? 0 : Keep(chain.SpecialItemType));
    }

    /// <summary>A special is worth keeping: it is only fired for more than that.</summary>
    static double OfSpecial(Cell cell, Gains gains)
    {
        gains.StartOver();
        gains.Fire(cell, cell.CurrentItem!);
        return gains.Sum + gains.Cells * AnyTile - Keep(cell.CurrentItem!.ItemType) * .6;
    }

    static double OfCombo(ChainInfo chain, Gains gains)
    {
        gains.StartOver();
        gains.Fire(chain);
        return gains.Sum + gains.Cells * AnyTile - chain.Cells.Sum(cell => Keep(cell.CurrentItem!.ItemType)) * .4;
    }

    internal static double Keep(ItemType special) => special switch
    {
        ItemType.Rocket => Rocket,
        ItemType.Bomb => Bomb,
        ItemType.DiscoBall => Pinwheel,
        _ => 0,
    };
}
