using Wemble.Meta;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>A contest on the map, with the player's rank.</summary>
/// <param name="rank">0: none to show.</param>
class ContestIcon(Func<string> picture, Action tapped, Func<int> rank) : MapIcon(picture, tapped)
{
    protected override Component Build() => base.Build().Holding(Badge(rank, "badge-blue", 58).At(1, 0, 6, -8));
}
