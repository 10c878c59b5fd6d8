using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// A prize of the season pass that takes one of its poses when the map opens: content/data/RandomWonderingBehaviour.json.
/// </summary>
public sealed class RandomWonderingBehaviour
{
    public string Element = "";

    /// <summary>The step of the pass whose premium reward it is. Until that is claimed, it stays where it was put.</summary>
    public int VipStep;
    public List<WonderingAnimationModel> allWonderingAnimationModels = [];

    public static List<RandomWonderingBehaviour> All => Run.Current.Get<Assets>().Load<List<RandomWonderingBehaviour>>("data/RandomWonderingBehaviour") ?? [];

    static MapServices Map => MapServices.Current;

    internal void DoWondering(Random chance)
    {
        if (allWonderingAnimationModels.Count == 0 || !SeasonPassPref.IsVipRewardClaimed(VipStep) || !Map.Visibility.IsVisible(Element)) return;
        var pose = allWonderingAnimationModels[chance.Next(allWonderingAnimationModels.Count)];
        StepEnd.Put(Element, MapSpace.ToWorld(pose.X, pose.Y), pose.LooksLeft ? Facing.Left : Facing.Right);
        Map.Animation.SetAnimation(Element, pose.animationName);
    }

    /// <summary>Where its own scene expects it.</summary>
    internal void GoHome()
    {
        StepEnd.Put(Element, Map.Config<MovementRepository>().GetConfigFromFeatureRepository(Element).home, Facing.Right);
        Map.Animation.SetAnimationToDefault(Element);
    }
}

/// <summary>A place in tiles, and what it plays there.</summary>
public sealed record WonderingAnimationModel(float X, float Y, bool LooksLeft, string animationName);
