namespace Wemble.Map;

public sealed record DefaultVisibilityConfig(string mapElementConfig, bool isVisible);

public sealed class DefaultVisibilityRepository : MapFeatureRepository<bool>
{
    public List<DefaultVisibilityConfig> defaultVisibilityConfigs = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, bool)> Rows() => defaultVisibilityConfigs.Select(row => (row.mapElementConfig, row.isVisible));

    public bool IsVisibleAtFirst(string element) => Contains(element) && GetConfigFromFeatureRepository(element);
}

public sealed class VisibilityComponent : MapComponent, IDatabaseComponent
{
    public bool IsVisible;
}

/// <summary>Whether an element is shown on its map at all. A hidden one has no scene object.</summary>
public interface IVisibilityService : IFundamentalService, IResettableMapService
{
    void SetVisibleState(string element, bool visibleState);
    bool IsVisible(string element);
}

public sealed class VisibilityService(MapWorld world) : MapFeatureService<DefaultVisibilityRepository>(world), IVisibilityService
{
    protected override void Attach() => World.Attach<VisibilityComponent>();

    public void SetVisibleState(string element, bool visibleState) => World.Change<VisibilityComponent>(element).IsVisible = visibleState;
    public bool IsVisible(string element) => World.Get<VisibilityComponent>(element).IsVisible;

    public void Reset()
    {
        foreach (var entity in World.All) World.Change<VisibilityComponent>(entity).IsVisible = Repository.IsVisibleAtFirst(entity.Name);
    }
}
