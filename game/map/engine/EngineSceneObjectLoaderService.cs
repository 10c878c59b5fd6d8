using Wemble.Online;

namespace Wemble.Map;

/// <summary>Marked each time a load has ended, whatever came of it.</summary>
public sealed class EngineLoadDataComponent : MapComponent
{
    public bool IsInLoadingProcess;
    public ElementTemplate? CurrentTemplate;
}

public sealed class EngineLoadRdy : MapComponent
{
    /// <summary>Above 0 the element is held back: its area is not decomposed yet.</summary>
    public int LoadLock;
}

/// <summary>From an element's visibility and variant to its template.</summary>
public sealed class EngineSceneObjectLoaderService(MapWorld world) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new EngineSceneObjectLoaderSystem(World))];

    protected override void Attach()
    {
        World.Attach<EngineLoadDataComponent>();
        World.Attach<EngineLoadRdy>();
    }

    sealed class EngineSceneObjectLoaderSystem(MapWorld world)
        : MapSystem(world, typeof(ActivationComponent), typeof(VisibilityComponent), typeof(VariationComponent), typeof(EngineLoadRdy))
    {
        readonly IAssetManagementService assets = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;
        readonly VariationRepository variations = world.Config<VariationRepository>();

        public override void Update(Entity entity)
        {
            if (World.Get<EngineLoadRdy>(entity).LoadLock > 0) return;
            var load = World.Get<EngineLoadDataComponent>(entity);
            if (WantedKey(entity) is not { } key) World.Change<EngineLoadDataComponent>(entity).CurrentTemplate = null;
            else if (string.IsNullOrWhiteSpace(key)) World.Mark<EngineLoadDataComponent>(entity);  // its area must not wait for it
            else if (!load.IsInLoadingProcess) Run.Current.Watch(Load(entity, load, key), $"loading '{entity.Name}' from '{key}'");
        }

        /// <returns>Null for a hidden element; empty where its variant names no template.</returns>
        string? WantedKey(Entity entity) =>
            !World.Get<VisibilityComponent>(entity).IsVisible ? null
            : !variations.Contains(entity.Name) ? ""
            : variations.GetConfigFromFeatureRepository(entity.Name).Find(World.Get<VariationComponent>(entity).index)?.sceneObjectKey ?? "";

        async Task Load(Entity entity, EngineLoadDataComponent load, string key)
        {
            ElementTemplate? loaded = null;
            load.IsInLoadingProcess = true;
            try
            {
                var template = (await assets.LoadAssetAsync<ElementTemplate>(key)).Asset;
                if (template.Ready != null) await template.Ready();
                if (NeedsPictures(entity)) await Run.Current.Get<Pictures>().Preload(template.Pictures);
                loaded = template;
            }
            finally
            {
                load.IsInLoadingProcess = false;
                if (World.Find<EngineLoadDataComponent>(entity) == load) End(entity, key, loaded);  // else the map was built anew meanwhile
            }
        }

        /// <summary>A simulated game draws only when it is asked to, and the other map is not drawn at all.</summary>
        bool NeedsPictures(Entity entity) => Run.Current.Setup.RealTime && World.Find<ActivationComponent>(entity) is { IsActive: true };

        void End(Entity entity, string key, ElementTemplate? loaded)
        {
            if (WantedKey(entity) != key) Update(entity);
            else World.Change<EngineLoadDataComponent>(entity).CurrentTemplate = loaded ?? World.Get<EngineLoadDataComponent>(entity).CurrentTemplate;
        }
    }
}
