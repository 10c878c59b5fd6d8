/*
 * Fetches the map's tables in the background and registers them with the world's config provider,
 * where later jobs find tables such as MapElementRepository. StartJob only starts LoadAll and
 * keeps its task; the caller then polls IsJobExecutionDone in each frame. An error inside LoadAll
 * stays in that task until a poll rethrows it, which is how this job reports failure.
 */
using Wemble.Meta;
using Wemble.Online;

namespace Wemble.Map;

/// <summary>
/// Loads the map's configuration tables, each time the map is built. The splash screen runs this job before, so that the map opens faster.
/// </summary>
public sealed class MapConfigJob : IMapInitializationJob
{
    readonly IAssetManagementService assets = DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!;
    readonly IConfigProviderService configs = MapServices.Current.World.Configs;
    /// <summary>
    /// Null until StartJob, so HasEnded and IsJobExecutionDone return false before the start. A
    /// second start replaces the task, and only the new one is polled.
    /// </summary>
    Task? loading;

    /// <summary>Also true if loading has failed.</summary>
    public bool HasEnded => loading is { IsCompleted: true };

    public void StartJob() => loading = LoadAll();

    public bool IsJobExecutionDone()
    {
        // GetResult would block the frame on an unfinished task, so it is reached only after the
        // task has ended.
        if (!HasEnded) return false;
        loading!.GetAwaiter().GetResult();  // throws an exception if loading has failed
        return true;
    }

    /// <summary>
    /// Progress isn't overridden and stays 0, so waiting and loading together must fit into the
    /// time that the caller allows without progress.
    /// </summary>
    async Task LoadAll()
    {
        while (!assets.IsReadyToUse()) await Task.Delay(TimeSpan.FromSeconds(.1), Run.Current.Clock);
        var days = Run.Current.Get<Assets>().Load<DayRepository>(DayRepository.Path);
        // If the days are missing, the exception ends LoadAll here, and none of the tables below
        // starts to load.
        configs.RegisterConfig(days ?? throw new FileNotFoundException(DayRepository.Path));
        // All loads start before the first is awaited, so they overlap and may register in any
        // order; no table may rely on another being there. WhenAll waits for every load, even if
        // one fails early.
        await Task.WhenAll(
            Load<ScenarioConfig>("scenario_config"),
            Load<ChangeLogRepository>("changelog_repository"),
            Load<MapElementRepository>("map_element_repository"),
            Load<DatabaseRepository>("map_feature_repository_database"),
            Load<MapElementsTutorialRepository>("map_elements_tutorial_repository"),
            Load<HideInMapSwitchRepository>("hide_in_map_switch_repository"),
            Load<Engine_Arrow_Repository>("engine_interactable_map_engine_arrow_repository"),
            Load<ClaimRepository>("map_feature_repository_claim-repository"),
            Load<ActivationRepository>("map_feature_repository_activation"),
            Load<DefaultVisibilityRepository>("map_feature_repository_default_visibility"),
            Load<MapCameraConstraintRepository>("map_feature_repository_maps_camera_constraint"),
            Load<VariationRepository>("map_feature_repository_variation"),
            Load<MovementRepository>("map_feature_repository_movement"),
            Load<RotationRepository>("map_feature_repository_rotation"),
            Load<AnimationRepository>("map_feature_repository_animation"),
            Load<SelectionRepository>("map_feature_repository_selection"),
            Load<EngineAnimationRepository>("map_engine_feature_repository_animation"),
            Load<EngineSkeletonRepository>("map_engine_feature_repository_skeleton"),
            Load<StrongEntityRepository>("map_feature_repository_strong_entity"),
            Load<EngineSpawnAnimationRepository>("map_feature_repository_spawn_animation"),
            Load<EngineSpawnEffectRepository>("map_feature_repository_spawn_effect"),
            Load<EngineWiggleAnimationRepository>("map_feature_repository_wiggle_animation"),
            Load<BubbleDialogRepository>("map_feature_repository_bubble_dialog"),
            Load<InterdependentConfigsRepository>("map_feature_repository_interdependent-entities"),
            Load<DecompositionRepository>("map_feature_repository_decomposition"),
            Load<WonderingAnimationRepository>("map_feature_repository_wondering_animation"),
            Load<EngineInteractableRepository>("engine_interactable_repository"),
            Load<Engine_SwitchMapInteractable_Repository>("engine_interactable_map_switch_repository"));
    }

    async Task Load<T>(string key) where T : class, IConfig => configs.RegisterConfig((await assets.LoadAssetAsync<T>(key)).Asset);
}
