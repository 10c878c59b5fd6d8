using System.Numerics;

namespace Wemble.Map;

public readonly record struct TaskValues(int Day, int Task);

public readonly record struct TaskDuration(TaskValues startTask, TaskValues EndTask);

public readonly record struct TransformData(Vector3 Position, Vector3 RotationAxis);

public sealed record WonderingPose(TransformData TransformData, string Animation);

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

    protected override IEnumerable<(string, WonderingAnimationConfig)> Rows() => wonderingAnimationConfigs.Select(row => (row.mapElementConfig, row));
}

public sealed class EntityDoesntWondering : Exception;

/// <summary>Puts an element into one of its poses, by chance, and back to where it was before the first.</summary>
public interface IWonderingAnimationService : IFundamentalService
{
    void DoWondering(string element);

    /// <exception cref="EntityDoesntWondering">It is in no pose.</exception>
    void UndoWondering(string element);
    bool IsWondering(string element);
}

public sealed class WonderingAnimationService(MapWorld world, IMovementService movement, IRotationService rotation, IAnimationService animation)
    : MapFeatureService<WonderingAnimationRepository>(world), IWonderingAnimationService
{
    readonly Dictionary<string, TransformData> homes = [];

    public void DoWondering(string element)
    {
        var row = Repository.GetConfigFromFeatureRepository(element);
        if (!row.hasWonderingAnimation) return;
        homes.TryAdd(element, PlaceOf(element));
        var pose = OneOf((row.hasSpecialPosesInTime ? OneOf(row.wonderingSubConfigs) : row.defaultWonderingAnimationSubConfig).WonderingPoses);
        Put(element, pose.TransformData);
        animation.SetAnimation(element, pose.Animation);
    }

    public void UndoWondering(string element)
    {
        if (!homes.Remove(element, out var home)) throw new EntityDoesntWondering();
        Put(element, home);
        animation.SetAnimationToDefault(element);
    }

    public bool IsWondering(string element) => homes.ContainsKey(element);

    static T OneOf<T>(List<T> choices) => choices[Run.Current.VisualRandom.Next(choices.Count)];

    TransformData PlaceOf(string element) => new(movement.GetEntityCurrentPosition(element), rotation.GetCurrentRotation(element));

    void Put(string element, TransformData to)
    {
        var from = PlaceOf(element);
        movement.StartMove(element, from.Position, to.Position, IMovementService.AtOnce);
        rotation.StartRotate(element, from.RotationAxis, to.RotationAxis, IMovementService.AtOnce);
    }
}
