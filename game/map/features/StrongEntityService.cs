namespace Wemble.Map;

public sealed record WeakEntityElement(string weakEntity, int strongEntityVariationIndex);

public sealed record StrongEntityConfig(string strongEntity, List<WeakEntityElement> weakEntityElement);

public sealed class StrongEntityRepository : MapFeatureRepository<List<WeakEntityElement>>
{
    public List<StrongEntityConfig> strongEntityConfigs = [];

    protected override IEnumerable<(string, List<WeakEntityElement>)> Rows() => strongEntityConfigs.Select(row => (row.strongEntity, row.weakEntityElement));
}

public sealed class StrongEntityComponent : MapComponent
{
    public List<(Entity WeakEntity, int Variation)> WeakEntityElements = [];
}

/// <summary>A weak element shows only while its strong one has a certain variant: ducks need water in the pond.</summary>
public interface IStrongEntityService : IFundamentalService;

public sealed class StrongEntityService(MapWorld world) : MapFeatureService<StrongEntityRepository>(world), IStrongEntityService
{
    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new StrongEntitySystem(World))];

    protected override void Attach()
    {
        foreach (var (strong, weak) in Repository.strongEntityConfigs)
            World.Add<StrongEntityComponent>(World[strong]).WeakEntityElements = [.. weak.Select(w => (World[w.weakEntity], w.strongEntityVariationIndex))];
    }

    sealed class StrongEntitySystem(MapWorld world) : MapSystem(world, typeof(VariationComponent))
    {
        public override void Update(Entity entity)
        {
            if (World.Find<StrongEntityComponent>(entity) is not { } strong) return;
            int shown = World.Get<VariationComponent>(entity).index;
            foreach (var (weak, variation) in strong.WeakEntityElements) World.Change<VisibilityComponent>(weak).IsVisible = variation == shown;
        }
    }
}
