namespace Wemble.Meta;

/// <summary>Refreshes the map icons below its object twice a second. A hidden icon has no frames, so it can't refresh itself.</summary>
sealed class IconRefresher : Component
{
    const double RefreshSeconds = .5;

    double nextRefreshTime;

    protected override void Started() => RefreshIcons();

    protected override void Frame()
    {
        if (Clock.Real >= nextRefreshTime) RefreshIcons();
    }

    void RefreshIcons()
    {
        nextRefreshTime = Clock.Real + RefreshSeconds;
        for (int i = 0; i < Object.Children.Count; i++) Object.Children[i].Find<MapIcon>()?.Refresh();
    }
}
