namespace Wemble.Map;

/// <summary>
/// Draws a prize over the mist while its area is still closed, so that the player can see what they have won. When the mist has gone, the
/// prize is drawn in the usual order again.
/// </summary>
/// <param name="area">The number of the area in which the prize stands.</param>
sealed class OverMist(DepthSortedBlock prize, int area) : Component
{
    readonly MapServices map = MapServices.Current;
    readonly string mistElement = $"Mist.{area}";
    bool areaHasMist;

    protected override void Created() => areaHasMist = map.Config<VariationRepository>().Contains(mistElement);

    protected override void Frame() => prize.IsOverMist = areaHasMist && map.Visibility.IsVisible(mistElement);
}
