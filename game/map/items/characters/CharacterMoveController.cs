using System.Numerics;
using Wemble.Meta;

namespace Wemble.Map;

/// <summary>
/// An older character of the map. It can walk, turn, play animations and speak, and it stores its state itself. The component sits on an
/// object at the character's feet.
/// </summary>
/// <param name="figure">The object that shows the character. It is hidden and mirrored.</param>
public sealed class CharacterMoveController(CharactersEnum characterType, SceneObject figure, Puppet puppet) : Component
{
    public const string Idle = "idle", Walk = "walk";

    /// <summary>Durations up to this, in seconds, count as 0.</summary>
    const double AlmostZero = .001;
    const double TransitionSeconds = .2, MinBubbleSeconds = 2;

    readonly CharacterPrefs prefs = new(characterType.ToString());
    Routine? currentAction, currentDialog;
    string? lastAnimation;

    public CharactersEnum CharacterType => characterType;
    public bool DefaultActiveState { get; init; } = true;

    /// <summary>Whether the character keeps its direction while it walks. Otherwise it turns to where it goes.</summary>
    public bool IgnoreDirectionAngle { get; init; }

    /// <summary>An object over the character's head. The tail of the speech bubble points to it.</summary>
    public required SceneObject BubblePlace { get; init; }

    /// <summary>
    /// Particle effects that belong to animations. Each starts when its animation has played for the delay. Its object must be inactive.
    /// </summary>
    public List<(string Animation, Burst Burst, double Delay)> Effects { get; } = [];

    /// <summary>The speed in units per second.</summary>
    public float WalkSpeed { get; set => field = value > 0 ? value : 1; } = 1;
    public bool IsFollowedByCamera { get; set; }
    public bool IsShown { get => figure.Active; set => figure.Active = value; }
    public Vector3 Position { get => Object.Position; set => Object.Position = value; }

    /// <summary>The direction as three angles, see <see cref="Facing"/>. The character is mirrored to look left.</summary>
    public Vector3 Rotation
    {
        get;
        set
        {
            var rotation = Facing.ToQuaternion(value);
            field = Facing.ToAngles(rotation);
            figure.Scale = figure.Scale with { X = Facing.IsLeft(rotation) ? -1 : 1 };
        }
    } = Facing.Right;

    public void SaveCharacterState()
    {
        prefs.IsActive = IsShown;
        prefs.Position = Position;
        prefs.Rotation = Rotation;
        if (lastAnimation is not (null or Walk)) prefs.Animation = lastAnimation;  // after a restart it must not walk in place
        Run.Get<Prefs>().Save();
    }

    public void LoadCharacterState()
    {
        IsShown = prefs.HasActive ? prefs.IsActive : DefaultActiveState;
        if (!prefs.HasPosition) return;
        Position = prefs.Position;
        Rotation = prefs.Rotation;
        BlendAnimation(prefs.Animation);
    }

    /// <summary>Changes smoothly to another animation and repeats it. Nothing happens if the puppet doesn't have this animation.</summary>
    public void BlendAnimation(string animation)
    {
        if (!puppet.Animations.Contains(animation)) return;
        lastAnimation = animation;
        puppet.Clear(fadeSeconds: TransitionSeconds);
        puppet.Play(animation, loop: true, EngineSkeletonService.Track);

        // Stop the effects of the last animation, and start those of the new one.
        foreach (var (effectAnimation, burst, delay) in Effects)
        {
            StopEffect(burst);
            if (effectAnimation == animation) StartEffect(burst, delay);
        }
    }

    void StartEffect(Burst burst, double delay) => Object.Later(delay, () => burst.Object.Active = true).Named(burst);

    void StopEffect(Burst burst)
    {
        Object.StopMotion(burst);  // if StartEffect is still waiting for the end of the delay, this cancels it
        burst.Object.Active = false;
    }

    /// <param name="seconds">How long the animation plays. With 0 it plays once to its end.</param>
    /// <param name="finishedAnimation">The animation that follows.</param>
    public Routine PlayAnimation(string animation, double seconds = 0, string finishedAnimation = Idle) =>
        StartAction(Play(animation, seconds, finishedAnimation));

    /// <summary>Lets the character walk to the goal. There it turns to the end rotation.</summary>
    /// <param name="seconds">The walk ends after this time, even if the character hasn't arrived. Null: it ends when the character
    /// arrives.</param>
    public Routine SetupMoveWithRotate(Vector3 goal, Vector3 endRotation, string animation = Walk, double? seconds = null) =>
        StartAction(WalkTo(goal, endRotation, animation, seconds ?? Vector3.Distance(Position, goal) / WalkSpeed));

    /// <summary>Stops the current action and puts the character at its goal.</summary>
    public void FastFinishWalk(Vector3 goal, Vector3 rotation)
    {
        Halt();
        IsFollowedByCamera = false;
        Position = goal;
        Rotation = rotation;
    }

    public void Halt() => currentAction?.Stop();

    /// <summary>Stops the current action and starts another one.</summary>
    Routine StartAction(IEnumerator<Wait> steps)
    {
        Halt();
        currentAction = Begin(steps);
        return currentAction;
    }

    IEnumerator<Wait> Play(string animation, double seconds, string finishedAnimation)
    {
        BlendAnimation(animation);

        // The next animation blends in during the last moment of this one.
        yield return Wait.Seconds(seconds > AlmostZero ? seconds : puppet.Length(animation) - TransitionSeconds);
        BlendAnimation(finishedAnimation);
    }

    /// <summary>If the character hasn't arrived when the time is over, <see cref="CharacterController"/> puts it at the goal.</summary>
    IEnumerator<Wait> WalkTo(Vector3 goal, Vector3 endRotation, string animation, double seconds)
    {
        BlendAnimation(animation);
        bool hasTimeToWalk = seconds > AlmostZero;
        if (hasTimeToWalk && !IgnoreDirectionAngle) Rotation = Facing.Toward(Position, goal);
        try
        {
            for (double remainingSeconds = seconds; remainingSeconds > 0; remainingSeconds -= Clock.Delta)
            {
                yield return Wait.Frame;
                MoveAtWalkSpeed(goal);
            }
            Rotation = endRotation;
        }
        finally
        {
            if (!Object.IsGone) BlendAnimation(Idle);  // also if the walk is stopped
        }
    }

    void MoveAtWalkSpeed(Vector3 goal)
    {
        float stepLength = WalkSpeed * (float)Clock.Delta;
        bool arrives = Vector3.Distance(Position, goal) <= stepLength * 1.01f;  // 1 % more, because of rounding errors
        Position = arrives ? goal : Position + Vector3.Normalize(goal - Position) * stepLength;
        if (IsFollowedByCamera) MetaContainer.MapCameraController?.SetCameraCenter(Object.WorldPosition);
    }

    /// <summary>Shows a speech bubble over the character. It replaces the character's last bubble.</summary>
    public Routine ShowDialog(string text, double seconds = MinBubbleSeconds, double delay = 0)
    {
        HideDialog();
        currentDialog = Begin(Speak(NameReplacer.ReplaceNames(text), Math.Max(seconds, MinBubbleSeconds), delay));
        return currentDialog;
    }

    public void HideDialog() => currentDialog?.Stop();

    IEnumerator<Wait> Speak(string text, double seconds, double delay)
    {
        yield return Wait.Seconds(delay);
        var bubble = BubbleDialogItem.Open(text, BubblePlace, MetaContainer.MapCameraController!.BubbleScale);
        try { yield return Wait.Seconds(seconds); }
        finally { bubble.OrNullIfGone()?.CloseBubble(); }
    }
}
