namespace Wemble.Map;

/// <summary>
/// All services of the map, by name. They live as long as the run. The elements' state in them is built anew each time the map's scene
/// opens.
/// </summary>
public sealed class MapServices
{
    public static MapServices Current => Run.Current.Get<MapServices>();

    static T Service<T>() where T : class => DependencyInjector.Instance!.GetDependency<T>()!;

    public MapWorld World { get; } = Service<MapWorld>();
    public MapStage Stage { get; } = Run.Current.Get<MapStage>();

    public HostMapInitializerService Initializer { get; } = Service<HostMapInitializerService>();

    public IMapDatabaseService Database { get; } = Service<IMapDatabaseService>();
    public IActivationService Activation { get; } = Service<IActivationService>();
    public IVisibilityService Visibility { get; } = Service<IVisibilityService>();
    public IVariationService Variation { get; } = Service<IVariationService>();
    public IClaimService Claim { get; } = Service<IClaimService>();
    public IAnimationService Animation { get; } = Service<IAnimationService>();
    public IBubbleDialogService BubbleDialog { get; } = Service<IBubbleDialogService>();
    public IMovementService Movement { get; } = Service<IMovementService>();
    public IRotationService Rotation { get; } = Service<IRotationService>();
    public ISelectionService Selection { get; } = Service<ISelectionService>();
    public IDecompositionService Decomposition { get; } = Service<IDecompositionService>();
    public IWonderingAnimationService Wondering { get; } = Service<IWonderingAnimationService>();

    public IEngineCoreService Engine { get; } = Service<IEngineCoreService>();
    public EngineSelectionService EngineSelection { get; } = Service<EngineSelectionService>();
    public IEngineSpawnEffectService SpawnEffect { get; } = Service<IEngineSpawnEffectService>();
    public IEngine_SwitchMapInteractable_Service SwitchMap { get; } = Service<IEngine_SwitchMapInteractable_Service>();
    public IEngine_RunTimeCustomActionInteractable_Service CustomAction { get; } =
        Service<IEngine_RunTimeCustomActionInteractable_Service>();
    public IEngine_Arrow_Service Arrow { get; } = Service<IEngine_Arrow_Service>();

    /// <summary>One of the map's configuration tables, for example <c>Config&lt;SelectionRepository&gt;()</c>.</summary>
    public T Config<T>() where T : class, IConfig => World.Config<T>();
}
