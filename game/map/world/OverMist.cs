namespace Wemble.Map;

/// <summary>A prize is seen wherever it stands: over the mist while its area is closed, and among the other things afterwards.</summary>
sealed class OverMist(Standing prize, int area) : Component
{
    readonly MapServices map = MapServices.Current;
    readonly string mist = $"Mist.{area}";
    bool hasMist;

    protected override void Created() => hasMist = map.Config<VariationRepository>().Contains(mist);

    protected override void Frame() => prize.IsOverMist = hasMist && map.Visibility.IsVisible(mist);
}
