namespace Wemble.Map;

/// <summary>Switches between the variants of the elements. A variant is one of the looks that an element can have.</summary>
public interface IVariationService : IFundamentalService
{
    /// <summary>Sets the variant of the element, and of all members of its groups that have a variant with this number.</summary>
    void SetVariation(string element, int index);
    int GetCurrentVariationIndex(string element);
}

/// <summary>
/// One variant of an element. Variants are numbered from 1. Two configurations with the same number mean the same variant.
/// </summary>
/// <param name="sceneObjectKey">The key of the variant's template in <see cref="ElementTemplates"/>. Empty if the variant shows
/// nothing.</param>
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

/// <summary>
/// Groups of elements that change their variant together. If B is in a group with A and in another with C, then changing B also changes A
/// and C, but changing A changes only B.
/// </summary>
public sealed class InterdependentConfigsRepository : MapFeatureRepository<List<string>>
{
    public List<DependencyConfig> interdependentCollection = [];

    /// <summary>For each element the members of all its groups, including itself.</summary>
    protected override IEnumerable<(string, List<string>)> Rows() => interdependentCollection
        .SelectMany(group => group.interdependentConfigs, (group, element) => (Element: element, Members: group.interdependentConfigs))
        .GroupBy(pair => pair.Element, (element, pairs) => (element, pairs.SelectMany(pair => pair.Members).Distinct().ToList()));

    /// <returns>All elements that change together with this one, including itself.</returns>
    public IReadOnlyList<string> GroupOf(string element) => Contains(element) ? GetConfigFromFeatureRepository(element) : [element];
}

public sealed class VariationComponent : MapComponent, IDatabaseComponent
{
    public int index = 1;
}

public sealed class VariationService(MapWorld world) : MapFeatureService<VariationRepository>(world), IVariationService
{
    InterdependentConfigsRepository Groups => World.Config<InterdependentConfigsRepository>();

    protected override void AddComponents()
    {
        Groups.Initialize();  // the base class has initialized only the table of the variants
        World.AddToAll<VariationComponent>();
    }

    public void SetVariation(string element, int index)
    {
        var entity = World[element];
        if (!HasVariation(entity.Name, index))
        {
            Run.Current.Note($"Cannot Set Variation {element} {index}");
            return;
        }

        // The elements of a group change their variants together.
        foreach (string member in Groups.GroupOf(element))
        {
            if (HasVariation(member, index)) World.GetAndMarkChanged<VariationComponent>(member).index = index;
        }
    }

    bool HasVariation(string element, int index) => Repository.GetConfigFromFeatureRepository(element).Find(index) != null;

    public int GetCurrentVariationIndex(string element) => World.Get<VariationComponent>(element).index;
}
