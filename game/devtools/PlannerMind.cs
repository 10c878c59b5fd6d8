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
    const double Rocket = 2.2, Bomb = 3, Pinwheel = 5, AnyTile = .04, Patience = .7, ManySpecials = 4;
    int taps;

    /// <summary>Never looks away.</summary>
    public bool IsFocused { get; init; }

    public Cell? Choose(Grid grid)
    {
        taps++;
        if (!IsFocused && taps % TapsToDistraction == 0 && grid.ChainManager.Chains is { Count: > 0 } chains)
            return chains.ElementAt(chance.Next(chains.Count)).Cells[0];
        return new Look(grid).Best();
    }

    /// <summary>What a special is worth that lies there for later, in tiles.</summary>
    internal static double Keep(ItemType special) => special switch
    {
        ItemType.Rocket => Rocket,
        ItemType.Bomb => Bomb,
        ItemType.DiscoBall => Pinwheel,
        _ => 0,
    };

    /// <summary>One look at a settled board.</summary>
    sealed class Look
    {
        readonly Grid grid;
        readonly Gains gains;
        readonly Outlook outlook;

        // Nobody needs a tenth rocket, and none at all after the last move.
        readonly double thrift;

        public Look(Grid grid)
        {
            this.grid = grid;
            gains = new(grid);
            outlook = new(grid, gains);
            int specials = grid.Cells.Count(cell => cell.HasContent && CoreTypeHelper.IsSpecialItem(cell.CurrentItem!.ItemType));
            thrift = grid.LevelManager.MoveCount <= 1 ? 0 : ManySpecials / (ManySpecials + specials);
        }

        public Cell? Best()
        {
            (Cell? Cell, double Worth) best = (null, double.MinValue);
            foreach (var chain in grid.ChainManager.Chains) Compare(chain.Cells[0], chain.CanGenerateCombo ? OfCombo(chain) : OfGroup(chain));
            foreach (var cell in grid.Cells)
                if (SimpleMind.IsLoneSpecial(cell)) Compare(cell, OfSpecial(cell));
            return best.Cell;

            void Compare(Cell cell, double worth)
            {
                if (worth > best.Worth) best = (cell, worth);
            }
        }

        double OfGroup(ChainInfo chain)
        {
            gains.StartOver();
            var colour = chain.Cells[0].CurrentItem!.MatchType;
            foreach (var cell in chain.Cells) gains.Clear(cell, colour);
            double next = grid.LevelManager.MoveCount > 1 ? outlook.After(chain) * Patience : 0;
            return gains.Sum + chain.Size * AnyTile + Keep(chain.SpecialItemType) * thrift + next;
        }

        double OfSpecial(Cell cell)
        {
            gains.StartOver();
            gains.Fire(cell, cell.CurrentItem!);
            return Fired(Keep(cell.CurrentItem!.ItemType) * .6);
        }

        /// <summary>Two make the combo; what else touches them goes along.</summary>
        double OfCombo(ChainInfo chain)
        {
            gains.StartOver();
            gains.Fire(chain);
            return Fired(chain.Cells.Select(cell => Keep(cell.CurrentItem!.ItemType)).OrderDescending().Take(2).Sum() * .4);
        }

        /// <summary>The board after a blast is unknown, but no worse than now: a fair group will lie there.</summary>
        double Fired(double price) => gains.Sum + gains.Cells * AnyTile - price * thrift + outlook.Now * Patience;
    }
}
