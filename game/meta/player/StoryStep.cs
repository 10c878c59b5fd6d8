using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>A step of the story: beside what previews can do, it has lines, close-ups, choices, lessons and names.</summary>
/// <param name="automatic">Not null: nobody is asked, and lines go on by themselves.</param>
sealed class StoryStep(Step step, Component host, TaskPreviewModel? automatic) : StepPlay(step, host)
{
    const float ChangeSeconds = .4f, PictureLingers = .5f;

    readonly Run run = host.Run;
    bool isSwitching;

    static SceneScenery Scenery => MetaContainer.Scenery!;
    static PopupManager Popups => MainContainer.PopupManager;

    bool Teaches => Step.hasTutorialForMapElement && automatic == null && !run.Get<Prefs>().Has(Step.mapElementTutorialInfo.customPrefKey);
    bool AsksForName => Step.hasForcedUserNameInput || Step.hasForcedCatNameInput;

    /// <summary>A skip ends before such a step.</summary>
    public bool AsksPlayer => Step.HasDynamicItem || AsksForName || Teaches;
    public bool CanBeCutShort => !isSwitching && !AsksPlayer;

    public override void Start()
    {
        if (!Step.HasMapDialog || Step.DialogTextDelay > 0 || LeavesThisMap) Scenery.Panel.FullClearDialog();
        Hold(ShowStep());
    }

    IEnumerator<Wait> ShowStep()
    {
        yield return Wait.For(GoToItsMap());
        if (Step.HasDarkScreenAnimation) Hold(Dark());
        MoveCamera();
        ZoomCamera();
        StepEnd.ShowAndHide(Step);
        foreach (var moves in Step.CharacterMoveInfos.GroupBy(move => move.EntityConfig)) Hold(Move(moves.Last()));
        ShowBubbles();
        Animate();
        ShowPicture();
        if (Step.HasMapDialog) Hold(Speak());
        StepEnd.Claim(Step);
        if (Step.ElementDynamicConfig is { } element) Hold(Choose(element));
        foreach (var change in Step.StaticItemConfigs) Hold(Change(change));
        Linger();
        Sound();
        if (Teaches) Hold(Teach(Step.mapElementTutorialInfo));
        if (AsksForName && automatic == null) Hold(AskForNames());
    }

    /// <summary>Also when the rest is skipped.</summary>
    public IEnumerator<Wait> GoToItsMap()
    {
        if (!LeavesThisMap || automatic != null) yield break;
        isSwitching = true;
        if (Step.SwitchScenarioMap) ScenarioMap.LastMapId = Step.MapId;
        yield return Wait.For(SwitchMap(Step.MapId));
        isSwitching = false;
    }

    /// <summary>Leaves the town and the camera as if it had been watched.</summary>
    public void JumpToEnd()
    {
        Stop();
        StepEnd.ApplyToElements(Step);
        if (Step.HasCameraZoom) Camera.SetSize(Step.CameraEndSize, 0);
        if (Step.HasCameraMove) Camera.SetPosition(Step.CameraEndPos, 0);
        if (Step.CharacterMoveInfos.FindLast(move => move.CharacterCameraFollow) is { } followed) Camera.SetCameraCenter(followed.CharacterEndPos);
    }

    IEnumerator<Wait> Move(CharacterMoveInfo move)
    {
        if (move.CharacterMoveDelay > 0) yield return Wait.Seconds(move.CharacterMoveDelay);
        string who = move.EntityConfig;
        bool turns = !move.IgnoreRotation, walks = GoesAnywhere(move);
        if (move.CharacterCameraFollow) Follow(who);
        StepEnd.ShowWalker(Step, move);
        Map.World.Get<EngineComponent>(who).ComeIntoSight(move.SeenAfter);
        if (!move.HasStartPos)
        {
            StepEnd.Put(who, move.CharacterEndPos, turns ? move.CharacterEndRotaion : null);
            yield return UntilAtRest(who);
            yield break;
        }
        Map.Movement.StartMove(who, move.CharacterStartPos, move.CharacterEndPos, Walking);
        if (turns) Map.Rotation.StartRotate(who, move.CharacterStartRotaion, walks ? Ahead(move) : move.CharacterEndRotaion, 1);
        if (walks) Map.Animation.SetAnimation(who, Gait(move));
        yield return UntilAtRest(who);
        Map.Animation.SetAnimation(who, "Idle");
        if (turns) Map.Rotation.StartRotate(who, Map.Rotation.GetCurrentRotation(who), move.CharacterEndRotaion, 1);
    }

    void ShowPicture()
    {
        if (!Step.hasCutSceneImage) return;
        bool comes = Step.hasCutSceneFadeIn || Step.hasCutSceneZoomIn;
        if (Step.hasCutSceneFadeOut && !Step.HasMapDialog) Scenery.CloseUp.FadeOutCutSceneImage();
        else if (comes || !Step.hasCutSceneFadeOut) Scenery.CloseUp.ConfigCutSceneImage(Step.cutSceneImage, Step.hasCutSceneFadeIn, Step.hasCutSceneZoomIn);
    }

    IEnumerator<Wait> Speak()
    {
        GameAnalytics.SendDialog($"{Step.DialogId}");
        if (Step.DialogTextDelay > 0) yield return Wait.Seconds(Step.DialogTextDelay);
        if (automatic == null) yield return Wait.For(UntilDone(goOn => Scenery.Panel.Show(Step, goOn)));
        else
        {
            Scenery.Panel.Show(Step, finished: null);
            yield return Wait.Seconds(automatic.timeIntervalBetweenSteps);
        }
        if (!Step.hasCutSceneImage || !Step.hasCutSceneFadeOut)
        {
            // What else the step shows goes on without a panel that no longer answers.
            if (StepLocker > 1) Scenery.Panel.FullClearDialog();
            yield break;
        }
        Scenery.Panel.FullClearDialog();
        yield return Wait.Seconds(PictureLingers);
        Scenery.CloseUp.FadeOutCutSceneImage();
        yield return Wait.Seconds(TaskCutSceneController.FadeSeconds);
    }

    IEnumerator<Wait> Choose(string element)
    {
        Camera.SaveCamera();
        SceneReports.ChoiceOffered();
        Map.Visibility.SetVisibleState(element, true);
        if (automatic == null) yield return Wait.For(OpenPicker(element));
        else
        {
            yield return Wait.Seconds(automatic.timeIntervalBetweenSteps);
            Map.Variation.SetVariation(element, automatic.Choose(StepEnd.LooksOf(element), run.VisualRandom));
            Map.SpawnEffect.PlaySpawnEffect(element);
        }
    }

    static IEnumerator<Wait> OpenPicker(string element)
    {
        var picker = Popups.ShowDialog<SelectionPopup>(SelectionPopup.Path);
        picker.SetOnConfirm(() => Map.SpawnEffect.PlaySpawnEffect(element));
        picker.IsCalledFromScenario();
        picker.DisableCancelButton();
        picker.Config(element);
        yield return Wait.Until(() => picker.IsGone);
    }

    static IEnumerator<Wait> Change(StaticItemConfig change)
    {
        if (change.Delay > 0) yield return Wait.Seconds(change.Delay);
        StepEnd.BeginChange(change);
        yield return Wait.Seconds(ChangeSeconds);
        StepEnd.EndChange(change);
    }

    IEnumerator<Wait> Teach(MapElementTutorialInfo info)
    {
        var lesson = MetaContainer.MapElementsTutorialController!;
        yield return Wait.For(lesson.Teach(info.mapElementConfig, StoryWords.Of(info.tutorialText), info.hasArrow));
        run.Get<Prefs>().Set(info.customPrefKey, 1);
    }

    /// <summary>Until the dialog has closed: a game that ends before asks again.</summary>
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
