using System.Numerics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>Pigeons and the hedgehog are somewhere else at each visit, and so are prizes that live. During a scene the first are at home.</summary>
public sealed class WonderingAnimationHandler : Component
{
    List<string> elements = [];

    static MapServices Map => MapServices.Current;

    protected override void Created() => MetaContainer.WonderingAnimationHandler = this;
    protected override void Started() => Begin(PoseWhenBuilt());

    IEnumerator<Wait> PoseWhenBuilt()
    {
        while (!Map.Initializer.IsInitialized) yield return Wait.Frame;
        elements = [.. Map.Config<WonderingAnimationRepository>().wonderingAnimationConfigs.Select(row => row.mapElementConfig)];
        if (MetaContainer.ScenarioPlayer!.Playing == null) DoWonderingForAllEntities();
        foreach (var prize in RandomWonderingBehaviour.All) prize.DoWondering(Run.Show);
    }

    public void DoWonderingForAllEntities() => elements.ForEach(Map.Wondering.DoWondering);

    public void UndoWonderingForAllEntities() => elements.FindAll(Map.Wondering.IsWondering).ForEach(Map.Wondering.UndoWondering);
}

/// <summary>A prize of the season pass that takes one of its poses when the map opens: content/data/RandomWonderingBehaviour.json.</summary>
public sealed class RandomWonderingBehaviour
{
    public string Element = "";

    /// <summary>The step of the pass whose premium reward it is. Until that is claimed, it stays where it was put.</summary>
    public int VipStep;
    public List<WonderingAnimationModel> allWonderingAnimationModels = [];

    public static List<RandomWonderingBehaviour> All => Run.Current.Get<Assets>().Load<List<RandomWonderingBehaviour>>("data/RandomWonderingBehaviour") ?? [];

    internal void DoWondering(Random chance)
    {
        if (allWonderingAnimationModels.Count == 0 || !SeasonPassPref.IsVipRewardClaimed(VipStep)) return;
        var pose = allWonderingAnimationModels[chance.Next(allWonderingAnimationModels.Count)];
        StepEnd.Put(Element, MapSpace.ToWorld(pose.Tile.X, pose.Tile.Y), pose.LooksLeft ? Facing.Left : Facing.Right);
        MapServices.Current.Animation.SetAnimation(Element, pose.animationName);
    }
}

public sealed record WonderingAnimationModel(Vector2 Tile, bool LooksLeft, string animationName);
