using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// Puts the pigeons, the hedgehog and the robots of the season pass in other places with each visit to the map. During a scene they are in
/// their original places.
/// </summary>
public sealed class WonderingAnimationHandler : Component
{
    /// <summary>The elements of the animals. For the robots see <see cref="RandomWonderingBehaviour"/>.</summary>
    List<string> animals = [];

    static MapServices Map => MapServices.Current;

    protected override void Created() => MetaContainer.WonderingAnimationHandler = this;
    protected override void Started() => Begin(PlaceWhenMapIsBuilt());

    IEnumerator<Wait> PlaceWhenMapIsBuilt()
    {
        while (!Map.Initializer.IsInitialized) yield return Wait.Frame;
        animals = [.. Map.Config<WonderingAnimationRepository>().wonderingAnimationConfigs.Select(row => row.mapElementConfig)];
        if (MetaContainer.ScenarioPlayer!.Playing != null) yield break;  // scenes expect them in their original places
        DoWonderingForAllEntities();
        foreach (var robot in RandomWonderingBehaviour.All) robot.DoWondering(Run.VisualRandom);
    }

    /// <summary>Puts the animals in other places.</summary>
    public void DoWonderingForAllEntities() => animals.ForEach(Map.Wondering.DoWondering);

    /// <summary>Puts the animals and robots back in their original places.</summary>
    public void UndoWonderingForAllEntities()
    {
        animals.FindAll(Map.Wondering.IsWondering).ForEach(Map.Wondering.UndoWondering);
        foreach (var robot in RandomWonderingBehaviour.All) robot.ReturnHome();
    }
}
