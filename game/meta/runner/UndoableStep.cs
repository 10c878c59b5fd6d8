using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// Plays one step of a preview or a stroll. Before it starts, it records how to undo everything that it changes. It asks the player nothing
/// and saves nothing.
/// </summary>
sealed class UndoableStep(Step step, TaskRunLogic host, TaskRunType type) : StepPlay(step, host)
{
    const float TurnSpeedInPlace = .4f, TurnSpeedWhileWalking = .45f;

    readonly TaskRunLogic host = host;

    /// <summary>Each action undoes one change of the step. They run in reverse order.</summary>
    readonly List<Action> undoActions = [];

    /// <summary>Whether this is part of a stroll: a character walks through the town while no scene plays and no dialog is open.</summary>
    bool IsStroll => type == TaskRunType.CharacterWondering;
    bool SwitchesMap => type == TaskRunType.Preview && NeedsOtherMap;

    public override void Start()
    {
        RecordState();
        StartAction(ShowStep());
    }

    /// <summary>
    /// Plays the step. A stroll takes place while the player uses the map, so the step's camera moves, animations and new looks are left
    /// out.
    /// </summary>
    IEnumerator<Wait> ShowStep()
    {
        // This comes first, because the change of the map also moves the camera.
        if (SwitchesMap) yield return Wait.For(SwitchMap(Step.MapId));
        if (!IsStroll)
        {
            MoveCamera();
            ZoomCamera();
        }
        TownChanges.ShowAndHide(Step);
        foreach (var move in Step.CharacterMoveInfos) StartAction(Move(move));
        ShowBubblesAboveCharacters();
        if (!IsStroll)
        {
            PlayAnimations();
            Step.StaticItemConfigs.ForEach(TownChanges.SetFinalLook);
        }
        StartMinDuration();
        PlaySound();
        TownChanges.GivePrizes(Step);
        if (Step.HasDarkScreenAnimation) StartAction(ShowBlackScreen());
    }

    IEnumerator<Wait> Move(CharacterMoveInfo move)
    {
        string character = move.EntityConfig;
        if (move.CharacterCameraFollow) FollowWithCamera(character);
        Map.Visibility.SetVisibleState(character, true);

        // Without a start position, the character is placed at the end position at once.
        if (!move.HasStartPos)
        {
            TownChanges.Place(character, move.CharacterEndPos, move.CharacterEndRotaion);
            yield return UntilStandsStill(character);
            yield break;
        }
        if (HasDistance(move))
        {
            Map.Movement.StartMove(character, move.CharacterStartPos, move.CharacterEndPos, WalkingSpeed);
            Map.Rotation.StartRotate(character, move.CharacterStartRotaion, WalkingRotation(move), TurnSpeedWhileWalking);
        }
        else
        {
            Map.Rotation.StartRotate(character, move.CharacterStartRotaion, move.CharacterEndRotaion, TurnSpeedInPlace);
        }
        Map.Animation.SetAnimation(character, WalkingAnimation(move));
        yield return UntilStandsStill(character);

        // After a walk, the character still looks where it was going. Turn it to the end rotation at once.
        Map.Animation.SetAnimation(character, "Idle");
        Map.Rotation.StartRotate(character, move.CharacterEndRotaion, move.CharacterEndRotaion, IMovementService.AtOnce);
    }

    /// <summary>
    /// Undoes everything that the step has changed. Call <see cref="StepPlay.Stop"/> first, and undo the steps of a task from the last to
    /// the first.
    /// </summary>
    public void Undo()
    {
        for (int i = undoActions.Count - 1; i >= 0; i--) undoActions[i]();
        undoActions.Clear();
    }

    /// <summary>Adds an action to <see cref="undoActions"/> for everything that this step is going to change.</summary>
    void RecordState()
    {
        bool followsCharacter = Step.CharacterMoveInfos.Exists(move => move.CharacterCameraFollow);

        // A stroll leaves out the step's camera move and zoom.
        bool movesCamera = followsCharacter || (!IsStroll && (Step.HasCameraMove || Step.HasCameraZoom));
        if (SwitchesMap) RecordMapAndCamera();
        else if (movesCamera) RecordCamera();

        foreach (string element in Step.CharacterElementShowList.Concat(Step.CharacterElementHideList)) RecordVisibility(element);
        foreach (var move in Step.CharacterMoveInfos) RecordCharacter(move.EntityConfig);
        foreach (var claim in Step.ClaimInfos) RecordClaim(claim);
        if (Step.HasDarkScreenAnimation) undoActions.Add(MetaContainer.Scenery!.BlackScreen.FadeAway);
        if (IsStroll) return;  // a stroll leaves out the step's animations and new looks

        foreach (var info in Step.CharacterAnimationInfos) RecordAnimation(info.MapElementConfig);
        var elementsWithNewLook = Step.StaticItemConfigs.Select(change => change.MapElementConfig).OfType<string>();
        foreach (string element in elementsWithNewLook)
        {
            RecordVisibility(element);
            RecordLook(element);
        }
    }

    void RecordCamera()
    {
        var position = Camera.Position;
        float size = Camera.GetZoom();
        undoActions.Add(() => host.ReturnCamera(position, size));
    }

    void RecordMapAndCamera()
    {
        int mapId = Map.Activation.GetCurrentActiveMap();
        RecordCamera();
        undoActions.Add(() => host.ReturnToMap(mapId));
    }

    void RecordVisibility(string element)
    {
        bool isVisible = Map.Visibility.IsVisible(element);
        undoActions.Add(() => Map.Visibility.SetVisibleState(element, isVisible));
    }

    void RecordCharacter(string element)
    {
        var position = Map.Movement.GetEntityCurrentPosition(element);
        var rotation = Map.Rotation.GetCurrentRotation(element);
        RecordVisibility(element);
        RecordAnimation(element);
        undoActions.Add(() => TownChanges.Place(element, position, rotation));
    }

    void RecordAnimation(string element)
    {
        string? animation = Map.Animation.CurrentAnimation(element);
        if (animation != null) undoActions.Add(() => Map.Animation.SetAnimation(element, animation));
    }

    void RecordLook(string element)
    {
        int look = Map.Variation.GetCurrentVariationIndex(element);
        undoActions.Add(() =>
        {
            if (Map.Variation.GetCurrentVariationIndex(element) != look) Map.Variation.SetVariation(element, look);
        });
    }

    void RecordClaim(ClaimInfo claim)
    {
        bool wasClaimed = Map.Claim.IsClaimed(claim.MapElementConfig, claim.VariationElementConfig);
        undoActions.Add(() => Map.Claim.SetClaim(claim.MapElementConfig, claim.VariationElementConfig, wasClaimed));
    }
}
