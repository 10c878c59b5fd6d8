using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>The town as a step leaves it, at once and without anything to see or hear.</summary>
public static class StepEnd
{
    static MapServices Map => MapServices.Current;

    /// <summary>Those who leave whenever the map changes.</summary>
    internal static List<string> Guests => Map.Config<HideInMapSwitchRepository>().mapElements;

    /// <summary>
    /// For the developers' fast forward: the map changes without a cover, and a choice takes the first look. Stores nothing.
    /// </summary>
    public static void Apply(Step step)
    {
        if (step.MapSwitch && Map.Activation.GetCurrentActiveMap() != step.MapId)
        {
            if (step.SwitchScenarioMap) ScenarioMap.LastMapId = step.MapId;
            Map.Activation.SwitchMap(step.MapId);
            Guests.ForEach(guest => Map.Visibility.SetVisibleState(guest, false));
        }
        if (step.ElementDynamicConfig is { } chosen)
        {
            Map.Visibility.SetVisibleState(chosen, true);
            Map.Variation.SetVariation(chosen, LooksOf(chosen)[0]);
        }
        ApplyToElements(step);
    }

    /// <summary>What the picker offers: never the ruin.</summary>
    internal static List<int> LooksOf(string element) =>
        [.. Map.Config<SelectionRepository>().GetConfigFromFeatureRepository(element).selectionElementConfigs.Select(look => look.variationElementConfig.index)];

    /// <summary>In the order in which they would have ended.</summary>
    internal static void ApplyToElements(Step step)
    {
        ShowAndHide(step);
        foreach (var move in step.CharacterMoveInfos)
        {
            ShowWalker(step, move);
            Put(move.EntityConfig, move.CharacterEndPos, move.IgnoreRotation ? null : move.CharacterEndRotaion);
            if (move.HasStartPos) Map.Animation.SetAnimation(move.EntityConfig, "Idle");
        }
        foreach (var info in step.CharacterAnimationInfos.OrderBy(info => info.CharacterAnimationDelay + info.AnimationRealDuration)) EndAnimation(info);
        foreach (var change in step.StaticItemConfigs.OrderBy(change => change.Delay))
        {
            BeginChange(change);
            EndChange(change);
        }
        Claim(step);
    }

    internal static void ShowAndHide(Step step)
    {
        foreach (string element in step.CharacterElementShowList) Map.Visibility.SetVisibleState(element, true);
        foreach (string element in step.CharacterElementHideList) Map.Visibility.SetVisibleState(element, false);
    }

    internal static void ShowWalker(Step step, CharacterMoveInfo move)
    {
        if (!step.CharacterElementHideList.Contains(move.EntityConfig)) Map.Visibility.SetVisibleState(move.EntityConfig, true);
    }

    /// <param name="rotation">Null: they keep their facing.</param>
    internal static void Put(string element, Vector3 place, Vector3? rotation)
    {
        Map.Movement.StartMove(element, place, place, IMovementService.AtOnce);
        if (rotation is { } facing) Map.Rotation.StartRotate(element, facing, facing, IMovementService.AtOnce);
    }

    internal static void EndAnimation(CharacterAnimationInfo info)
    {
        if (info.HasFinishedAnimation) Map.Animation.SetAnimation(info.MapElementConfig, info.CharacterFinishedAnimationV2);
        else Map.Animation.SetAnimationToDefault(info.MapElementConfig);
    }

    internal static void BeginChange(StaticItemConfig change)
    {
        if (change.MapItemConfig is { } item)
        {
            EventMapItemPrefs.ClaimState(item, change.StateIndex);
            EventMapItemPrefs.ClaimState(item, change.EndStateIndex);
        }
        if (change is { MapElementConfig: { } element, VariationElementConfig: > 0 }) Map.Variation.SetVariation(element, change.VariationElementConfig);
    }

    internal static void EndChange(StaticItemConfig change)
    {
        if (change.MapElementConfig is not { } element) return;
        if (change.EndVariationElementConfig > 0) Map.Variation.SetVariation(element, change.EndVariationElementConfig);
        if (change.HasVisible) Map.Visibility.SetVisibleState(element, change.Visible);
    }

    internal static void Claim(Step step)
    {
        foreach (var claim in step.ClaimInfos) Map.Claim.SetClaim(claim.MapElementConfig, claim.VariationElementConfig, true);
    }

    /// <summary>Every element that the step changes by name.</summary>
    internal static IEnumerable<string> Touched(Step step) => step.CharacterElementShowList.Concat(step.CharacterElementHideList)
        .Concat(step.CharacterMoveInfos.Select(move => move.EntityConfig))
        .Concat(step.CharacterAnimationInfos.Select(info => info.MapElementConfig))
        .Concat(step.ClaimInfos.Select(claim => claim.MapElementConfig))
        .Concat(step.StaticItemConfigs.Select(change => change.MapElementConfig).Append(step.ElementDynamicConfig).OfType<string>())
        .Distinct();
}
