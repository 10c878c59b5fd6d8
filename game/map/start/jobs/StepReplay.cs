using Wemble.Meta;

namespace Wemble.Map;

/// <summary>Leaves the elements as played steps left them. A choice keeps the look that the element had when the replay began.</summary>
/// <param name="only">The elements that may change; null: all.</param>
sealed class StepReplay(IReadOnlySet<string>? only = null)
{
    readonly MapServices map = MapServices.Current;
    readonly Dictionary<string, int> chosen =
        MapServices.Current.World.All.ToDictionary(entity => entity.Name, entity => MapServices.Current.Variation.GetCurrentVariationIndex(entity.Name));

    public void Play(IEnumerable<Step> steps)
    {
        foreach (var step in steps)
        {
            if (step.ElementDynamicConfig is { } element && MayChange(element)) Choose(element);
            if (step.MapSwitch) Travel(step);
            StepEnd.ApplyToElements(only == null ? step : Narrowed(step));
        }
    }

    bool MayChange(string? element) => only == null || element != null && only.Contains(element);

    void Travel(Step step)
    {
        if (step.SwitchScenarioMap) ScenarioMap.SetMapIdAvailable(step.MapId, true);
        foreach (string guest in StepEnd.Guests.Where(MayChange)) map.Visibility.SetVisibleState(guest, false);
    }

    void Choose(string element)
    {
        map.Visibility.SetVisibleState(element, true);
        map.Variation.SetVariation(element, map.Config<SelectionRepository>().GetConfigFromFeatureRepository(element).LookFor(chosen[element]));
    }

    Step Narrowed(Step step) => new()
    {
        CharacterElementShowList = step.CharacterElementShowList.FindAll(MayChange),
        CharacterElementHideList = step.CharacterElementHideList.FindAll(MayChange),
        CharacterMoveInfos = step.CharacterMoveInfos.FindAll(move => MayChange(move.EntityConfig)),
        CharacterAnimationInfos = step.CharacterAnimationInfos.FindAll(info => MayChange(info.MapElementConfig)),
        StaticItemConfigs = step.StaticItemConfigs.FindAll(change => MayChange(change.MapElementConfig)),
        ClaimInfos = step.ClaimInfos.FindAll(claim => MayChange(claim.MapElementConfig)),
    };
}
