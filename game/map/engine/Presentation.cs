using System.Numerics;

namespace Wemble.Map;

// These copy an element's state to its object whenever either of them changes. None decides anything.

public sealed class EngineMovementService(MapWorld world, MapStage stage) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
        [Kind(() => new HostEngineSetterSystem<HostEngineMovementData>(World)), Kind(() => new EngineMovementSystem(World, stage))];

    protected override void Attach() => World.Attach<EngineBinding<HostEngineMovementData>>(World.Config<MovementRepository>());

    sealed class EngineMovementSystem(MapWorld world, MapStage stage) : BoundSystem<HostEngineMovementData>(world,
        typeof(EngineComponent), typeof(MovementComponent), typeof(EngineBinding<HostEngineMovementData>))
    {
        /// <summary>Nothing walks, drives or flies so far in one step.</summary>
        const float LongestStep = .45f;

        protected override void Update(Entity entity, HostEngineMovementData data)
        {
            var move = World.Get<MovementComponent>(entity);
            if (move.CurrentPos is not { } place) return;
            var container = World.Get<EngineComponent>(entity).HostEngineContainer!;
            bool isPut = Vector3.Distance(place, data.movementTransform.WorldPosition) > LongestStep + move.Speed;
            if (isPut && stage.IsShowing && container.IsSettled) container.Jump();
            data.movementTransform.WorldPosition = place;
        }
    }
}

public sealed class EngineRotationService(MapWorld world) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
        [Kind(() => new HostEngineSetterSystem<HostEngineRotationData>(World)), Kind(() => new EngineRotationSystem(World))];

    protected override void Attach() => World.Attach<EngineBinding<HostEngineRotationData>>(World.Config<RotationRepository>());

    sealed class EngineRotationSystem(MapWorld world) : BoundSystem<HostEngineRotationData>(world,
        typeof(EngineComponent), typeof(RotationComponent), typeof(EngineBinding<HostEngineRotationData>))
    {
        protected override void Update(Entity entity, HostEngineRotationData data)
        {
            if (World.Get<RotationComponent>(entity).CurrentAxis is { } axis) data.Turn(axis);
        }
    }
}

/// <summary>The elements whose objects have clips.</summary>
public sealed class EngineAnimationRepository : MapElementList
{
    public List<string> mapElementsConfigs = [];

    protected override IEnumerable<string> Elements() => mapElementsConfigs;
}

public sealed class EngineAnimationService(MapWorld world) : MapFeatureService<EngineAnimationRepository>(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
        [Kind(() => new HostEngineSetterSystem<HostEngineAnimationData>(World)), Kind(() => new EngineAnimationSystem(World))];

    protected override void Attach() => World.Attach<EngineBinding<HostEngineAnimationData>>(Repository);

    sealed class EngineAnimationSystem(MapWorld world)
        : BoundSystem<HostEngineAnimationData>(world, typeof(AnimationComponent), typeof(EngineBinding<HostEngineAnimationData>))
    {
        protected override void Update(Entity entity, HostEngineAnimationData data)
        {
            if (World.Find<AnimationComponent>(entity) is { } state) data.Play(state.CurrentAnimation);
        }
    }
}

/// <summary>The elements whose objects are puppets.</summary>
public sealed class EngineSkeletonRepository : MapElementList
{
    public List<string> skeletonMapElementsCollection = [];

    protected override IEnumerable<string> Elements() => skeletonMapElementsCollection;
}

public sealed class EngineSkeletonService(MapWorld world) : MapFeatureService<EngineSkeletonRepository>(world), IEngineService
{
    /// <summary>What the element plays. A greeting or a blink goes on a higher one.</summary>
    public const int Track = 1;

    public override IReadOnlyList<SystemKind> Systems =>
        [Kind(() => new HostEngineSetterSystem<HostEngineSkeletonData>(World)), Kind(() => new EngineSkeletonSystem(World))];

    protected override void Attach() => World.Attach<EngineBinding<HostEngineSkeletonData>>(Repository);

    sealed class EngineSkeletonSystem(MapWorld world)
        : BoundSystem<HostEngineSkeletonData>(world, typeof(AnimationComponent), typeof(EngineBinding<HostEngineSkeletonData>))
    {
        const double MixSeconds = .15;

        /// <summary>By name, not by number: the variants of one element may be different puppets.</summary>
        protected override void Update(Entity entity, HostEngineSkeletonData data)
        {
            if (World.Find<AnimationComponent>(entity) is not { CurrentIndex: >= 0 } state) return;
            var puppet = data.skeletonAnimation;
            if (puppet.Animations.FirstOrDefault(known => known.Equals(state.CurrentAnimation, StringComparison.OrdinalIgnoreCase)) is not { } name) return;
            puppet.Clear(mix: World.Get<EngineComponent>(entity).HostEngineContainer!.IsSettled ? MixSeconds : 0);
            puppet.Play(name, loop: true, Track);
        }
    }
}
