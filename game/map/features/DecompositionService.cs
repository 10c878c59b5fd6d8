using System.Numerics;

namespace Wemble.Map;

/// <param name="mainEntity">The area's placeholder: one element that shows the whole area until the area's own elements are loaded.</param>
public sealed record MainEntityConfig(string mainEntity, Vector3 centerOfMainEntity = default);

/// <summary>An area of the map: its placeholder and the elements that stand in it.</summary>
public sealed record DecompositionConfig(MainEntityConfig mainEntityConfig, List<string> subEntities);

public sealed class DecompositionRepository : MapFeatureRepository<List<string>>
{
    public List<DecompositionConfig> decompositionConfigs = [];
    Dictionary<string, string> mainEntityBySubEntity = [];

    protected override IEnumerable<(string, List<string>)> Rows() =>
        decompositionConfigs.Select(row => (row.mainEntityConfig.mainEntity, row.subEntities));

    public override void Initialize()
    {
        base.Initialize();
        mainEntityBySubEntity = decompositionConfigs
            .SelectMany(row => row.subEntities, (row, subEntity) => (subEntity, row.mainEntityConfig.mainEntity))
            .ToDictionary();
    }

    public IReadOnlyList<MainEntityConfig> GetAllMainEntityConfigs() => [.. decompositionConfigs.Select(row => row.mainEntityConfig)];

    /// <returns>The placeholder of the element's area, or null if the element belongs to no area.</returns>
    public string? PlaceholderOf(string element) => mainEntityBySubEntity.GetValueOrDefault(element);
}

/// <summary>The loading progress of an area. Only the area's placeholder has this component.</summary>
public sealed class DecompositionComponent : MapComponent
{
    /// <summary>The entity indexes of the area's elements that aren't loaded yet.</summary>
    public HashSet<int> ChildrenToLoad = [];

    /// <summary>Whether loading of the area has begun. It stays true after all elements are loaded.</summary>
    public bool IsDecomposing;
}

/// <summary>
/// Loads the map area by area. An area shows only its placeholder until somebody asks for it. Then its elements are loaded, and after the
/// last of them the placeholder is hidden.
/// </summary>
public interface IDecompositionService : IEngineService
{
    void DecomposeMainEntityToItsSubEntities(string mainElement);

    /// <returns>The loaded share of the area's elements, from 0 to 1. It is -1 if the element isn't the placeholder of an area.</returns>
    float GetDecompositionCompletePercentage(string mainElement);
}

public sealed class DecompositionService(MapWorld world) : MapFeatureService<DecompositionRepository>(world), IDecompositionService
{
    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new DecompositionSystem(World, Repository))];

    /// <summary>
    /// Prepares the areas of the map. The elements of an area aren't loaded until <see cref="DecomposeMainEntityToItsSubEntities"/> is
    /// called for it.
    /// </summary>
    protected override void AddComponents()
    {
        foreach (var (areaConfig, elementsOfArea) in Repository.decompositionConfigs)
        {
            var area = World.Add<DecompositionComponent>(World[areaConfig.mainEntity]);
            area.ChildrenToLoad = [.. elementsOfArea.Select(name => World[name].Index)];
            foreach (string name in elementsOfArea) World.Get<EngineLoadRdy>(name).LoadLock++;  // locked elements aren't loaded
        }
    }

    /// <summary>Loads the elements of an area. Until then, only the area's placeholder (the main element) is shown.</summary>
    public void DecomposeMainEntityToItsSubEntities(string mainElement)
    {
        if (!Repository.Contains(mainElement)) return;
        var area = World.Get<DecompositionComponent>(mainElement);
        if (area.IsDecomposing) return;
        area.IsDecomposing = true;
        var elementsOfArea = Repository.GetConfigFromFeatureRepository(mainElement);
        foreach (string name in elementsOfArea)
            World.GetAndMarkChanged<EngineLoadRdy>(name).LoadLock--;  // when the lock is 0, the map loads the element
    }

    /// <summary>Tells how much of an area is loaded. In the name, "decomposition" means loading the elements of an area.</summary>
    /// <param name="mainElement">The area's placeholder, which is shown until the area is loaded.</param>
    /// <returns>The share of the area's elements that are loaded, from 0 to 1. -1 if there is no such area.</returns>
    public float GetDecompositionCompletePercentage(string mainElement)
    {
        if (!Repository.Contains(mainElement))
        {
            Run.Current.Note($"The Element {mainElement} Doesn't Exist in DecompositionRepo as mainEntity");
            return -1;
        }
        int count = Repository.GetConfigFromFeatureRepository(mainElement).Count;
        if (count == 0) return 1;
        int loadedCount = count - World.Get<DecompositionComponent>(mainElement).ChildrenToLoad.Count;
        return loadedCount / (float)count;
    }

    /// <summary>Hides an area's placeholder when the last of its elements is loaded.</summary>
    sealed class DecompositionSystem(MapWorld world, DecompositionRepository repository) : MapSystem(world, typeof(EngineLoadDataComponent))
    {
        /// <summary>
        /// Called when the loading of an element has ended, and when an element is hidden, because hidden elements needn't be loaded.
        /// </summary>
        public override void Update(Entity entity)
        {
            string? placeholder = repository.PlaceholderOf(entity.Name);
            if (placeholder == null) return;
            var elementsToLoad = World.Get<DecompositionComponent>(placeholder).ChildrenToLoad;
            if (!elementsToLoad.Remove(entity.Index)) return;  // it was loaded before
            if (elementsToLoad.Count == 0) World.GetAndMarkChanged<VisibilityComponent>(placeholder).IsVisible = false;
        }
    }
}
