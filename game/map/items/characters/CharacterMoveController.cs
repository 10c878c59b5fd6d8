using System.Numerics;
using Wemble.Meta;

namespace Wemble.Map;

/// <summary>An older character: walks, turns, acts and speaks by itself, and keeps its own four records. Its object stands at its feet.</summary>
/// <param name="figure">Faces the camera; shown, hidden and mirrored.</param>
public sealed class CharacterMoveController(CharactersEnum characterType, SceneObject figure, Puppet puppet) : Component
{
    public const string Idle = "idle", Walk = "walk";
    const double BlendSeconds = .2, LeastBubbleSeconds = 2, NoTime = .001;

    readonly CharacterPrefs records = new(characterType.ToString());
    Routine? acting, speaking;
    string? lastAnimation;

    public CharactersEnum CharacterType => characterType;
    public bool DefaultActiveState { get; init; } = true;
    public bool IgnoreDirectionAngle { get; init; }

    /// <summary>How fast its walk is played.</summary>
    public float SpeedScale { get; init; } = 1;

    /// <summary>Where a bubble's tail points.</summary>
    public required SceneObject OverHead { get; init; }

    /// <summary>By animation: a burst on an inactive object, thrown so long after the animation has begun.</summary>
    public List<(string Animation, Burst Burst, double Delay)> Effects { get; } = [];

    /// <summary>Units a second.</summary>
    public float WalkSpeed { get; set => field = value > 0 ? value : 1; } = 1;
    public bool CanCameraFollowUser { get; set; }
    public bool IsMoving { get; private set; }
    public bool IsShown { get => figure.Active; set => figure.Active = value; }
    public Vector3 Position { get => Object.Position; set => Object.Position = value; }

    /// <summary>Angles as in <see cref="Facing"/>: turning mirrors the figure.</summary>
    public Vector3 Rotation
    {
        get;
        set
        {
            field = Facing.Angles(Facing.Turn(value));
            figure.Scale = figure.Scale with { X = Facing.IsLeft(Facing.Turn(value)) ? -1 : 1 };
        }
    } = Facing.Right;

    public void SaveCharacterState()
    {
        (records.IsActive, records.Position, records.Rotation) = (IsShown, Position, Rotation);
        if (lastAnimation is not (null or Walk)) records.Animation = lastAnimation;
        Run.Get<Prefs>().Save();
    }

    public void LoadCharacterState()
    {
        IsShown = records.HasActive ? records.IsActive : DefaultActiveState;
        if (!records.HasPosition) return;
        (Position, Rotation) = (records.Position, records.Rotation);
        BlendAnimation(records.Animation);
    }

    /// <summary>One that the puppet doesn't know changes nothing.</summary>
    public void BlendAnimation(string animation)
    {
        if (!puppet.Animations.Contains(animation)) return;
        lastAnimation = animation;
        puppet.Rate = animation == Walk ? SpeedScale : 1;
        puppet.Clear(mix: BlendSeconds);
        puppet.Play(animation, loop: true);
        foreach (var (name, burst, delay) in Effects)
        {
            Object.StopMotion(burst);
            burst.Object.Active = false;
            if (name == animation) Object.Later(delay, () => burst.Object.Active = true).Named(burst);
        }
    }

    /// <param name="seconds">0: once through.</param>
    public Routine PlayAnimation(string animation, double seconds = 0, string finishedAnimation = Idle) => Act(Play(animation, seconds, finishedAnimation));

    /// <param name="seconds">It ends after so long, arrived or not; null: when it arrives.</param>
    public Routine SetupMoveWithRotate(Vector3 goal, Vector3 endRotation, string animation = Walk, double? seconds = null) =>
        Act(WalkTo(goal, endRotation, animation, seconds ?? Vector3.Distance(Position, goal) / WalkSpeed));

    public void FastFinishWalk(Vector3 goal, Vector3 rotation)
    {
        Halt();
        (CanCameraFollowUser, Position, Rotation) = (false, goal, rotation);
    }

    public void Halt() => acting?.Stop();

    Routine Act(IEnumerator<Wait> steps)
    {
        Halt();
        return acting = Begin(steps);
    }

    IEnumerator<Wait> Play(string animation, double seconds, string finishedAnimation)
    {
        BlendAnimation(animation);
        yield return Wait.Seconds(seconds > NoTime ? seconds : puppet.Length(animation) - BlendSeconds);
        BlendAnimation(finishedAnimation);
    }

    IEnumerator<Wait> WalkTo(Vector3 goal, Vector3 endRotation, string animation, double seconds)
    {
        BlendAnimation(animation);
        IsMoving = seconds > NoTime;
        if (IsMoving && !IgnoreDirectionAngle) Rotation = Facing.Toward(Position, goal);
        try
        {
            for (double left = seconds; left > 0; left -= Clock.Delta)
            {
                yield return Wait.Frame;
                StepToward(goal);
            }
            Rotation = endRotation;
        }
        finally
        {
            IsMoving = false;
            if (!Object.IsGone) BlendAnimation(Idle);
        }
    }

    void StepToward(Vector3 goal)
    {
        float step = WalkSpeed * (float)Clock.Delta;
        Position = Vector3.Distance(Position, goal) <= step * 1.01f ? goal : Position + Vector3.Normalize(goal - Position) * step;
        if (CanCameraFollowUser) MetaContainer.MapCameraController?.SetCameraCenter(Object.WorldPosition);
    }

    public Routine ShowDialog(string text, double seconds = LeastBubbleSeconds, double delay = 0)
    {
        HideDialog();
        return speaking = Begin(Speak(NameReplacer.ReplaceNames(text), Math.Max(seconds, LeastBubbleSeconds), delay));
    }

    public void HideDialog() => speaking?.Stop();

    IEnumerator<Wait> Speak(string text, double seconds, double delay)
    {
        yield return Wait.Seconds(delay);
        var bubble = BubbleDialogItem.Open(text, OverHead);
        try { yield return Wait.Seconds(seconds); }
        finally { bubble.OrNullIfGone()?.CloseBubble(); }
    }
}
