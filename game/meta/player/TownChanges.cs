using System.Numerics;
using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// Changes the elements of the town as a step of a scene describes. The classes that play scenes use the single changes.
/// <see cref="ApplyToElements"/> makes all changes of a step at once, for skipped steps and when the town is built anew.
/// </summary>
static class TownChanges
{
    static MapServices Map => MapServices.Current;

    /// <summary>The characters that disappear whenever the map changes.</summary>
    internal static List<string> CharactersHiddenByMapSwitch => Map.Config<HideInMapSwitchRepository>().mapElements;

    /// <summary>Gives all elements the state that they have at the end of the step, and gives the player the step's prizes.</summary>
    internal static void ApplyToElements(Step step)
    {
        ShowAndHide(step);
        foreach (var move in step.CharacterMoveInfos)
        {
            ShowMovedCharacter(step, move);
            Place(move.EntityConfig, move.CharacterEndPos, move.IgnoreRotation ? null : move.CharacterEndRotaion);
            bool isWalk = move.HasStartPos;  // without a start position, the character is only placed somewhere
            if (isWalk) Map.Animation.SetAnimation(move.EntityConfig, "Idle");
        }

        // If the step changes an element several times, the latest change must win. So the changes are sorted by time.
        foreach (var info in step.CharacterAnimationInfos.OrderBy(info => info.CharacterAnimationDelay + info.AnimationRealDuration))
            EndAnimation(info);
        foreach (var change in step.StaticItemConfigs.OrderBy(change => change.Delay))
        {
            BeginChange(change);  // also lets the player choose the looks of a decoration from now on
            SetFinalLook(change);
        }
        GivePrizes(step);
    }

    internal static void ShowAndHide(Step step)
    {
        foreach (string element in step.CharacterElementShowList) Map.Visibility.SetVisibleState(element, true);
        foreach (string element in step.CharacterElementHideList) Map.Visibility.SetVisibleState(element, false);
    }

    /// <summary>A character that moves becomes visible, unless the same step hides it.</summary>
    internal static void ShowMovedCharacter(Step step, CharacterMoveInfo move)
    {
        if (!step.CharacterElementHideList.Contains(move.EntityConfig)) Map.Visibility.SetVisibleState(move.EntityConfig, true);
    }

    /// <summary>Places an element somewhere at once, without walking.</summary>
    /// <param name="rotation">If null, the element keeps its rotation.</param>
    internal static void Place(string element, Vector3 position, Vector3? rotation)
    {
        Map.Movement.StartMove(element, position, position, IMovementService.AtOnce);
        if (rotation != null) Map.Rotation.StartRotate(element, rotation.Value, rotation.Value, IMovementService.AtOnce);
    }

    internal static void EndAnimation(CharacterAnimationInfo info)
    {
        if (info.HasFinishedAnimation) Map.Animation.SetAnimation(info.MapElementConfig, info.CharacterFinishedAnimationV2);
        else Map.Animation.SetAnimationToDefault(info.MapElementConfig);
    }

    /// <summary>Gives the player the decoration that belongs to a change, and gives the changed element its first look.</summary>
    internal static void BeginChange(StaticItemConfig change)
    {
        GiveDecoration(change);
        string? element = change.MapElementConfig;
        if (element != null) SetLook(element, change.VariationElementConfig);
    }

    /// <summary>If a decoration belongs to the change, the player wins both looks of the decoration.</summary>
    static void GiveDecoration(StaticItemConfig change)
    {
        string? decoration = change.MapItemConfig;
        if (decoration == null) return;
        EventMapItemPrefs.ClaimState(decoration, change.StateIndex);
        EventMapItemPrefs.ClaimState(decoration, change.EndStateIndex);
    }

    /// <summary>Gives an element its final look and visibility.</summary>
    internal static void SetFinalLook(StaticItemConfig change)
    {
        string? element = change.MapElementConfig;
        if (element == null) return;
        SetLook(element, change.EndVariationElementConfig);
        if (change.HasVisible) Map.Visibility.SetVisibleState(element, change.Visible);
    }

    /// <param name="look">The number of the look, from 1. With 0, the element keeps its look.</param>
    static void SetLook(string element, int look)
    {
        if (look > 0) Map.Variation.SetVariation(element, look);
    }

    /// <summary>Gives the player the looks of elements that the step contains as prizes.</summary>
    internal static void GivePrizes(Step step)
    {
        foreach (var claim in step.ClaimInfos) Map.Claim.SetClaim(claim.MapElementConfig, claim.VariationElementConfig, true);
    }

    /// <summary>Returns every element that the step changes.</summary>
    internal static IEnumerable<string> ChangedElements(Step step) => step.CharacterElementShowList
        .Concat(step.CharacterElementHideList)
        .Concat(step.CharacterMoveInfos.Select(move => move.EntityConfig))
        .Concat(step.CharacterAnimationInfos.Select(info => info.MapElementConfig))
        .Concat(step.ClaimInfos.Select(claim => claim.MapElementConfig))
        .Concat(step.StaticItemConfigs.Select(change => change.MapElementConfig).Append(step.ElementDynamicConfig).OfType<string>())
        .Distinct();
}
