using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// A step of a preview or a stroll. It asks the player nothing and stores nothing, and before it starts it notes how to take
/// back what it changes. A stroll has no camera, acts or changes of things; only a preview changes the map.
/// </summary>
sealed class RunnerStep(Step step, TaskRunLogic host, TaskRunType type) : StepPlay(step, host)
{
    const float TurningInPlace = .4f, TurningOnTheWay = .45f;

    readonly TaskRunLogic host = host;
    readonly List<Action> reverts = [];

    bool IsStroll => type == TaskRunType.CharacterWondering;
    bool SwitchesMap => type == TaskRunType.Preview && LeavesThisMap;

    public override void Start()
    {
        RecordState();
        Hold(ShowStep());
    }

    IEnumerator<Wait> ShowStep()
    {
        // First, since a change of the map moves the camera too.
        if (SwitchesMap) yield return Wait.For(SwitchMap(Step.MapId));
        if (!IsStroll)
        {
            MoveCamera();
            ZoomCamera();
        }
        StepEnd.ShowAndHide(Step);
        foreach (var move in Step.CharacterMoveInfos) Hold(Move(move));
        ShowBubbles();
        if (!IsStroll)
        {
            Animate();
            Step.StaticItemConfigs.ForEach(StepEnd.EndChange);
        }
        Linger();
        Sound();
        StepEnd.Claim(Step);
        if (Step.HasDarkScreenAnimation) Hold(Dark());
    }

    IEnumerator<Wait> Move(CharacterMoveInfo move)
    {
        string who = move.EntityConfig;
        if (move.CharacterCameraFollow) Follow(who);
        Map.Visibility.SetVisibleState(who, true);
        if (!move.HasStartPos)
        {
            StepEnd.Put(who, move.CharacterEndPos, move.CharacterEndRotaion);
            yield return UntilAtRest(who);
            yield break;
        }
        if (GoesAnywhere(move))
        {
            Map.Movement.StartMove(who, move.CharacterStartPos, move.CharacterEndPos, Walking);
            Map.Rotation.StartRotate(who, move.CharacterStartRotaion, Ahead(move), TurningOnTheWay);
        }
        else Map.Rotation.StartRotate(who, move.CharacterStartRotaion, move.CharacterEndRotaion, TurningInPlace);
        Map.Animation.SetAnimation(who, Gait(move));
        yield return UntilAtRest(who);
        Map.Animation.SetAnimation(who, "Idle");
        Map.Rotation.StartRotate(who, move.CharacterEndRotaion, move.CharacterEndRotaion, IMovementService.AtOnce);
    }

    /// <summary>After <see cref="StepPlay.Stop"/>; the steps of a task from the last to the first.</summary>
    public void Revert()
    {
        for (int i = reverts.Count - 1; i >= 0; i--) reverts[i]();
        reverts.Clear();
    }

    void RecordState()
    {
        bool follows = Step.CharacterMoveInfos.Exists(move => move.CharacterCameraFollow);
        if (SwitchesMap) RecordMap();
        else if (follows || !IsStroll && (Step.HasCameraMove || Step.HasCameraZoom)) RecordCamera();
        foreach (string element in Step.CharacterElementShowList.Concat(Step.CharacterElementHideList)) RecordVisibility(element);
        foreach (var move in Step.CharacterMoveInfos) RecordWalker(move.EntityConfig);
        foreach (var claim in Step.ClaimInfos) RecordClaim(claim);
        if (Step.HasDarkScreenAnimation) reverts.Add(MetaContainer.Scenery!.Dark.FadeAway);
        if (IsStroll) return;
        foreach (var info in Step.CharacterAnimationInfos) RecordAnimation(info.MapElementConfig);
        foreach (string element in Step.StaticItemConfigs.Select(change => change.MapElementConfig).OfType<string>())
        {
            RecordVisibility(element);
            RecordLook(element);
        }
    }

    void RecordCamera()
    {
        var (place, size) = (Camera.Position, Camera.GetZoom());
        reverts.Add(() => host.ReturnCamera(place, size));
    }

    void RecordMap()
    {
        int map = Map.Activation.GetCurrentActiveMap();
        RecordCamera();
        reverts.Add(() => host.ReturnToMap(map));
    }

    void RecordVisibility(string element)
    {
        bool shows = Map.Visibility.IsVisible(element);
        reverts.Add(() => Map.Visibility.SetVisibleState(element, shows));
    }

    void RecordWalker(string element)
    {
        var (place, facing) = (Map.Movement.GetEntityCurrentPosition(element), Map.Rotation.GetCurrentRotation(element));
        RecordVisibility(element);
        RecordAnimation(element);
        reverts.Add(() => StepEnd.Put(element, place, facing));
    }

    void RecordAnimation(string element)
    {
        if (Map.Animation.CurrentAnimation(element) is { } animation) reverts.Add(() => Map.Animation.SetAnimation(element, animation));
    }

    void RecordLook(string element)
    {
        int look = Map.Variation.GetCurrentVariationIndex(element);
        reverts.Add(() =>
        {
            if (Map.Variation.GetCurrentVariationIndex(element) != look) Map.Variation.SetVariation(element, look);
        });
    }

    void RecordClaim(ClaimInfo claim)
    {
        bool owned = Map.Claim.IsClaimed(claim.MapElementConfig, claim.VariationElementConfig);
        reverts.Add(() => Map.Claim.SetClaim(claim.MapElementConfig, claim.VariationElementConfig, owned));
    }
}
