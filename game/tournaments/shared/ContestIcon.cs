using Wemble.Meta;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>A contest's icon on the map. A badge shows the player's rank.</summary>
/// <param name="rank">Returns the player's rank, or 0 to hide the badge.</param>
class ContestIcon(Func<string> picture, Action tapped, Func<int> rank) : MapIcon(picture, tapped)
{
    protected override Component Build() => base.Build().Holding(Badge(rank, "badge-blue", 58).At(1, 0, 6, -8));
}
