using Wemble.Board;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// Plays like an attentive player: it chooses the tap that helps most to reach the targets, and also considers the tap after that. Every
/// fifth tap is random, because people overlook things.
/// </summary>
public sealed class PlannerMind(Random chance) : IBotMind
{
    // All values are measured in tiles that a target needs.
    const double ValueOfRocket = 2.2, ValueOfBomb = 3, ValueOfPinwheel = 5, ValueOfWin = 1000;

    /// <summary>Every cleared tile counts a little, even if no target needs it.</summary>
    internal const double ValueOfAnyTile = .04;

    /// <summary>How much the next tap counts, compared with this one.</summary>
    const double NextTapFactor = .7;

    /// <summary>
    /// The share of a special's value that is subtracted when it is fired, because it can't be used later. The share is small: most
    /// specials would never find a better moment.
    /// </summary>
    const double FiringCostFactor = .3;

    const int TapsPerRandomTap = 5;
    int tapCount;

    bool IsCasual { get; init; }

    /// <summary>Plays like a casual player: half of the taps, drawn at random, are random.</summary>
    public static PlannerMind Casual(Random chance) => new(chance) { IsCasual = true };

    public Cell? Choose(Grid grid)
    {
        tapCount++;
        bool isRandomTap = IsCasual ? chance.Next(2) == 0 : tapCount % TapsPerRandomTap == 0;
        return isRandomTap ? ChooseAnything(grid) : new TapComparison(grid).FindBestTap();
    }

    Cell? ChooseAnything(Grid grid)
    {
        Cell[] choices = [.. grid.ChainManager.Chains.Select(chain => chain.Cells[0]), .. grid.Cells.Where(SimpleMind.IsLoneSpecial)];
        return choices.Length == 0 ? null : choices[chance.Next(choices.Length)];
    }

    /// <summary>How much it is worth to have this special on the board for later. 0 for anything else.</summary>
    internal static double ValueOfSpecial(ItemType special) => special switch
    {
        ItemType.Rocket => ValueOfRocket,
        ItemType.Bomb => ValueOfBomb,
        ItemType.DiscoBall => ValueOfPinwheel,  // DiscoBall is the type of pinwheels
        _ => 0,
    };

    /// <summary>Estimates every possible tap on the board, to find the best one.</summary>
    sealed class TapComparison
    {
        /// <summary>If this many specials lie on the board, another one is worth half.</summary>
        const double ManySpecials = 4;

        /// <summary>When everything that the targets still need is worth less than this, specials begin to lose their value.</summary>
        const double ValueNearTheEnd = 12;

        readonly Grid grid;
        readonly TapEstimate estimate;
        readonly NextTapEstimate nextTap;

        /// <summary>The weight of specials that are kept for later, from 0 to 1.</summary>
        readonly double specialsFactor;

        bool IsLastMove => grid.LevelManager.MoveCount <= 1;

        public TapComparison(Grid grid)
        {
            this.grid = grid;
            estimate = new(grid);
            specialsFactor = FindSpecialsFactor();
            nextTap = new(grid, estimate, specialsFactor);
        }

        /// <summary>
        /// Another special is worth less if many lie on the board, or if the targets are nearly reached. On the last move it is worth
        /// nothing.
        /// </summary>
        double FindSpecialsFactor()
        {
            if (IsLastMove) return 0;
            int specialCount = grid.Cells.Count(cell => cell.HasContent && CoreTypeHelper.IsSpecialItem(cell.CurrentItem!.ItemType));
            double scarcity = ManySpecials / (ManySpecials + specialCount);
            return scarcity * Math.Min(1, estimate.ValueOfAllTargets / ValueNearTheEnd);
        }

        public Cell? FindBestTap()
        {
            Cell? bestCell = null;
            double bestValue = double.MinValue;
            foreach (var chain in grid.ChainManager.Chains)
            {
                double value = chain.CanGenerateCombo ? ValueOfCombo(chain) : ValueOfGroup(chain);
                KeepIfBetter(chain.Cells[0], value);
            }
            foreach (var cell in grid.Cells)
                if (SimpleMind.IsLoneSpecial(cell)) KeepIfBetter(cell, ValueOfLoneSpecial(cell));
            return bestCell;

            void KeepIfBetter(Cell cell, double value)
            {
                if (value <= bestValue) return;
                bestCell = cell;
                bestValue = value;
            }
        }

        /// <summary>
        /// Estimates the value of clearing a group of tiles: what it collects, the special that it makes, and the best tap after it.
        /// </summary>
        double ValueOfGroup(ChainInfo chain)
        {
            estimate.Reset();
            var colour = chain.Cells[0].CurrentItem!.MatchType;
            foreach (var cell in chain.Cells) estimate.AddTile(cell, colour);
            double valueOfNextTap = IsLastMove ? 0 : nextTap.BestValueAfter(chain) * NextTapFactor;
            double valueOfNewSpecial = ValueOfSpecial(chain.SpecialItemType) * specialsFactor;
            return ValueForTargets(estimate) + chain.Size * ValueOfAnyTile + valueOfNewSpecial + valueOfNextTap;
        }

        double ValueOfLoneSpecial(Cell cell)
        {
            estimate.Reset();
            estimate.AddSpecial(cell, cell.CurrentItem!);
            return ValueMinusCost(estimate, valueOfUsedSpecials: ValueOfSpecial(cell.CurrentItem!.ItemType));
        }

        double ValueOfCombo(ChainInfo chain)
        {
            estimate.Reset();
            estimate.AddCombo(chain);

            // The combo is made of the two best specials in the group.
            var valuesOfSpecials = chain.Cells.Select(cell => ValueOfSpecial(cell.CurrentItem!.ItemType));
            double valueOfUsedSpecials = valuesOfSpecials.OrderDescending().Take(2).Sum();
            return ValueMinusCost(estimate, valueOfUsedSpecials);
        }

        /// <summary>How much a tap helps to reach the level's targets.</summary>
        static double ValueForTargets(TapEstimate tap) => tap.WinsTheLevel ? ValueOfWin : tap.Value;

        /// <summary>
        /// The value of a tap that fires specials, minus the cost of using them up. The board after that can't be predicted, so the next
        /// tap is assumed to be as good as the best one now.
        /// </summary>
        double ValueMinusCost(TapEstimate tap, double valueOfUsedSpecials)
        {
            double cost = valueOfUsedSpecials * FiringCostFactor;
            return ValueForTargets(tap) + tap.HitCount * ValueOfAnyTile - cost * specialsFactor + nextTap.BestValueNow * NextTapFactor;
        }
    }
}
