using System.Numerics;

namespace Wemble.Map;

// The features in this file copy an element's state to its scene object, whenever the state changes or the element gets another object.

public sealed class EngineMovementService(MapWorld world, MapStage stage) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
    [
        SystemFrom(() => new HostEngineSetterSystem<HostEngineMovementData>(World)),
        SystemFrom(() => new EngineMovementSystem(World, stage)),
    ];

    protected override void AddComponents() => World.AddToListed<EngineBinding<HostEngineMovementData>>(World.Config<MovementRepository>());

    sealed class EngineMovementSystem(MapWorld world, MapStage stage) : BoundSystem<HostEngineMovementData>(world,
        typeof(EngineComponent), typeof(MovementComponent), typeof(EngineBinding<HostEngineMovementData>))
    {
        /// <summary>In the last step of a movement, the speed is already 0, but the element still moves by up to this distance.</summary>
        const float SpeedTolerance = .45f;

        /// <summary>Puts the element's object at the element's position.</summary>
        protected override void Update(Entity entity, HostEngineMovementData data)
        {
            var movement = World.Get<MovementComponent>(entity);
            if (movement.CurrentPos is not { } newPosition) return;
            var container = World.Get<EngineComponent>(entity).HostEngineContainer!;
            float distance = Vector3.Distance(newPosition, data.movementTransform.WorldPosition);
            float longestStep = movement.Speed + SpeedTolerance;  // the speed is the distance of one physics step
            bool hasJumped = distance > longestStep;
            if (hasJumped && stage.IsShowing && container.IsPlaced) container.FadeToNewPlace();
            data.movementTransform.WorldPosition = newPosition;
        }
    }
}

public sealed class EngineRotationService(MapWorld world) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
        [SystemFrom(() => new HostEngineSetterSystem<HostEngineRotationData>(World)), SystemFrom(() => new EngineRotationSystem(World))];

    protected override void AddComponents() => World.AddToListed<EngineBinding<HostEngineRotationData>>(World.Config<RotationRepository>());

    sealed class EngineRotationSystem(MapWorld world) : BoundSystem<HostEngineRotationData>(world,
        typeof(EngineComponent), typeof(RotationComponent), typeof(EngineBinding<HostEngineRotationData>))
    {
        protected override void Update(Entity entity, HostEngineRotationData data)
        {
            var rotation = World.Get<RotationComponent>(entity).CurrentAxis;
            if (rotation != null) data.SetRotation(rotation.Value);
        }
    }
}

/// <summary>The elements whose scene objects have animations, but aren't puppets.</summary>
public sealed class EngineAnimationRepository : MapElementList
{
    public List<string> mapElementsConfigs = [];

    protected override IEnumerable<string> Elements() => mapElementsConfigs;
}

public sealed class EngineAnimationService(MapWorld world) : MapFeatureService<EngineAnimationRepository>(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
        [SystemFrom(() => new HostEngineSetterSystem<HostEngineAnimationData>(World)), SystemFrom(() => new EngineAnimationSystem(World))];

    protected override void AddComponents() => World.AddToListed<EngineBinding<HostEngineAnimationData>>(Repository);

    sealed class EngineAnimationSystem(MapWorld world)
        : BoundSystem<HostEngineAnimationData>(world, typeof(AnimationComponent), typeof(EngineBinding<HostEngineAnimationData>))
    {
        protected override void Update(Entity entity, HostEngineAnimationData data)
        {
            var component = World.Find<AnimationComponent>(entity);
            if (component != null) data.Play(component.CurrentAnimation);
        }
    }
}

/// <summary>The elements whose scene objects are puppets.</summary>
public sealed class EngineSkeletonRepository : MapElementList
{
    public List<string> skeletonMapElementsCollection = [];

    protected override IEnumerable<string> Elements() => skeletonMapElementsCollection;
}

public sealed class EngineSkeletonService(MapWorld world) : MapFeatureService<EngineSkeletonRepository>(world), IEngineService
{
    /// <summary>The puppet's track for the element's animation. Short additions such as a greeting use a higher track.</summary>
    public const int Track = 1;

    public override IReadOnlyList<SystemKind> Systems =>
        [SystemFrom(() => new HostEngineSetterSystem<HostEngineSkeletonData>(World)), SystemFrom(() => new EngineSkeletonSystem(World))];

    protected override void AddComponents() => World.AddToListed<EngineBinding<HostEngineSkeletonData>>(Repository);

    sealed class EngineSkeletonSystem(MapWorld world)
        : BoundSystem<HostEngineSkeletonData>(world, typeof(AnimationComponent), typeof(EngineBinding<HostEngineSkeletonData>))
    {
        const double TransitionSeconds = .15;

        /// <summary>Called when the element gets another animation or another scene object. Plays the animation in a loop.</summary>
        protected override void Update(Entity entity, HostEngineSkeletonData data)
        {
            var component = World.Find<AnimationComponent>(entity);
            if (component == null || component.CurrentIndex < 0) return;

            // Find the animation by its name, because the variants of an element may be different puppets.
            var puppet = data.skeletonAnimation;
            string? animation = puppet.Animations.FirstOrDefault(
                name => name.Equals(component.CurrentAnimation, StringComparison.OrdinalIgnoreCase));
            if (animation == null) return;

            bool isVisible = World.Get<EngineComponent>(entity).HostEngineContainer!.IsPlaced;
            puppet.Clear(fadeSeconds: isVisible ? TransitionSeconds : 0);
            puppet.Play(animation, loop: true, Track);
        }
    }
}
