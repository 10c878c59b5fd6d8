using System.Numerics;
using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Plays one step of a scene. This class contains the actions that both story scenes and previews have, such as camera moves, speech
/// bubbles and sounds. All actions of a step begin together, and the step is over when the last of them has ended.
/// </summary>
abstract class StepPlay(Step step, Component host)
{
    protected const float WalkingSpeed = .025f;
    const float MinBubbleDelay = .05f;

    readonly List<Routine> routines = [];
    readonly List<BubbleDialogRequirement> openBubbles = [];
    Routine? cameraFollowing;

    /// <summary>How many moves and zooms of the camera are running.</summary>
    int cameraTweenCount;

    public Step Step => step;

    /// <summary>The number of actions that are still running.</summary>
    public int StepLocker { get; private set; }
    public bool IsOver => StepLocker == 0;

    /// <summary>For an action that is ending: whether other actions of the step still run.</summary>
    protected bool HasOtherActions => StepLocker > 1;

    /// <summary>Whether the step plays on another map than the one that is shown now.</summary>
    public bool NeedsOtherMap => step.MapSwitch && Map.Activation.GetCurrentActiveMap() != step.MapId;

    /// <summary>False while the scene is being skipped: the step's black screen would replace the one that hides the skip.</summary>
    public bool CanShowBlackScreen { get; set; } = true;

    protected static MapServices Map => MapServices.Current;
    protected static MapCameraController Camera => MetaContainer.MapCameraController!;

    public abstract void Start();

    /// <summary>Stops all actions at once. What they have changed so far isn't undone.</summary>
    public void Stop()
    {
        foreach (var routine in routines) routine.Stop();
        foreach (var bubble in openBubbles) Map.BubbleDialog.HideBubbleDialog(bubble);
        if (cameraTweenCount > 0) Camera.KillTween();
        openBubbles.Clear();
        cameraTweenCount = 0;
    }

    /// <summary>Starts an action that belongs to the step. The step isn't over before the action has ended.</summary>
    protected void StartAction(IEnumerator<Wait> action) => StartInBackground(CountWhileRunning(action));

    /// <summary>Starts a routine that ends with <see cref="Stop"/>. The step doesn't wait for it.</summary>
    Routine StartInBackground(IEnumerator<Wait> action)
    {
        var routine = host.Begin(action);
        routines.Add(routine);
        return routine;
    }

    IEnumerator<Wait> CountWhileRunning(IEnumerator<Wait> action)
    {
        StepLocker++;
        try { yield return Wait.For(action); }
        finally { StepLocker--; }
    }

    /// <summary>
    /// Runs an action after a delay. Without a delay it runs at once and not in the next frame: the player must see the camera's new place
    /// and the characters' new places in the same frame.
    /// </summary>
    protected static IEnumerator<Wait> RunAfter(float seconds, Action action)
    {
        if (seconds > 0) yield return Wait.Seconds(seconds);
        action();
    }

    /// <summary>Starts something that takes a callback, and waits until the callback is called.</summary>
    protected static IEnumerator<Wait> WaitForCallback(Action<Action> start)
    {
        bool isDone = false;
        start(() => isDone = true);
        if (!isDone) yield return Wait.Until(() => isDone);
    }

    protected void MoveCamera()
    {
        if (!step.HasCameraMove) return;
        if (!step.CameraMoveHasAnimation)
        {
            // The camera jumps to its place. The step doesn't wait for that.
            StartInBackground(RunAfter(step.CameraMoveDelay, () => Camera.SetPosition(step.CameraEndPos)));
            return;
        }
        if (step.HasStartPos) Camera.SetPosition(step.CameraStartPos);
        StartAction(AnimateCamera(step.CameraMoveDelay, StartMove));

        void StartMove(Action onFinished) => Camera.AnimatePosition(
            step.CameraEndPos, step.CameraMoveDuration, step.CameraMoveEaseType, onFinished: onFinished);
    }

    protected void ZoomCamera()
    {
        if (!step.HasCameraZoom) return;
        if (!step.CameraSizeHasAnimation)
        {
            // The camera changes its size at once. The step doesn't wait for that.
            StartInBackground(RunAfter(step.CameraSizeDelay, () => Camera.SetSize(step.CameraEndSize)));
            return;
        }
        if (step.CameraStartSize > 0) Camera.SetSize(step.CameraStartSize);
        StartAction(AnimateCamera(step.CameraSizeDelay, StartZoom));

        // The camera already has the size with which the zoom starts, so AnimateSize gets no start size.
        void StartZoom(Action onFinished) => Camera.AnimateSize(
            hasStartSize: false, startSize: 0, step.CameraEndSize, step.CameraSizeDuration, step.CameraSizeEaseType,
            onFinished: onFinished);
    }

    /// <summary>Waits for the delay, and then moves or zooms the camera.</summary>
    IEnumerator<Wait> AnimateCamera(float delay, Action<Action> start)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        cameraTweenCount++;
        yield return Wait.For(WaitForCallback(start));
        cameraTweenCount--;
    }

    /// <summary>Lets the camera follow a character until it stands still. The camera stops following any other character.</summary>
    protected void FollowWithCamera(string character)
    {
        cameraFollowing?.Stop();
        cameraFollowing = StartInBackground(KeepInView(character));
    }

    static IEnumerator<Wait> KeepInView(string character)
    {
        do
        {
            yield return Wait.Frame;  // first, because the character starts to walk only after this routine has begun
            Camera.SetCameraCenter(Map.Movement.GetEntityCurrentPosition(character));
        }
        while (!Map.Movement.DoesEntityInert(character));  // until the character stands still
    }

    /// <summary>Whether the character's start and end are different places. Otherwise it only turns.</summary>
    protected static bool HasDistance(CharacterMoveInfo move) =>
        Vector3.DistanceSquared(move.CharacterStartPos, move.CharacterEndPos) >= 1e-10;

    /// <summary>Returns the rotation of a character that looks in the direction in which it walks.</summary>
    protected static Vector3 WalkingRotation(CharacterMoveInfo move)
    {
        var direction = move.CharacterEndPos - move.CharacterStartPos;
        float angle = float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));
        return new(0, (angle + 360) % 360, 0);
    }

    protected static string WalkingAnimation(CharacterMoveInfo move) => move.overrideWalkAnimation ? move.overrideAnimationName : "Walk";

    protected static Wait UntilStandsStill(string element) =>
        Wait.Until(() => Map.Movement.DoesEntityInert(element) && Map.Rotation.DoesEntityInert(element));

    protected void ShowBubblesAboveCharacters()
    {
        foreach (var info in step.CharacterInGameDialogInfo) StartAction(ShowBubble(info));
    }

    IEnumerator<Wait> ShowBubble(CharacterInGameDialogInfo info)
    {
        if (info.delay > 0) yield return Wait.Seconds(info.delay);

        // info.delay is over now. The bubble still gets a short delay of its own, because a bubble with a delay of 0 would never open.
        var bubble = new BubbleDialogRequirement(
            info.bubbleDialogConfig, StoryWords.Of(info.text), info.duration, MinBubbleDelay, Camera.BubbleScale);
        openBubbles.Add(bubble);
        Map.BubbleDialog.ShowBubbleDialog(bubble);
        yield return Wait.Until(() => Map.BubbleDialog.IsBubbleDialogFinish(bubble));
        openBubbles.Remove(bubble);
    }

    protected void PlayAnimations()
    {
        foreach (var info in step.CharacterAnimationInfos) StartAction(PlayAnimation(info));
    }

    static IEnumerator<Wait> PlayAnimation(CharacterAnimationInfo info)
    {
        if (info.CharacterAnimationDelay > 0) yield return Wait.Seconds(info.CharacterAnimationDelay);
        Map.Animation.SetAnimation(info.MapElementConfig, info.CharacterAnimationV2);
        yield return Wait.Seconds(info.AnimationRealDuration);
        TownChanges.EndAnimation(info);
    }

    /// <summary>Lets the step last at least as long as its data say.</summary>
    protected void StartMinDuration()
    {
        if (step.HasStepDelay) StartAction(RunAfter(step.StepDelay, () => { }));
    }

    /// <summary>Plays the step's sound. The step waits until the sound begins, but not until it ends.</summary>
    protected void PlaySound()
    {
        if (!step.HasAudio) return;
        StartAction(RunAfter(step.audioDelay, () =>
        {
            if (step.hasMuteMetaMusic) MetaContainer.Scenery!.MuteMusic(step.audioDuration);
            PlindoAudio.Play((AudioLibrary)step.Audio);
        }));
    }

    protected IEnumerator<Wait> ShowBlackScreen()
    {
        if (step.DarkScreenDelay > 0) yield return Wait.Seconds(step.DarkScreenDelay);
        if (!CanShowBlackScreen) yield break;
        string text = StoryWords.Of(step.DarkScreenText);
        yield return Wait.For(WaitForCallback(done => MetaContainer.Scenery!.BlackScreen.ShowWithConfig(
            text, step.DarkScreenTime, delay: 0, step.DarkScreenFadeIn, step.DarkScreenDisableFadeOut, done)));
    }

    /// <summary>
    /// Changes to another map. This ends while the loading animation still covers the new map, so that the scene is already playing when it
    /// becomes visible.
    /// </summary>
    protected static IEnumerator<Wait> SwitchMap(int mapId)
    {
        var loader = MetaContainer.MapSwitchLoader!;
        while (loader.IsSwitching) yield return Wait.Frame;
        loader.SwitchToMap(mapId);
        yield return Wait.Seconds(loader.timeToLoadMaps);
    }
}
