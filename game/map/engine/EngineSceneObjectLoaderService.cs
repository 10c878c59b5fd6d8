using Wemble.Online;

namespace Wemble.Map;

/// <summary>
/// The template from which an element's scene object is built. It is marked as changed whenever a load ends, even if the load failed.
/// </summary>
public sealed class EngineLoadDataComponent : MapComponent
{
    public bool IsInLoadingProcess;
    public ElementTemplate? CurrentTemplate;
}

/// <summary>Says whether the element's template may be loaded.</summary>
public sealed class EngineLoadRdy : MapComponent
{
    /// <summary>
    /// The element isn't loaded while this is above 0, because its area isn't needed yet. See <see cref="DecompositionService"/>.
    /// </summary>
    public int LoadLock;
}

/// <summary>Loads the template for an element's current variant when the element becomes visible or its variant changes.</summary>
public sealed class EngineSceneObjectLoaderService(MapWorld world) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new EngineSceneObjectLoaderSystem(World))];

    protected override void AddComponents()
    {
        World.AddToAll<EngineLoadDataComponent>();
        World.AddToAll<EngineLoadRdy>();
    }

    sealed class EngineSceneObjectLoaderSystem(MapWorld world)
        : MapSystem(world, typeof(ActivationComponent), typeof(VisibilityComponent), typeof(VariationComponent), typeof(EngineLoadRdy))
    {
        readonly IAssetManagementService assets = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;
        readonly VariationRepository variations = world.Config<VariationRepository>();

        /// <summary>Begins to load the template from which the element's object is built.</summary>
        public override void Update(Entity entity)
        {
            if (World.Get<EngineLoadRdy>(entity).LoadLock > 0) return;  // the element's area isn't needed yet
            if (!IsVisible(entity))
            {
                // Without a template, the element's object disappears from the map.
                World.GetAndMarkChanged<EngineLoadDataComponent>(entity).CurrentTemplate = null;
                return;
            }
            string? key = TemplateKey(entity);
            if (string.IsNullOrWhiteSpace(key))
            {
                ReportLoaded(entity);  // there is nothing to load
                return;
            }
            var loadData = World.Get<EngineLoadDataComponent>(entity);
            if (!loadData.IsInLoadingProcess) Run.Current.Watch(Load(entity, loadData, key), $"loading '{entity.Name}' from '{key}'");
        }

        bool IsVisible(Entity entity) => World.Get<VisibilityComponent>(entity).IsVisible;

        /// <summary>The placeholder of an area disappears when all elements of the area have reported this.</summary>
        void ReportLoaded(Entity entity) => World.MarkChanged<EngineLoadDataComponent>(entity);

        /// <returns>Null or blank if the element's current variant has no template.</returns>
        string? TemplateKey(Entity entity)
        {
            if (!variations.Contains(entity.Name)) return null;
            int variation = World.Get<VariationComponent>(entity).index;
            return variations.GetConfigFromFeatureRepository(entity.Name).Find(variation)?.sceneObjectKey;
        }

        async Task Load(Entity entity, EngineLoadDataComponent loadData, string key)
        {
            ElementTemplate? loadedTemplate = null;
            loadData.IsInLoadingProcess = true;
            try
            {
                var template = (await assets.LoadAssetAsync<ElementTemplate>(key)).Asset;
                if (template.LoadResources != null) await template.LoadResources();
                if (NeedsPictures(entity)) await Run.Current.Get<Pictures>().Preload(template.Pictures);
                loadedTemplate = template;
            }
            finally
            {
                loadData.IsInLoadingProcess = false;

                // If the map was built anew while we waited, the element has another component, and this load doesn't count.
                bool isSameMap = World.Find<EngineLoadDataComponent>(entity) == loadData;
                if (isSameMap) FinishLoad(entity, key, loadedTemplate);
            }
        }

        /// <summary>
        /// Pictures are loaded ahead only if the player will see the element: not in simulated games, and not for another map.
        /// </summary>
        bool NeedsPictures(Entity entity) => Run.Current.Setup.RealTime && World.Find<ActivationComponent>(entity) is { IsActive: true };

        /// <param name="loadedTemplate">Null if the load failed. The element then keeps its old template.</param>
        void FinishLoad(Entity entity, string key, ElementTemplate? loadedTemplate)
        {
            bool isStillNeeded = IsVisible(entity) && TemplateKey(entity) == key;
            if (!isStillNeeded)
            {
                Update(entity);  // hides the element, or loads the template of its new variant
                return;
            }
            var loadData = World.GetAndMarkChanged<EngineLoadDataComponent>(entity);
            loadData.CurrentTemplate = loadedTemplate ?? loadData.CurrentTemplate;
        }
    }
}
