namespace Wemble.Map;

/// <summary>Shows and hides elements. A hidden element has no scene object.</summary>
public interface IVisibilityService : IFundamentalService, IResettableMapService
{
    void SetVisibleState(string element, bool visibleState);
    bool IsVisible(string element);
}

public sealed record DefaultVisibilityConfig(string mapElementConfig, bool isVisible);

public sealed class DefaultVisibilityRepository : MapFeatureRepository<bool>
{
    public List<DefaultVisibilityConfig> defaultVisibilityConfigs = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, bool)> Rows() => defaultVisibilityConfigs.Select(row => (row.mapElementConfig, row.isVisible));

    public bool IsVisibleByDefault(string element) => Contains(element) && GetConfigFromFeatureRepository(element);
}

public sealed class VisibilityComponent : MapComponent, IDatabaseComponent
{
    public bool IsVisible;
}

public sealed class VisibilityService(MapWorld world) : MapFeatureService<DefaultVisibilityRepository>(world), IVisibilityService
{
    protected override void AddComponents() => World.AddToAll<VisibilityComponent>();

    public void SetVisibleState(string element, bool visibleState) =>
        World.GetAndMarkChanged<VisibilityComponent>(element).IsVisible = visibleState;

    public bool IsVisible(string element) => World.Get<VisibilityComponent>(element).IsVisible;

    public void Reset()
    {
        foreach (var entity in World.All)
            World.GetAndMarkChanged<VisibilityComponent>(entity).IsVisible = Repository.IsVisibleByDefault(entity.Name);
    }
}
