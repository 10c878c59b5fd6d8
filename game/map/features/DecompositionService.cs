using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Loads the map area by area. An area shows only its placeholder until somebody asks for it. Then its elements are loaded, and after the
/// last of them the placeholder is hidden. In the names, "decompose" means loading an area, and its "main entity" is the placeholder.
/// </summary>
public interface IDecompositionService : IEngineService
{
    void DecomposeMainEntityToItsSubEntities(string placeholder);
    float GetDecompositionCompletePercentage(string placeholder);
}

/// <param name="mainEntity">The placeholder: one element that shows the whole area until the area's own elements are loaded.</param>
public sealed record MainEntityConfig(string mainEntity, Vector3 centerOfMainEntity = default);

/// <summary>An area of the map: its placeholder and the elements that stand in it.</summary>
public sealed record DecompositionConfig(MainEntityConfig mainEntityConfig, List<string> subEntities);

public sealed class DecompositionRepository : MapFeatureRepository<List<string>>
{
    public List<DecompositionConfig> decompositionConfigs = [];
    Dictionary<string, string> placeholderByElement = [];

    protected override IEnumerable<(string, List<string>)> Rows() =>
        decompositionConfigs.Select(row => (row.mainEntityConfig.mainEntity, row.subEntities));

    public override void Initialize()
    {
        base.Initialize();
        placeholderByElement = decompositionConfigs
            .SelectMany(row => row.subEntities, (row, element) => (element, row.mainEntityConfig.mainEntity))
            .ToDictionary();
    }

    public IReadOnlyList<MainEntityConfig> GetAllMainEntityConfigs() => [.. decompositionConfigs.Select(row => row.mainEntityConfig)];

    /// <returns>The placeholder of the element's area, or null if the element belongs to no area.</returns>
    public string? PlaceholderOf(string element) => placeholderByElement.GetValueOrDefault(element);
}

/// <summary>The loading progress of an area. Only the area's placeholder has this component.</summary>
public sealed class DecompositionComponent : MapComponent
{
    /// <summary>The entity indexes of the area's elements that aren't loaded yet.</summary>
    public HashSet<int> ElementsToLoad = [];

    /// <summary>Whether loading of the area has begun. It stays true after all elements are loaded.</summary>
    public bool IsDecomposing;
}

public sealed class DecompositionService(MapWorld world) : MapFeatureService<DecompositionRepository>(world), IDecompositionService
{
    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new DecompositionSystem(World, Repository))];

    /// <summary>
    /// Locks the elements of each area, so that they aren't loaded until <see cref="DecomposeMainEntityToItsSubEntities"/> is called.
    /// </summary>
    protected override void AddComponents()
    {
        foreach (var (placeholder, elementsOfArea) in Repository.decompositionConfigs)
        {
            // The map shows the placeholder until the area is loaded. The placeholder's entity also stores the loading progress.
            var placeholderEntity = World[placeholder.mainEntity];
            var loadingProgress = World.Add<DecompositionComponent>(placeholderEntity);
            loadingProgress.ElementsToLoad = [.. elementsOfArea.Select(name => World[name].Index)];
            foreach (string name in elementsOfArea) World.Get<EngineLoadRdy>(name).LoadLock++;
        }
    }

    /// <summary>Loads the elements of an area. Until then, only the area's placeholder is shown.</summary>
    public void DecomposeMainEntityToItsSubEntities(string placeholder)
    {
        if (!Repository.Contains(placeholder)) return;
        var area = World.Get<DecompositionComponent>(placeholder);
        if (area.IsDecomposing) return;
        area.IsDecomposing = true;
        var elementsOfArea = Repository.GetConfigFromFeatureRepository(placeholder);
        foreach (string name in elementsOfArea)
            World.GetAndMarkChanged<EngineLoadRdy>(name).LoadLock--;  // when the lock is 0, the map loads the element
    }

    /// <summary>Tells how much of an area of the map is loaded.</summary>
    /// <param name="placeholder">The element that the map shows in place of the area until the area's own elements are loaded.</param>
    /// <returns>The share of the area's elements that are loaded, from 0 to 1. -1 if no area has this placeholder.</returns>
    public float GetDecompositionCompletePercentage(string placeholder)
    {
        if (!Repository.Contains(placeholder))
        {
            Run.Current.Note($"The Element {placeholder} Doesn't Exist in DecompositionRepo as mainEntity");
            return -1;
        }
        var elementsOfArea = Repository.GetConfigFromFeatureRepository(placeholder);
        if (elementsOfArea.Count == 0) return 1;
        var loadingProgress = World.Get<DecompositionComponent>(placeholder);
        int loadedCount = elementsOfArea.Count - loadingProgress.ElementsToLoad.Count;
        return loadedCount / (float)elementsOfArea.Count;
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
            var elementsToLoad = World.Get<DecompositionComponent>(placeholder).ElementsToLoad;
            if (!elementsToLoad.Remove(entity.Index)) return;  // it was loaded before
            if (elementsToLoad.Count == 0) World.GetAndMarkChanged<VisibilityComponent>(placeholder).IsVisible = false;
        }
    }
}
