using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// Pigeons and the hedgehog are somewhere else at each visit, and so are prizes that live. During a scene all are at home.
/// </summary>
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
        if (MetaContainer.ScenarioPlayer!.Playing != null) yield break;
        DoWonderingForAllEntities();
        foreach (var prize in RandomWonderingBehaviour.All) prize.DoWondering(Run.Show);
    }

    public void DoWonderingForAllEntities() => elements.ForEach(Map.Wondering.DoWondering);

    public void UndoWonderingForAllEntities()
    {
        elements.FindAll(Map.Wondering.IsWondering).ForEach(Map.Wondering.UndoWondering);
        foreach (var prize in RandomWonderingBehaviour.All) prize.GoHome();
    }
}
