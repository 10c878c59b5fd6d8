using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// Looks one tap ahead: what would each tap bring for the targets, and what could the next one bring then? Like people, it looks
/// away now and then: every fifth tap is any group or special.
/// </summary>
public sealed class PlannerMind(Random chance) : IBotMind
{
    const double Rocket = 2.2, Bomb = 3, Pinwheel = 5, Patience = .7, Victory = 1000;

    // A special that is fired is gone for later, but most would never have found a better moment.
    const double Price = .3, ManySpecials = 4, NearTheEnd = 12;
    internal const double AnyTile = .04;
    const int TapsToDistraction = 5;
    int taps;

    bool IsCasual { get; init; }

    /// <summary>Knows what the level wants, but looks for it at half the taps only, as chance has it.</summary>
    public static PlannerMind Casual(Random chance) => new(chance) { IsCasual = true };

    public Cell? Choose(Grid grid)
    {
        taps++;
        bool looksAway = IsCasual ? chance.Next(2) == 0 : taps % TapsToDistraction == 0;
        return looksAway ? Anything(grid) : new Look(grid).Best();
    }

    Cell? Anything(Grid grid)
    {
        Cell[] choices = [.. grid.ChainManager.Chains.Select(chain => chain.Cells[0]), .. grid.Cells.Where(SimpleMind.IsLoneSpecial)];
        return choices.Length == 0 ? null : choices[chance.Next(choices.Length)];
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

        // Nobody needs a tenth rocket, few need one when the targets are nearly reached, and nobody after the last move.
        readonly double thrift;

        public Look(Grid grid)
        {
            this.grid = grid;
            gains = new(grid);
            int specials = grid.Cells.Count(cell => cell.HasContent && CoreTypeHelper.IsSpecialItem(cell.CurrentItem!.ItemType));
            thrift = grid.LevelManager.MoveCount <= 1 ? 0 : ManySpecials / (ManySpecials + specials) * Math.Min(1, gains.Wanted / NearTheEnd);
            outlook = new(grid, gains, thrift);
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
            return Brought + chain.Size * AnyTile + Keep(chain.SpecialItemType) * thrift + next;
        }

        double OfSpecial(Cell cell)
        {
            gains.StartOver();
            gains.Fire(cell, cell.CurrentItem!);
            return Fired(Keep(cell.CurrentItem!.ItemType) * Price);
        }

        /// <summary>Two make the combo; what else touches them goes along.</summary>
        double OfCombo(ChainInfo chain)
        {
            gains.StartOver();
            gains.Fire(chain);
            return Fired(chain.Cells.Select(cell => Keep(cell.CurrentItem!.ItemType)).OrderDescending().Take(2).Sum() * Price);
        }

        double Brought => gains.WinsTheLevel ? Victory : gains.Sum;

        /// <summary>The board after a blast is unknown, but no worse than now: a fair group will lie there.</summary>
        double Fired(double price) => Brought + gains.Cells * AnyTile - price * thrift + outlook.Now * Patience;
    }
}
