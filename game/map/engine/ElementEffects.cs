using System.Numerics;

namespace Wemble.Map;

/// <param name="mapElementConfig">The element's name, here and in the other records.</param>
/// <param name="duration">How many seconds the element moves up. It then takes the same time to come down.</param>
public sealed record SpawnAnimationConfig(string mapElementConfig, float duration, float moveDistance);

public sealed class EngineSpawnAnimationRepository : MapFeatureRepository<SpawnAnimationConfig>
{
    public List<SpawnAnimationConfig> spawnAnimationConfig = [];

    protected override IEnumerable<(string, SpawnAnimationConfig)> Rows() =>
        spawnAnimationConfig.Select(row => (row.mapElementConfig, row));
}

/// <summary>Lets a new scene object hop once when the player sees it appear, for example after they chose another look.</summary>
public sealed class EngineSpawnAnimationService(MapWorld world, MapStage stage)
    : MapFeatureService<EngineSpawnAnimationRepository>(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
    [
        SystemFrom(() => new HostEngineSetterSystem<HostEngineSpawnAnimationData>(World)),
        SystemFrom(() => new EngineSpawnAnimationSystem(World, Repository, stage)),
    ];

    protected override void AddComponents() => World.AddToListed<EngineBinding<HostEngineSpawnAnimationData>>(Repository);

    public void TurnOnSpawnAnimation(string element) => DataOf(element)?.turnOnSpawnAnimation = true;
    public void TurnOffSpawnAnimation(string element) => DataOf(element)?.turnOnSpawnAnimation = false;

    HostEngineSpawnAnimationData? DataOf(string element) =>
        World.Get<EngineComponent>(element).GetComponent<HostEngineSpawnAnimationData>();

    sealed class EngineSpawnAnimationSystem(MapWorld world, EngineSpawnAnimationRepository repository, MapStage stage)
        : BoundSystem<HostEngineSpawnAnimationData>(world, typeof(EngineComponent))
    {
        /// <summary>Called once for each new object on the map.</summary>
        protected override void Update(Entity entity, HostEngineSpawnAnimationData data)
        {
            if (!data.turnOnSpawnAnimation || !stage.IsShowing) return;
            var config = repository.GetConfigFromFeatureRepository(entity.Name);
            var item = data.itemTransform;
            var ground = item.Position;
            var top = ground + Vector3.UnitY * config.moveDistance;
            item.Sequence()
                .Then(item.MoveTo(top, config.duration).With(Ease.OutQuad))
                .Then(item.MoveTo(ground, config.duration).With(Ease.InQuad))
                .Named(typeof(SpawnAnimationConfig));  // so that the wiggle animation can find this hop and end it
        }
    }
}

/// <param name="scaleAnimationFactor">How much taller the element becomes. With 0.1, its height grows by a tenth.</param>
/// <param name="localMoveAnimationFactor">How high the element hops.</param>
/// <param name="duration">How many seconds the element moves up. Coming down takes half of that time.</param>
public sealed record WiggleAnimationConfig(
    string mapElementConfig, float scaleAnimationFactor, float localMoveAnimationFactor, float duration);

public sealed class EngineWiggleAnimationRepository : MapFeatureRepository<WiggleAnimationConfig>
{
    public List<WiggleAnimationConfig> wiggleAnimationConfig = [];

    protected override IEnumerable<(string, WiggleAnimationConfig)> Rows() =>
        wiggleAnimationConfig.Select(row => (row.mapElementConfig, row));
}

/// <summary>Lets an element hop, squash and stretch when the player begins to hold it. Only one element wiggles at a time.</summary>
public sealed class EngineWiggleAnimationService(MapWorld world) : MapFeatureService<EngineWiggleAnimationRepository>(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
    [
        SystemFrom(() => new HostEngineSetterSystem<HostEngineWiggleAnimationData>(World)),
        SystemFrom(() => new EngineWiggleAnimationSystem(World, Repository)),
    ];

    protected override void AddComponents() => World.AddToListed<EngineBinding<HostEngineWiggleAnimationData>>(Repository);

    public void TurnOnWiggleAnimation(string element) => DataOf(element)?.turnOnWiggleAnimation = true;
    public void TurnOffWiggleAnimation(string element) => DataOf(element)?.turnOnWiggleAnimation = false;

    HostEngineWiggleAnimationData? DataOf(string element) =>
        World.Get<EngineComponent>(element).GetComponent<HostEngineWiggleAnimationData>();

    sealed class EngineWiggleAnimationSystem(MapWorld world, EngineWiggleAnimationRepository repository)
        : BoundSystem<HostEngineWiggleAnimationData>(world, typeof(SelectionComponent))
    {
        const float Squash = .1f, PauseSeconds = .3f;

        Tween? runningWiggle;

        /// <summary>On the way up, the element is first squashed, then stretched. On the way down, it gets its normal shape back.</summary>
        protected override void Update(Entity entity, HostEngineWiggleAnimationData data)
        {
            bool beginsToHold = World.Get<SelectionComponent>(entity).SelectionState == SelectionState.SelectionStarted;
            if (!beginsToHold || !data.turnOnWiggleAnimation) return;
            if (runningWiggle is { IsOver: false }) return;

            var (_, stretch, hopHeight, secondsUp) = repository.GetConfigFromFeatureRepository(entity.Name);
            var item = data.itemTransform;
            item.StopMotion(typeof(SpawnAnimationConfig), complete: true);  // ends the hop of an item that has just appeared

            var ground = item.Position;
            var top = ground + Vector3.UnitY * hopHeight;
            var normalScale = item.Scale;
            var squashedScale = normalScale with { Y = normalScale.Y * (1 - Squash) };
            var stretchedScale = normalScale with { Y = normalScale.Y * (1 + stretch) };
            var halfTime = secondsUp / 2;

            // The stretch isn't finished when the way down begins. From then on, the return to the normal scale replaces the stretch.
            runningWiggle = item.Sequence()
                .At(0, item.MoveTo(top, secondsUp))
                .At(0, item.ScaleTo(squashedScale, halfTime))
                .At(halfTime, item.ScaleTo(stretchedScale, secondsUp))
                .At(secondsUp, item.MoveTo(ground, halfTime))
                .At(secondsUp, item.ScaleTo(normalScale, halfTime))
                .At(secondsUp + PauseSeconds, () => { });  // the next wiggle waits until here
        }
    }
}

/// <summary>One particle effect. Its position and scale are relative to the element's object.</summary>
public sealed record SpawnEffectConfig(Vector3 position, Vector3 scale);

public sealed record MapElementToSpawnEffectConfigPair(string mapElementConfig, List<SpawnEffectConfig> spawnEffectConfig);

public sealed class EngineSpawnEffectRepository : MapFeatureRepository<List<SpawnEffectConfig>>
{
    public List<MapElementToSpawnEffectConfigPair> mapElementToSpawnEffectConfigs = [];

    protected override IEnumerable<(string, List<SpawnEffectConfig>)> Rows() =>
        mapElementToSpawnEffectConfigs.Select(row => (row.mapElementConfig, row.spawnEffectConfig));
}

/// <summary>Plays particle effects and a sound at an element when the player has chosen its look in a scene.</summary>
public interface IEngineSpawnEffectService : IEngineService
{
    /// <summary>Plays the effects and the sound. <see cref="SpawnEffectActionFiller"/> sets it while the map's scene is open.</summary>
    Action<SceneObject, List<SpawnEffectConfig>>? PlaySpawnAnimation { get; set; }

    void PlaySpawnEffect(string elementName);
}

public sealed class EngineSpawnEffectService(MapWorld world)
    : MapFeatureService<EngineSpawnEffectRepository>(world), IEngineSpawnEffectService
{
    public Action<SceneObject, List<SpawnEffectConfig>>? PlaySpawnAnimation { get; set; }

    public void PlaySpawnEffect(string elementName)
    {
        if (!Repository.Contains(elementName))
        {
            Run.Current.Note($"Couldn't find {elementName} on EngineSpawnEffectRepository");
            return;
        }
        var sceneObject = World.Get<EngineComponent>(elementName).HostEngineContainer?.Object;
        if (sceneObject == null) return;  // the element isn't shown now
        PlaySpawnAnimation?.Invoke(sceneObject, Repository.GetConfigFromFeatureRepository(elementName));
    }
}
