namespace Wemble.Map;

/// <summary>The map's services by name. They last for the run; what they know of the elements lasts from one build of the map to the next.</summary>
public sealed class MapServices
{
    public static MapServices Current => Run.Current.Get<MapServices>();

    static T Bound<T>() where T : class => DependencyInjector.Instance!.GetDependency<T>()!;

    public MapWorld World { get; } = Bound<MapWorld>();
    public MapStage Stage { get; } = Run.Current.Get<MapStage>();

    public HostMapInitializerService Initializer { get; } = Bound<HostMapInitializerService>();

    public IMapDatabaseService Database { get; } = Bound<IMapDatabaseService>();
    public IActivationService Activation { get; } = Bound<IActivationService>();
    public IVisibilityService Visibility { get; } = Bound<IVisibilityService>();
    public IVariationService Variation { get; } = Bound<IVariationService>();
    public IClaimService Claim { get; } = Bound<IClaimService>();
    public IAnimationService Animation { get; } = Bound<IAnimationService>();
    public IBubbleDialogService BubbleDialog { get; } = Bound<IBubbleDialogService>();
    public IMovementService Movement { get; } = Bound<IMovementService>();
    public IRotationService Rotation { get; } = Bound<IRotationService>();
    public ISelectionService Selection { get; } = Bound<ISelectionService>();
    public IDecompositionService Decomposition { get; } = Bound<IDecompositionService>();
    public IWonderingAnimationService Wondering { get; } = Bound<IWonderingAnimationService>();

    public IEngineCoreService Engine { get; } = Bound<IEngineCoreService>();
    public EngineSelectionService EngineSelection { get; } = Bound<EngineSelectionService>();
    public IEngineSpawnEffectService SpawnEffect { get; } = Bound<IEngineSpawnEffectService>();
    public IEngine_SwitchMapInteractable_Service SwitchMap { get; } = Bound<IEngine_SwitchMapInteractable_Service>();
    public IEngine_RunTimeCustomActionInteractable_Service CustomAction { get; } = Bound<IEngine_RunTimeCustomActionInteractable_Service>();
    public IEngine_Arrow_Service Arrow { get; } = Bound<IEngine_Arrow_Service>();

    /// <summary>One of the map's tables: <c>Config&lt;SelectionRepository&gt;()</c>.</summary>
    public T Config<T>() where T : class, IConfig => World.Config<T>();
}
