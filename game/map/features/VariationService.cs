namespace Wemble.Map;

/// <summary>One variant of an element. Variants count from 1 and are matched by that number alone.</summary>
/// <param name="sceneObjectKey">Its template among the <see cref="ElementTemplates"/>; empty where there is nothing to see.</param>
public sealed record VariationElementConfig(int index, string sceneObjectKey = "");

public sealed record VariationConfig(string mapElementConfig, List<VariationElementConfig> variationElements)
{
    public VariationElementConfig? Find(int index) => variationElements.Find(variant => variant.index == index);
}

public sealed class VariationRepository : MapFeatureRepository<VariationConfig>
{
    public List<VariationConfig> variationToMapElementMap = [];

    protected override IEnumerable<(string, VariationConfig)> Rows() => variationToMapElementMap.Select(row => (row.mapElementConfig, row));
}

public sealed record DependencyConfig(List<string> interdependentConfigs);

/// <summary>Groups that change their variant together. An element in two groups moves both, but groups do not chain any further.</summary>
public sealed class InterdependentConfigsRepository : MapFeatureRepository<List<string>>
{
    public List<DependencyConfig> interdependentCollection = [];

    protected override IEnumerable<(string, List<string>)> Rows() => interdependentCollection
        .SelectMany(group => group.interdependentConfigs, (group, member) => (member, all: group.interdependentConfigs))
        .GroupBy(pair => pair.member, (member, pairs) => (member, pairs.SelectMany(pair => pair.all).Distinct().ToList()));

    /// <summary>The element itself is always among them.</summary>
    public IReadOnlyList<string> GroupOf(string element) => Contains(element) ? GetConfigFromFeatureRepository(element) : [element];
}

public sealed class VariationComponent : MapComponent, IDatabaseComponent
{
    public int index = 1;
}

public interface IVariationService : IFundamentalService
{
    /// <summary>For the element's whole group, as far as its members have such a variant.</summary>
    void SetVariation(string element, int index);
    int GetCurrentVariationIndex(string element);
}

public sealed class VariationService(MapWorld world) : MapFeatureService<VariationRepository>(world), IVariationService
{
    InterdependentConfigsRepository Groups => World.Config<InterdependentConfigsRepository>();

    protected override void Attach()
    {
        Groups.Initialize();
        World.Attach<VariationComponent>();
    }

    public void SetVariation(string element, int index)
    {
        if (!Has(World[element].Name, index))
        {
            Run.Current.Note($"Cannot Set Variation {element} {index}");
            return;
        }
        foreach (string member in Groups.GroupOf(element))
            if (Has(member, index)) World.Change<VariationComponent>(member).index = index;
    }

    bool Has(string element, int index) => Repository.GetConfigFromFeatureRepository(element).Find(index) != null;

    public int GetCurrentVariationIndex(string element) => World.Get<VariationComponent>(element).index;
}
