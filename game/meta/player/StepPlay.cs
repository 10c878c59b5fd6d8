using System.Numerics;
using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// One step while it plays: the actions that the story and the previews have in common. Each is a routine that has run to its
/// first wait when <see cref="Start"/> returns, and the step is over when the last one that holds it has ended.
/// </summary>
abstract class StepPlay(Step step, Component host)
{
    protected const float Walking = .025f;
    const float BubbleDelay = .05f, NearBubble = .4f, FarBubble = .5f;

    readonly List<Routine> routines = [];
    readonly List<BubbleDialogRequirement> bubbles = [];
    Routine? following;
    int cameraTweens;

    public Step Step => step;

    /// <summary>How many of its actions are still running.</summary>
    public int StepLocker { get; private set; }
    public bool IsOver => StepLocker == 0;

    protected static MapServices Map => MapServices.Current;
    protected static MapCameraController Camera => MetaContainer.MapCameraController!;

    public abstract void Start();

    /// <summary>Nothing of it acts any more. What it has changed so far stays.</summary>
    public void Stop()
    {
        foreach (var routine in routines) routine.Stop();
        foreach (var bubble in bubbles) Map.BubbleDialog.HideBubbleDialog(bubble);
        if (cameraTweens > 0) Camera.KillTween();
        bubbles.Clear();
        cameraTweens = 0;
    }

    /// <summary>The step lasts as long as this does.</summary>
    protected void Hold(IEnumerator<Wait> action) => Begin(Holding(action));

    Routine Begin(IEnumerator<Wait> action)
    {
        var routine = host.Begin(action);
        routines.Add(routine);
        return routine;
    }

    IEnumerator<Wait> Holding(IEnumerator<Wait> action)
    {
        StepLocker++;
        try { yield return Wait.For(action); }
        finally { StepLocker--; }
    }

    /// <summary>Without a delay inside the call: a cut and the people it finds must come in one frame.</summary>
    protected static IEnumerator<Wait> After(float seconds, Action action)
    {
        if (seconds > 0) yield return Wait.Seconds(seconds);
        action();
    }

    /// <summary>Until what was begun calls back.</summary>
    protected static IEnumerator<Wait> UntilDone(Action<Action> begin)
    {
        bool isDone = false;
        begin(() => isDone = true);
        if (!isDone) yield return Wait.Until(() => isDone);
    }

    protected void MoveCamera()
    {
        if (!step.HasCameraMove) return;
        if (!step.CameraMoveHasAnimation)
        {
            Begin(After(step.CameraMoveDelay, () => Camera.SetPosition(step.CameraEndPos, 0)));
            return;
        }
        if (step.HasStartPos) Camera.SetPosition(step.CameraStartPos, 0);
        Hold(Glide(step.CameraMoveDelay, done => Camera.AnimatePosition(step.CameraEndPos, step.CameraMoveDuration, step.CameraMoveEaseType, 0, done)));
    }

    protected void ZoomCamera()
    {
        if (!step.HasCameraZoom) return;
        if (!step.CameraSizeHasAnimation)
        {
            Begin(After(step.CameraSizeDelay, () => Camera.SetSize(step.CameraEndSize, 0)));
            return;
        }
        if (step.CameraStartSize > 0) Camera.SetSize(step.CameraStartSize, 0);
        Hold(Glide(step.CameraSizeDelay,
            done => Camera.AnimateSize(hasStartSize: false, 0, step.CameraEndSize, step.CameraSizeDuration, step.CameraSizeEaseType, 0, done)));
    }

    /// <summary>The delay is waited here, where <see cref="Stop"/> can end it.</summary>
    IEnumerator<Wait> Glide(float delay, Action<Action> begin)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        cameraTweens++;
        yield return Wait.For(UntilDone(begin));
        cameraTweens--;
    }

    /// <summary>The last one who asks for the camera has it.</summary>
    protected void Follow(string walker)
    {
        following?.Stop();
        following = Begin(KeepInView(walker));
    }

    static IEnumerator<Wait> KeepInView(string walker)
    {
        do
        {
            yield return Wait.Frame;
            Camera.SetCameraCenter(Map.Movement.GetEntityCurrentPosition(walker));
        }
        while (!Map.Movement.DoesEntityInert(walker));
    }

    protected static bool GoesAnywhere(CharacterMoveInfo move) => Vector3.DistanceSquared(move.CharacterStartPos, move.CharacterEndPos) >= 1e-10;

    /// <summary>The rotation that looks along the way.</summary>
    protected static Vector3 Ahead(CharacterMoveInfo move)
    {
        var way = move.CharacterEndPos - move.CharacterStartPos;
        return new(0, (float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)) + 360) % 360, 0);
    }

    protected static string Gait(CharacterMoveInfo move) => move.overrideWalkAnimation ? move.overrideAnimationName : "Walk";

    protected static Wait UntilAtRest(string element) =>
        Wait.Until(() => Map.Movement.DoesEntityInert(element) && Map.Rotation.DoesEntityInert(element));

    protected void ShowBubbles()
    {
        foreach (var info in step.CharacterInGameDialogInfo) Hold(Bubble(info));
    }

    IEnumerator<Wait> Bubble(CharacterInGameDialogInfo info)
    {
        if (info.delay > 0) yield return Wait.Seconds(info.delay);
        var bubble = new BubbleDialogRequirement(
            info.bubbleDialogConfig, StoryWords.Of(info.text), info.duration, BubbleDelay, float.Lerp(NearBubble, FarBubble, Camera.ZoomShare));
        bubbles.Add(bubble);
        Map.BubbleDialog.ShowBubbleDialog(bubble);
        yield return Wait.Until(() => Map.BubbleDialog.IsBubbleDialogFinish(bubble));
        bubbles.Remove(bubble);
    }

    protected void Animate()
    {
        foreach (var info in step.CharacterAnimationInfos) Hold(Act(info));
    }

    static IEnumerator<Wait> Act(CharacterAnimationInfo info)
    {
        if (info.CharacterAnimationDelay > 0) yield return Wait.Seconds(info.CharacterAnimationDelay);
        Map.Animation.SetAnimation(info.MapElementConfig, info.CharacterAnimationV2);
        yield return Wait.Seconds(info.AnimationRealDuration);
        StepEnd.EndAnimation(info);
    }

    protected void Linger()
    {
        if (step.HasStepDelay) Hold(After(step.StepDelay, () => { }));
    }

    /// <summary>Holds the step only until it begins.</summary>
    protected void Sound()
    {
        if (!step.HasAudio) return;
        Hold(After(step.audioDelay, () =>
        {
            if (step.hasMuteMetaMusic) MetaContainer.Scenery!.Hush(step.audioDuration);
            PlindoAudio.Play((AudioLibrary)step.Audio);
        }));
    }

    protected IEnumerator<Wait> Dark()
    {
        if (step.DarkScreenDelay > 0) yield return Wait.Seconds(step.DarkScreenDelay);
        if (!MayDarken) yield break;
        yield return Wait.For(UntilDone(done => MetaContainer.Scenery!.Dark.ShowWithConfig(
            StoryWords.Of(step.DarkScreenText), step.DarkScreenTime, delay: 0, step.DarkScreenFadeIn, step.DarkScreenDisableFadeOut, done)));
    }

    /// <summary>False while the curtain of a skip is falling: a caption would take its place.</summary>
    public bool MayDarken { get; set; } = true;

    public bool LeavesThisMap => step.MapSwitch && Map.Activation.GetCurrentActiveMap() != step.MapId;

    /// <summary>Ends while the cover still lies over the other map, so that the scene is under way when it lifts.</summary>
    protected static IEnumerator<Wait> SwitchMap(int mapId)
    {
        var loader = MetaContainer.MapSwitchLoader!;
        while (loader.IsSwitching) yield return Wait.Frame;
        loader.SwitchToMap(mapId);
        yield return Wait.Seconds(loader.timeToLoadMaps);
    }
}
