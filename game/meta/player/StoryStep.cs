using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Plays one step of a story scene. In addition to what previews can do, it has dialogue, close-ups, choices, lessons and questions for
/// names.
/// </summary>
/// <param name="autoPlay">
/// Null if a player plays. Otherwise a developer only watches the scene: choices are made and dialogue continues automatically.
/// </param>
sealed class StoryStep(Step step, Component host, TaskPreviewModel? autoPlay) : StepPlay(step, host)
{
    const float SecondsUntilFinalLook = .4f, CloseUpSecondsAfterDialogue = .5f;

    readonly Run run = host.Run;
    bool isSwitchingMap;

    static SceneScenery Scenery => MetaContainer.Scenery!;
    static PopupManager Popups => MainContainer.PopupManager;

    /// <summary>Whether the step has a lesson that the player hasn't finished yet.</summary>
    bool HasLesson =>
        Step.hasTutorialForMapElement && autoPlay == null && !run.Get<Prefs>().Has(Step.mapElementTutorialInfo.customPrefKey);

    bool AsksForName => Step.hasForcedUserNameInput || Step.hasForcedCatNameInput;

    /// <summary>Whether the player has to do something in this step. Such a step can't be skipped.</summary>
    public bool AsksPlayer => Step.HasDynamicItem || AsksForName || HasLesson;
    public bool CanBeSkipped => !isSwitchingMap && !AsksPlayer;

    public override void Start()
    {
        // The dialogue of the previous step may still be open. If this step shows its own at once, that one replaces it.
        bool showsDialogueAtOnce = Step.HasMapDialog && Step.DialogTextDelay <= 0 && !NeedsOtherMap;
        if (!showsDialogueAtOnce) Scenery.Dialogue.FullClearDialog();
        StartAction(ShowStep());
    }

    IEnumerator<Wait> ShowStep()
    {
        yield return Wait.For(GoToItsMap());
        if (Step.HasDarkScreenAnimation) StartAction(ShowBlackScreen());
        MoveCamera();
        ZoomCamera();
        TownChanges.ShowAndHide(Step);
        // If a character has several moves, only the last one counts.
        foreach (var moves in Step.CharacterMoveInfos.GroupBy(move => move.EntityConfig)) StartAction(Move(moves.Last()));
        ShowBubblesAboveCharacters();
        PlayAnimations();
        UpdateCloseUp();
        if (Step.HasMapDialog) StartAction(ShowDialogue());
        TownChanges.GivePrizes(Step);

        // "Dynamic" means that the player chooses the look of an element, "static" that the step determines it.
        if (Step.ElementDynamicConfig is { } element) StartAction(ChooseLook(element));
        foreach (var change in Step.StaticItemConfigs) StartAction(ChangeLook(change));
        StartMinDuration();
        PlaySound();
        if (HasLesson) StartAction(Teach(Step.mapElementTutorialInfo));
        if (AsksForName && autoPlay == null) StartAction(AskForNames());
    }

    /// <summary>Changes to the map on which the step plays. This is also done if the step itself is skipped.</summary>
    public IEnumerator<Wait> GoToItsMap()
    {
        if (!NeedsOtherMap || autoPlay != null) yield break;
        isSwitchingMap = true;
        if (Step.SwitchScenarioMap) ScenarioMap.LastMapId = Step.MapId;  // from now on, the player can also visit this map
        yield return Wait.For(SwitchMap(Step.MapId));
        isSwitchingMap = false;
    }

    /// <summary>Ends the step at once. The town and the camera are then the same as if the player had watched it.</summary>
    public void JumpToEnd()
    {
        Stop();
        TownChanges.ApplyToElements(Step);
        if (Step.HasCameraZoom) Camera.SetSize(Step.CameraEndSize);
        if (Step.HasCameraMove) Camera.SetPosition(Step.CameraEndPos);
        var followedMove = Step.CharacterMoveInfos.FindLast(move => move.CharacterCameraFollow);
        if (followedMove != null) Camera.SetCameraCenter(followedMove.CharacterEndPos);
    }

    IEnumerator<Wait> Move(CharacterMoveInfo move)
    {
        if (move.CharacterMoveDelay > 0) yield return Wait.Seconds(move.CharacterMoveDelay);
        string character = move.EntityConfig;
        bool turns = !move.IgnoreRotation;
        bool walks = HasDistance(move);
        if (move.CharacterCameraFollow) FollowWithCamera(character);
        TownChanges.ShowMovedCharacter(Step, move);

        // The character may stay invisible for some seconds, so that it seems to arrive later.
        Map.World.Get<EngineComponent>(character).FadeInAfter(move.SeenAfter);

        // Without a start position, the character is placed at the end position at once.
        if (!move.HasStartPos)
        {
            TownChanges.Place(character, move.CharacterEndPos, turns ? move.CharacterEndRotaion : null);
            yield return UntilStandsStill(character);
            yield break;
        }
        Map.Movement.StartMove(character, move.CharacterStartPos, move.CharacterEndPos, WalkingSpeed);
        if (turns)
        {
            var rotation = walks ? WalkingRotation(move) : move.CharacterEndRotaion;
            Map.Rotation.StartRotate(character, move.CharacterStartRotaion, rotation, speedModifier: 1);
        }
        if (walks) Map.Animation.SetAnimation(character, WalkingAnimation(move));
        yield return UntilStandsStill(character);

        Map.Animation.SetAnimation(character, "Idle");
        if (!turns) yield break;

        // While the character walked, it looked ahead. Now it turns to the end rotation.
        var currentRotation = Map.Rotation.GetCurrentRotation(character);
        Map.Rotation.StartRotate(character, currentRotation, move.CharacterEndRotaion, speedModifier: 1);
    }

    /// <summary>Shows a close-up, or fades out the one that is shown.</summary>
    void UpdateCloseUp()
    {
        if (!Step.hasCutSceneImage) return;
        bool isNew = Step.hasCutSceneFadeIn || Step.hasCutSceneZoomIn;
        if (!Step.hasCutSceneFadeOut) ShowCloseUp();
        else if (!Step.HasMapDialog) Scenery.CloseUp.FadeOutCutSceneImage();
        else if (isNew) ShowCloseUp();  // ShowDialogue() fades it out after the dialogue
    }

    void ShowCloseUp() => Scenery.CloseUp.ConfigCutSceneImage(Step.cutSceneImage, Step.hasCutSceneFadeIn, Step.hasCutSceneZoomIn);

    IEnumerator<Wait> ShowDialogue()
    {
        GameAnalytics.SendDialog($"{Step.DialogId}");
        if (Step.DialogTextDelay > 0) yield return Wait.Seconds(Step.DialogTextDelay);
        if (autoPlay == null)
        {
            yield return Wait.For(ShowLinesUntilPlayerContinues());
        }
        else
        {
            Scenery.Dialogue.Show(Step, onContinue: null);
            yield return Wait.Seconds(autoPlay.timeIntervalBetweenSteps);
        }

        bool endsCloseUp = Step.hasCutSceneImage && Step.hasCutSceneFadeOut;
        if (endsCloseUp)
        {
            Scenery.Dialogue.FullClearDialog();
            yield return Wait.Seconds(CloseUpSecondsAfterDialogue);
            Scenery.CloseUp.FadeOutCutSceneImage();
            yield return Wait.Seconds(TaskCutSceneController.FadeSeconds);
        }
        else if (HasOtherActions)
        {
            // The other actions of this step go on without dialogue. If there are none, the next step replaces or clears the dialogue.
            Scenery.Dialogue.FullClearDialog();
        }
    }

    IEnumerator<Wait> ShowLinesUntilPlayerContinues() =>
        WaitForCallback(playerContinues => Scenery.Dialogue.Show(Step, playerContinues));

    /// <summary>Lets the player choose how an element of the map looks.</summary>
    IEnumerator<Wait> ChooseLook(string element)
    {
        Camera.SaveCamera();  // if the player closes the game now, the map opens with this view the next time
        SceneReports.SendFirstChoice();
        Map.Visibility.SetVisibleState(element, true);
        if (autoPlay == null)
        {
            yield return Wait.For(OpenPicker(element));
        }
        else
        {
            yield return Wait.Seconds(autoPlay.timeIntervalBetweenSteps);
            Map.Variation.SetVariation(element, autoPlay.ChooseLook(LooksOf(element), run.VisualRandom));
            Map.SpawnEffect.PlaySpawnEffect(element);
        }
    }

    /// <summary>
    /// Returns the looks that the player can choose for an element. Some elements are a ruin at first; the ruin isn't one of these looks.
    /// </summary>
    static List<int> LooksOf(string element)
    {
        var looks = Map.Config<SelectionRepository>().GetConfigFromFeatureRepository(element).selectionElementConfigs;
        return [.. looks.Select(look => look.variationElementConfig.index)];
    }

    static IEnumerator<Wait> OpenPicker(string element)
    {
        var picker = Popups.ShowDialog<SelectionPopup>(SelectionPopup.Path);
        picker.SetOnConfirm(() => Map.SpawnEffect.PlaySpawnEffect(element));
        picker.IsCalledFromScenario();  // tells the picker to leave the camera where it is
        picker.DisableCancelButton();
        picker.Config(element);
        yield return Wait.Until(() => picker.IsGone);
    }

    static IEnumerator<Wait> ChangeLook(StaticItemConfig change)
    {
        if (change.Delay > 0) yield return Wait.Seconds(change.Delay);
        TownChanges.BeginChange(change);
        yield return Wait.Seconds(SecondsUntilFinalLook);
        TownChanges.SetFinalLook(change);
    }

    IEnumerator<Wait> Teach(MapElementTutorialInfo info)
    {
        var lessons = MetaContainer.MapElementsTutorialController!;
        yield return Wait.For(lessons.Teach(info.mapElementConfig, StoryWords.Of(info.tutorialText), info.hasArrow));
        run.Get<Prefs>().Set(info.customPrefKey, 1);
    }

    /// <summary>Asks for the name of the player, of the cat, or both.</summary>
    IEnumerator<Wait> AskForNames()
    {
        if (Step.hasForcedUserNameInput)
        {
            var dialog = Popups.ShowDialog<ProfilePopup>(ProfilePopup.Path);
            dialog.SetForcedEnterName();
            yield return Wait.Until(() => dialog.IsGone);
        }
        if (Step.hasForcedCatNameInput)
        {
            var dialog = Popups.ShowDialog<CatProfilePopup>(CatProfilePopup.Path);
            dialog.SetForcedEnterName();
            yield return Wait.Until(() => dialog.IsGone);
        }
    }
}
