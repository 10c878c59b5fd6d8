namespace Wemble.Map;

/// <summary>
/// Shows a weak element only while its strong element has a certain variant. For example, the ducks are shown only while the pond has
/// water.
/// </summary>
public interface IStrongEntityService : IFundamentalService;

public sealed record WeakEntityElement(string weakEntity, int strongEntityVariationIndex);

public sealed record StrongEntityConfig(string strongEntity, List<WeakEntityElement> weakEntityElement);

public sealed class StrongEntityRepository : MapFeatureRepository<List<WeakEntityElement>>
{
    public List<StrongEntityConfig> strongEntityConfigs = [];

    protected override IEnumerable<(string, List<WeakEntityElement>)> Rows() =>
        strongEntityConfigs.Select(row => (row.strongEntity, row.weakEntityElement));
}

/// <summary>The weak entities of a strong one, each with the variant of the strong entity that it needs.</summary>
public sealed class StrongEntityComponent : MapComponent
{
    public List<(Entity WeakEntity, int Variation)> WeakEntityElements = [];
}

public sealed class StrongEntityService(MapWorld world) : MapFeatureService<StrongEntityRepository>(world), IStrongEntityService
{
    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new StrongEntitySystem(World))];

    protected override void AddComponents()
    {
        foreach (var (strongElement, weakElements) in Repository.strongEntityConfigs)
        {
            World.Add<StrongEntityComponent>(World[strongElement]).WeakEntityElements =
                [.. weakElements.Select(row => (World[row.weakEntity], row.strongEntityVariationIndex))];
        }
    }

    sealed class StrongEntitySystem(MapWorld world) : MapSystem(world, typeof(VariationComponent))
    {
        /// <summary>Shows or hides the weak elements (the ducks) when the variant of their strong element (the pond) has changed.</summary>
        public override void Update(Entity entity)
        {
            var strong = World.Find<StrongEntityComponent>(entity);
            if (strong == null) return;
            int currentVariation = World.Get<VariationComponent>(entity).index;
            foreach (var (weakEntity, neededVariation) in strong.WeakEntityElements)
                World.GetAndMarkChanged<VisibilityComponent>(weakEntity).IsVisible = currentVariation == neededVariation;
        }
    }
}
