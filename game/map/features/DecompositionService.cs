using System.Numerics;

namespace Wemble.Map;

/// <param name="mainEntity">The stand-in that shows until the area's own things are loaded.</param>
public sealed record MainEntityConfig(string mainEntity, Vector3 centerOfMainEntity = default);

public sealed record DecompositionConfig(MainEntityConfig mainEntityConfig, List<string> subEntities);

public sealed class DecompositionRepository : MapFeatureRepository<List<string>>
{
    public List<DecompositionConfig> decompositionConfigs = [];
    Dictionary<string, string> mainBySub = [];

    protected override IEnumerable<(string, List<string>)> Rows() => decompositionConfigs.Select(row => (row.mainEntityConfig.mainEntity, row.subEntities));

    public override void Initialize()
    {
        base.Initialize();
        mainBySub = decompositionConfigs.SelectMany(row => row.subEntities, (row, sub) => (sub, row.mainEntityConfig.mainEntity)).ToDictionary();
    }

    public IReadOnlyList<MainEntityConfig> GetAllMainEntityConfigs() => [.. decompositionConfigs.Select(row => row.mainEntityConfig)];

    /// <summary>Null for what belongs to no area.</summary>
    public string? MainEntityOf(string element) => mainBySub.GetValueOrDefault(element);
}

public sealed class DecompositionComponent : MapComponent
{
    /// <summary>By entity index: one that loads twice counts once.</summary>
    public HashSet<int> ChildrenToLoad = [];
    public bool IsDecomposing;
}

/// <summary>An area's elements are held back until it is decomposed; once all are loaded, its stand-in goes.</summary>
public interface IDecompositionService : IEngineService
{
    void DecomposeMainEntityToItsSubEntities(string mainElement);

    /// <returns>0 to 1; -1 for what is no area.</returns>
    float GetDecompositionCompletePercentage(string mainElement);
}

public sealed class DecompositionService(MapWorld world) : MapFeatureService<DecompositionRepository>(world), IDecompositionService
{
    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new DecompositionSystem(World, Repository))];

    protected override void Attach()
    {
        foreach (var (main, subs) in Repository.decompositionConfigs)
        {
            World.Add<DecompositionComponent>(World[main.mainEntity]).ChildrenToLoad = [.. subs.Select(sub => World[sub].Index)];
            foreach (string sub in subs) World.Get<EngineLoadRdy>(sub).LoadLock++;
        }
    }

    public void DecomposeMainEntityToItsSubEntities(string mainElement)
    {
        if (!Repository.Contains(mainElement) || World.Get<DecompositionComponent>(mainElement) is not { IsDecomposing: false } area) return;
        area.IsDecomposing = true;
        foreach (string sub in Repository.GetConfigFromFeatureRepository(mainElement)) World.Change<EngineLoadRdy>(sub).LoadLock--;
    }

    public float GetDecompositionCompletePercentage(string mainElement)
    {
        if (!Repository.Contains(mainElement))
        {
            Run.Current.Note($"The Element {mainElement} Doesn't Exist in DecompositionRepo as mainEntity");
            return -1;
        }
        int all = Repository.GetConfigFromFeatureRepository(mainElement).Count;
        return all == 0 ? 1 : (all - World.Get<DecompositionComponent>(mainElement).ChildrenToLoad.Count) / (float)all;
    }

    sealed class DecompositionSystem(MapWorld world, DecompositionRepository areas) : MapSystem(world, typeof(EngineLoadDataComponent))
    {
        public override void Update(Entity entity)
        {
            if (areas.MainEntityOf(entity.Name) is not { } main) return;
            var waiting = World.Get<DecompositionComponent>(main).ChildrenToLoad;
            if (waiting.Remove(entity.Index) && waiting.Count == 0) World.Change<VisibilityComponent>(main).IsVisible = false;
        }
    }
}
