using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// A robot that the player can win in the season pass. Each time the map opens, it is in a random place. The file is
/// content/data/RandomWonderingBehaviour.json.
/// </summary>
public sealed class RandomWonderingBehaviour
{
    public string Element = "";

    /// <summary>
    /// The step of the pass that has this robot as its premium reward. Until the player has claimed it, the robot stays in its place.
    /// </summary>
    public int VipStep;
    public List<WonderingAnimationModel> allWonderingAnimationModels = [];

    public static List<RandomWonderingBehaviour> All =>
        Run.Current.Get<Assets>().Load<List<RandomWonderingBehaviour>>("data/RandomWonderingBehaviour") ?? [];

    static MapServices Map => MapServices.Current;

    /// <summary>Moves the robot to one of its places.</summary>
    internal void DoWondering(Random random)
    {
        if (allWonderingAnimationModels.Count == 0) return;
        if (!SeasonPassPref.IsVipRewardClaimed(VipStep) || !Map.Visibility.IsVisible(Element)) return;
        var pose = allWonderingAnimationModels[random.Next(allWonderingAnimationModels.Count)];
        TownChanges.Place(Element, MapSpace.ToWorld(pose.X, pose.Y), pose.LooksLeft ? Facing.Left : Facing.Right);
        Map.Animation.SetAnimation(Element, pose.animationName);
    }

    /// <summary>Moves the robot to its original place, because scenes expect it there.</summary>
    internal void ReturnHome()
    {
        var home = Map.Config<MovementRepository>().GetConfigFromFeatureRepository(Element).home;
        TownChanges.Place(Element, home, Facing.Right);
        Map.Animation.SetAnimationToDefault(Element);
    }
}

/// <summary>A place on the map, measured in tiles, and the animation that the robot plays there.</summary>
public sealed record WonderingAnimationModel(float X, float Y, bool LooksLeft, string animationName);
