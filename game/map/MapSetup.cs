using Wemble.Online;

namespace Wemble.Map;

/// <summary>
/// Creates the map's services and registers them. Their order matters: whenever the map is built, the services are initialized in this
/// order, and their systems run in it.
/// </summary>
static class MapSetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();
        var services = DependencyInjector.Instance!;

        // The map loads its elements' templates through the same service as downloaded assets.
        var templates = run.Get<ElementTemplates>();
        services.GetDependency<AssetManagementService>()!.Provide(templates.Find);
        templates.Add(SceneryTemplates.Find);

        var world = new MapWorld(services);
        var stage = run.Get<MapStage>();
        var movement = new MovementService(world);
        var rotation = new RotationService(world);
        var animation = new AnimationService(world);

        // InputService stands here twice on purpose: GetAllDependencies<IInputService>() must return two.
        IService[] all =
        [
            world, new MapCoreService(world.Entities),
            new MapDatabaseService(world), new InputService(world), new WonderingAnimationService(world, movement, rotation, animation),
            new ActivationService(world), new VisibilityService(world), new VariationService(world), new SelectionService(world, stage),
            new InputService(world), movement, rotation, animation, new BubbleDialogService(world), new StrongEntityService(world),
            new ClaimService(world),

            new EngineCoreService(world), new EngineSceneObjectLoaderService(world), new EngineInstantiationService(world, stage),
            new EngineInputService(world), new EngineSelectionService(world), new EngineMovementService(world, stage),
            new EngineRotationService(world), new EngineAnimationService(world), new EngineSkeletonService(world),
            new EngineSpawnAnimationService(world, stage), new EngineWiggleAnimationService(world), new EngineBubbleDialogService(world),
            new EngineSpawnEffectService(world), new EngineInteractableService(world), new Engine_SwitchMapInteractable_Service(world),
            new Engine_RunTimeCustomActionInteractable_Service(world), new Engine_Arrow_Service(world), new DecompositionService(world),
        ];
        foreach (var service in all) services.Bind(service);
        OlderItemsSetup.Register(run);
        run.Get<CloudSockets>().Parts.Add(FeaturesType.MapItems, marshals => marshals.Register(new MetaItemDataMarshal()));

        // The initializer stays when other scenes open.
        run.Scenes.KeepAcrossScenes(run.Root.Make("map initializer", o => services.Bind(o.Add<HostMapInitializerService>())));
    }
}
