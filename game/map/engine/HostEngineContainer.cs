using System.Numerics;

namespace Wemble.Map;

/// <summary>What a template offers to one feature.</summary>
public abstract class HostEngineDataElement;

/// <summary>On the root of every element's object: all that the features may do to it.</summary>
public sealed class HostEngineContainer(params IEnumerable<HostEngineDataElement?> data) : Component
{
    /// <summary>It is seen only once the features have put it in its place, two steps after it was made.</summary>
    const double BindingSeconds = 2.5 * Clock.PhysicsSeconds;

    readonly List<(Action<float> Set, float Whole)> faded = [];
    float shown = 1;
    double madeAt;
    Tween? fade;

    public List<HostEngineDataElement> engineComponents { get; } = [.. data.OfType<HostEngineDataElement>()];

    /// <summary>How long it takes to come and to go; 0: at once.</summary>
    public double FadeSeconds { get; init; } = .25;

    /// <summary>It comes whole, for an object that brings its own entrance.</summary>
    public bool ComesWhole { get; init; }

    /// <summary>Its afterimage stays whole for so long: ground, until the green has spread over it.</summary>
    public double LingerSeconds { get; init; }

    /// <summary>It came while the player could see the map, not while the map was built. Known from <c>Started</c> on.</summary>
    public bool CameInView { get; private set; }

    /// <summary>It took the place of another variant's object. Known from <c>Started</c> on.</summary>
    public bool Replaces { get; private set; }

    /// <summary>The element has let go of this object. What is left of it is an afterimage.</summary>
    public event Action Leaving = () => { };

    internal ElementTemplate? Template { get; private set; }
    internal bool HasLeft { get; private set; }

    /// <summary>It has been seen where it stands.</summary>
    internal bool IsSettled => Clock.Time - madeAt > BindingSeconds;

    public T? Data<T>() where T : HostEngineDataElement
    {
        foreach (var element in engineComponents)
            if (element.GetType() == typeof(T)) return (T)element;
        return null;
    }

    internal void Arrive(ElementTemplate template, bool inView, bool replaces, double seenAfter)
    {
        (Template, CameInView, Replaces, madeAt) = (template, inView, replaces, Clock.Time);
        if (inView && !ComesWhole) FadeIn(BindingSeconds + seenAfter);
    }

    internal void Leave(bool inView)
    {
        HasLeft = true;
        Leaving();
        if (inView && FadeSeconds > 0) FadeOut();
        else Object.Destroy();
    }

    /// <summary>It is put elsewhere: a likeness fades where it stood, and it comes anew.</summary>
    internal void Jump()
    {
        if (FadeSeconds <= 0) return;
        var likeness = Object.Parent!.Make(Object.Name, Template!.Build).Find<HostEngineContainer>()!;
        likeness.Data<HostEngineMovementData>()!.movementTransform.WorldPosition = Data<HostEngineMovementData>()!.movementTransform.WorldPosition;
        if (Data<HostEngineRotationData>() is { } turned) likeness.Data<HostEngineRotationData>()!.Figure.Scale = turned.Figure.Scale;
        likeness.Show(shown);
        likeness.FadeOut();
        FadeIn(0);
    }

    /// <summary>Sooner or later than it was to.</summary>
    internal void ComeIntoSight(double after)
    {
        if (shown < 1) FadeTo(1).After(after);
    }

    void FadeIn(double after)
    {
        if (FadeSeconds <= 0) return;
        Show(0);
        FadeTo(1).After(after).With(Ease.OutQuad);
    }

    /// <summary>Slowly at first, so that nothing shines through between a look and the next.</summary>
    void FadeOut()
    {
        Object.Name = "afterimage";
        foreach (var area in Object.FindAllBelow<TapArea>()) area.On = false;
        FadeTo(0).After(LingerSeconds).With(Ease.InQuad).OnEnd(Object.Destroy);
    }

    Tween FadeTo(float share)
    {
        fade?.Kill();
        return fade = Object.Value(shown, share, FadeSeconds, now => Show((float)now));
    }

    void Show(float share)
    {
        if (shown == 1)
        {
            faded.Clear();
            Gather(Object);
        }
        shown = share;
        foreach (var (set, whole) in faded) set(whole * share);
    }

    void Gather(SceneObject o)
    {
        if (o.Find<Block>() is { } block)
        {
            faded.Add((value => block.Alpha = value, block.Alpha));
            return;
        }
        foreach (var seen in o.Components.OfType<Drawable>()) faded.Add((value => seen.Alpha = value, seen.Alpha));
        foreach (var child in o.Children) Gather(child);
    }
}

/// <summary>An object's own motions by name, such as a wheel that turns: each starts its tweens. They run side by side.</summary>
public sealed class HostEngineAnimationData(IReadOnlyDictionary<string, Func<Tween>> clips) : HostEngineDataElement
{
    readonly Dictionary<string, Tween> playing = [];

    /// <summary>One that plays goes on; an unknown one does nothing.</summary>
    public void Play(string name)
    {
        foreach (var (known, start) in clips)
            if (known.Equals(name, StringComparison.OrdinalIgnoreCase) && playing.GetValueOrDefault(known) is not { IsOver: false }) playing[known] = start();
    }
}

public sealed class HostEngineSkeletonData(Puppet puppet) : HostEngineDataElement
{
    public Puppet skeletonAnimation => puppet;
}

public sealed class HostEngineMovementData(SceneObject moved) : HostEngineDataElement
{
    public SceneObject movementTransform => moved;
}

/// <summary>A figure always faces the camera: turning mirrors it.</summary>
public sealed class HostEngineRotationData(SceneObject figure, bool isDrawnFacingLeft = false) : HostEngineDataElement
{
    public SceneObject Figure => figure;

    internal void Turn(Quaternion turn) =>
        figure.Scale = figure.Scale with { X = Math.Abs(figure.Scale.X) * (Facing.IsLeft(turn) == isDrawnFacingLeft ? 1 : -1) };
}

public sealed class HostEngineInputData(TapArea area) : HostEngineDataElement
{
    public TapArea touchSelectable => area;
}

/// <param name="overHead">Where the bubble's tail points.</param>
public sealed class HostEngineBubbleDialogData(SceneObject overHead) : HostEngineDataElement
{
    public SceneObject characterTransform => overHead;
    internal Slot<BubbleDialogItem> Bubble;
}

public sealed class HostEngineSpawnAnimationData(SceneObject item) : HostEngineDataElement
{
    public SceneObject itemTransform => item;
    public bool turnOnSpawnAnimation = true;
}

public sealed class HostEngineWiggleAnimationData(SceneObject item) : HostEngineDataElement
{
    public SceneObject itemTransform => item;
    public bool turnOnWiggleAnimation = true;
}

/// <param name="pointer">Inactive in the template.</param>
public sealed class HostEngine_Arrow_Data(SceneObject pointer) : HostEngineDataElement
{
    public SceneObject arrow => pointer;
}

/// <summary>Bursts of a template, each on an inactive object of its own, for its own events to throw.</summary>
public sealed class ParticleEffectController(params Burst[] particles) : HostEngineDataElement
{
    public void PlayParticle(int index)
    {
        particles[index].Object.Active = false;  // a burst is thrown at each activation
        particles[index].Object.Active = true;
    }

    public void StopParticles()
    {
        foreach (var burst in particles) burst.Object.Active = false;
    }
}
