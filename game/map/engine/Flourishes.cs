using System.Numerics;

namespace Wemble.Map;

/// <param name="duration">Of the way up, and again of the way down.</param>
public sealed record SpawnAnimationConfig(string mapElementConfig, float duration, float moveDistance);

public sealed class EngineSpawnAnimationRepository : MapFeatureRepository<SpawnAnimationConfig>
{
    public List<SpawnAnimationConfig> spawnAnimationConfig = [];

    protected override IEnumerable<(string, SpawnAnimationConfig)> Rows() => spawnAnimationConfig.Select(row => (row.mapElementConfig, row));
}

/// <summary>A new look rises a little and settles.</summary>
public sealed class EngineSpawnAnimationService(MapWorld world, MapStage stage) : MapFeatureService<EngineSpawnAnimationRepository>(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
        [Kind(() => new HostEngineSetterSystem<HostEngineSpawnAnimationData>(World)), Kind(() => new EngineSpawnAnimationSystem(World, Repository, stage))];

    protected override void Attach() => World.Attach<EngineBinding<HostEngineSpawnAnimationData>>(Repository);

    public void TurnOnSpawnAnimation(string element) => DataOf(element)?.turnOnSpawnAnimation = true;
    public void TurnOffSpawnAnimation(string element) => DataOf(element)?.turnOnSpawnAnimation = false;

    HostEngineSpawnAnimationData? DataOf(string element) => World.Get<EngineComponent>(element).GetComponent<HostEngineSpawnAnimationData>();

    sealed class EngineSpawnAnimationSystem(MapWorld world, EngineSpawnAnimationRepository rows, MapStage stage)
        : BoundSystem<HostEngineSpawnAnimationData>(world, typeof(EngineComponent))
    {
        protected override void Update(Entity entity, HostEngineSpawnAnimationData data)
        {
            if (!data.turnOnSpawnAnimation || !stage.IsShowing) return;
            var (row, item) = (rows.GetConfigFromFeatureRepository(entity.Name), data.itemTransform);
            item.Sequence().Then(item.MoveTo(item.Position + Vector3.UnitY * row.moveDistance, row.duration).With(Ease.OutQuad))
                .Then(item.MoveTo(item.Position, row.duration).With(Ease.InQuad)).Named(typeof(SpawnAnimationConfig));
        }
    }
}

/// <param name="scaleAnimationFactor">Added to its height's scale.</param>
/// <param name="localMoveAnimationFactor">How far it lifts.</param>
public sealed record WiggleAnimationConfig(string mapElementConfig, float scaleAnimationFactor, float localMoveAnimationFactor, float duration);

public sealed class EngineWiggleAnimationRepository : MapFeatureRepository<WiggleAnimationConfig>
{
    public List<WiggleAnimationConfig> wiggleAnimationConfig = [];

    protected override IEnumerable<(string, WiggleAnimationConfig)> Rows() => wiggleAnimationConfig.Select(row => (row.mapElementConfig, row));
}

/// <summary>A held element squashes, stretches and hops; one at a time.</summary>
public sealed class EngineWiggleAnimationService(MapWorld world) : MapFeatureService<EngineWiggleAnimationRepository>(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
        [Kind(() => new HostEngineSetterSystem<HostEngineWiggleAnimationData>(World)), Kind(() => new EngineWiggleAnimationSystem(World, Repository))];

    protected override void Attach() => World.Attach<EngineBinding<HostEngineWiggleAnimationData>>(Repository);

    public void TurnOnWiggleAnimation(string element) => DataOf(element)?.turnOnWiggleAnimation = true;
    public void TurnOffWiggleAnimation(string element) => DataOf(element)?.turnOnWiggleAnimation = false;

    HostEngineWiggleAnimationData? DataOf(string element) => World.Get<EngineComponent>(element).GetComponent<HostEngineWiggleAnimationData>();

    sealed class EngineWiggleAnimationSystem(MapWorld world, EngineWiggleAnimationRepository rows)
        : BoundSystem<HostEngineWiggleAnimationData>(world, typeof(SelectionComponent))
    {
        const float Squash = .1f, RestSeconds = .3f;

        Tween? running;

        protected override void Update(Entity entity, HostEngineWiggleAnimationData data)
        {
            if (World.Get<SelectionComponent>(entity).SelectionState != SelectionState.SelectionStarted) return;
            if (!data.turnOnWiggleAnimation || running is { IsOver: false }) return;
            var (_, stretch, lift, seconds) = rows.GetConfigFromFeatureRepository(entity.Name);
            var item = data.itemTransform;
            item.StopMotion(typeof(SpawnAnimationConfig), complete: true);  // or it would come to rest in the air
            var (place, size) = (item.Position, item.Scale);
            running = item.Sequence()
                .At(0, item.MoveTo(place + Vector3.UnitY * lift, seconds))
                .At(0, item.ScaleTo(size with { Y = size.Y * (1 - Squash) }, seconds / 2))
                .At(seconds / 2, item.ScaleTo(size with { Y = size.Y * (1 + stretch) }, seconds))
                .At(seconds, item.MoveTo(place, seconds / 2))
                .At(seconds, item.ScaleTo(size, seconds / 2))
                .At(seconds + RestSeconds, () => { });
        }
    }
}

/// <summary>One burst, in the space of the element's object.</summary>
public sealed record SpawnEffectConfig(Vector3 position, Vector3 scale);

public sealed record MapElementToSpawnEffectConfigPair(string mapElementConfig, List<SpawnEffectConfig> spawnEffectConfig);

public sealed class EngineSpawnEffectRepository : MapFeatureRepository<List<SpawnEffectConfig>>
{
    public List<MapElementToSpawnEffectConfigPair> mapElementToSpawnEffectConfigs = [];

    protected override IEnumerable<(string, List<SpawnEffectConfig>)> Rows() =>
        mapElementToSpawnEffectConfigs.Select(row => (row.mapElementConfig, row.spawnEffectConfig));
}

/// <summary>Bursts and the sound of creation over an element.</summary>
public interface IEngineSpawnEffectService : IEngineService
{
    /// <summary>Set by the scene, which knows what the bursts look like.</summary>
    Action<SceneObject, List<SpawnEffectConfig>>? PlaySpawnAnimation { get; set; }

    void PlaySpawnEffect(string element);
}

public sealed class EngineSpawnEffectService(MapWorld world) : MapFeatureService<EngineSpawnEffectRepository>(world), IEngineSpawnEffectService
{
    public Action<SceneObject, List<SpawnEffectConfig>>? PlaySpawnAnimation { get; set; }

    public void PlaySpawnEffect(string element)
    {
        if (!Repository.Contains(element)) Run.Current.Note($"Couldn't find {element} on EngineSpawnEffectRepository");
        else if (World.Get<EngineComponent>(element).HostEngineContainer is { } container)
            PlaySpawnAnimation?.Invoke(container.Object, Repository.GetConfigFromFeatureRepository(element));
    }
}
