using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Gives elements something to do between the story's scenes. An element gets a random pose, that is, a place and an animation. Before the
/// next scene it returns to its earlier place. In the names, "wondering" means "wandering".
/// </summary>
public interface IWonderingAnimationService : IFundamentalService
{
    void DoWondering(string element);

    /// <exception cref="EntityDoesntWondering">The element has no pose that could be undone.</exception>
    void UndoWondering(string element);
    bool IsWondering(string element);
}

public readonly record struct TaskValues(int Day, int Task);

public readonly record struct TaskDuration(TaskValues startTask, TaskValues EndTask);

/// <param name="RotationAxis">The rotation as three angles, see <see cref="Facing"/>.</param>
public readonly record struct TransformData(Vector3 Position, Vector3 RotationAxis);

public sealed record WonderingPose(TransformData TransformData, string Animation);

/// <summary>A list of poses. The element gets a random one of them. The game doesn't use the other values.</summary>
public sealed class WonderingAnimationSubConfig
{
    public bool hasToHideDuration = true;
    public TaskDuration TaskDuration = new(default, new(int.MaxValue, int.MaxValue));
    public List<WonderingPose> WonderingPoses = [];
}

public sealed class WonderingAnimationConfig
{
    public string mapElementConfig = "";
    public bool hasWonderingAnimation, hasSpecialPosesInTime;
    public WonderingAnimationSubConfig defaultWonderingAnimationSubConfig = new();
    public List<WonderingAnimationSubConfig> wonderingSubConfigs = [];
}

public sealed class WonderingAnimationRepository : MapFeatureRepository<WonderingAnimationConfig>
{
    public List<WonderingAnimationConfig> wonderingAnimationConfigs = [];

    protected override IEnumerable<(string, WonderingAnimationConfig)> Rows() =>
        wonderingAnimationConfigs.Select(row => (row.mapElementConfig, row));
}

public sealed class EntityDoesntWondering : Exception;

public sealed class WonderingAnimationService(
    MapWorld world, IMovementService movement, IRotationService rotation, IAnimationService animation)
    : MapFeatureService<WonderingAnimationRepository>(world), IWonderingAnimationService
{
    /// <summary>Where each wandering element stands in the story.</summary>
    readonly Dictionary<string, TransformData> placesInStory = [];

    /// <summary>Lets the element wander: puts it at a random place, where it does something until the next scene of the story.</summary>
    public void DoWondering(string element)
    {
        var config = Repository.GetConfigFromFeatureRepository(element);
        if (!config.hasWonderingAnimation) return;

        // Remember where the element stands in the story: UndoWondering() puts it back there before the next scene.
        bool isAlreadyWandering = IsWondering(element);
        if (!isAlreadyWandering) placesInStory.Add(element, PlaceOf(element));

        bool hasSeveralLists = config.hasSpecialPosesInTime;
        var list = hasSeveralLists ? ChooseRandom(config.wonderingSubConfigs) : config.defaultWonderingAnimationSubConfig;
        var pose = ChooseRandom(list.WonderingPoses);
        PutAt(element, pose.TransformData);
        animation.SetAnimation(element, pose.Animation);
    }

    public void UndoWondering(string element)
    {
        if (!placesInStory.Remove(element, out var placeInStory)) throw new EntityDoesntWondering();
        PutAt(element, placeInStory);
        animation.SetAnimationToDefault(element);
    }

    public bool IsWondering(string element) => placesInStory.ContainsKey(element);

    static T ChooseRandom<T>(List<T> choices) => choices[Run.Current.VisualRandom.Next(choices.Count)];

    TransformData PlaceOf(string element) => new(movement.GetEntityCurrentPosition(element), rotation.GetCurrentRotation(element));

    void PutAt(string element, TransformData place)
    {
        var current = PlaceOf(element);
        movement.StartMove(element, current.Position, place.Position, IMovementService.AtOnce);
        rotation.StartRotate(element, current.RotationAxis, place.RotationAxis, IMovementService.AtOnce);
    }
}
