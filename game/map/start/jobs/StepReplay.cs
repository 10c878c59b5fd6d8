using Wemble.Meta;

namespace Wemble.Map;

/// <summary>
/// Gives the elements the state that they have after certain steps of the story, without showing the steps. Where the player chose a look,
/// the element keeps the look that it had before the replay.
/// </summary>
/// <param name="replayedElements">The elements that the replay may change. Null: it may change all.</param>
sealed class StepReplay(IReadOnlySet<string>? replayedElements = null)
{
    readonly MapServices map = MapServices.Current;

    /// <summary>The variant that each element had before the replay.</summary>
    readonly Dictionary<string, int> earlierVariations = MapServices.Current.World.All.ToDictionary(
        entity => entity.Name,
        entity => MapServices.Current.Variation.GetCurrentVariationIndex(entity.Name));

    public void Play(IEnumerable<Step> steps)
    {
        foreach (var step in steps)
        {
            string? chosenElement = step.ElementDynamicConfig;  // in this step, the player chose the look of this element
            if (chosenElement != null && MayChange(chosenElement)) RestoreChoice(chosenElement);
            if (step.MapSwitch) ReplayMapSwitch(step);
            var stepToApply = replayedElements == null ? step : WithOnlyReplayedElements(step);
            TownChanges.ApplyToElements(stepToApply);
        }
    }

    bool MayChange(string? element) => replayedElements == null || element != null && replayedElements.Contains(element);

    void RestoreChoice(string element)
    {
        map.Visibility.SetVisibleState(element, true);
        var selection = map.Config<SelectionRepository>().GetConfigFromFeatureRepository(element);
        map.Variation.SetVariation(element, selection.SelectableVariationOrFirst(earlierVariations[element]));
    }

    /// <summary>Makes the other map available, and hides the characters that disappear at a switch. The current map stays.</summary>
    void ReplayMapSwitch(Step step)
    {
        if (step.SwitchScenarioMap) ScenarioMap.SetMapIdAvailable(step.MapId, true);
        foreach (string character in TownChanges.CharactersHiddenByMapSwitch.Where(MayChange))
            map.Visibility.SetVisibleState(character, false);
    }

    /// <returns>A copy of the step that has only the changes of the replayed elements.</returns>
    Step WithOnlyReplayedElements(Step step) => new()
    {
        CharacterElementShowList = step.CharacterElementShowList.FindAll(MayChange),
        CharacterElementHideList = step.CharacterElementHideList.FindAll(MayChange),
        CharacterMoveInfos = step.CharacterMoveInfos.FindAll(move => MayChange(move.EntityConfig)),
        CharacterAnimationInfos = step.CharacterAnimationInfos.FindAll(info => MayChange(info.MapElementConfig)),
        StaticItemConfigs = step.StaticItemConfigs.FindAll(change => MayChange(change.MapElementConfig)),
        ClaimInfos = step.ClaimInfos.FindAll(claim => MayChange(claim.MapElementConfig)),
    };
}
