using System.Numerics;

namespace Wemble.Map;

/// <summary>A part of an element's scene object that one feature controls, for example the puppet or the tap area.</summary>
public abstract class HostEngineDataElement;

/// <summary>
/// Sits on the root of each element's scene object. It holds the parts that the features control, and fades the object in and out.
/// </summary>
public sealed class HostEngineContainer(params IEnumerable<HostEngineDataElement?> data) : Component
{
    /// <summary>The features need two physics steps to put a new object in its place. It stays invisible until then.</summary>
    const double PlacementSeconds = 2.5 * Clock.PhysicsSeconds;

    /// <summary>Everything that is drawn below this object, with the alpha that it has when the object isn't faded.</summary>
    readonly List<(Action<float> SetAlpha, float FullAlpha)> drawnParts = [];
    float opacity = 1;
    double createdAt;
    Tween? fade;

    public List<HostEngineDataElement> engineComponents { get; } = [.. data.OfType<HostEngineDataElement>()];

    /// <summary>How long the object fades in and out. With 0 it appears and disappears at once.</summary>
    public double FadeSeconds { get; init; } = .25;

    /// <summary>Whether the object appears without fading in, because it has an animation of its own.</summary>
    public bool SkipsFadeIn { get; init; }

    /// <summary>
    /// How long the object stays fully visible before it fades out. Dry ground, for example, waits until green ground has covered it.
    /// </summary>
    public double FadeOutDelay { get; init; }

    /// <summary>Whether the player could see the map when this object appeared. Set before <c>Started</c>.</summary>
    public bool AppearedInView { get; private set; }

    /// <summary>Whether this object has replaced the object of another variant. Set before <c>Started</c>.</summary>
    public bool ReplacedOtherVariant { get; private set; }

    /// <summary>Raised when the element gives up this object. The object may still fade out for a while.</summary>
    public event Action Disappearing = () => { };

    internal ElementTemplate? Template { get; private set; }
    internal bool HasDisappeared { get; private set; }

    /// <summary>Whether the features have put the object in its place, so that the player can see it there.</summary>
    internal bool IsPlaced => Clock.Time - createdAt > PlacementSeconds;

    public T? Data<T>() where T : HostEngineDataElement
    {
        foreach (var element in engineComponents)
        {
            if (element.GetType() == typeof(T)) return (T)element;
        }
        return null;
    }

    internal void Appear(ElementTemplate template, bool isInView, bool replacedOtherVariant, double fadeInDelay)
    {
        Template = template;
        AppearedInView = isInView;
        ReplacedOtherVariant = replacedOtherVariant;
        createdAt = Clock.Time;
        if (isInView && !SkipsFadeIn) FadeIn(PlacementSeconds + fadeInDelay);
    }

    internal void Disappear(bool fadeOut)
    {
        HasDisappeared = true;
        Disappearing();
        if (fadeOut && FadeSeconds > 0) FadeOut();
        else Object.Destroy();
    }

    /// <summary>
    /// Called before the object is put at a distant place without walking there. A copy fades out at the old place, and the object fades
    /// in at the new one.
    /// </summary>
    internal void FadeToNewPlace()
    {
        if (FadeSeconds <= 0) return;
        var copyObject = Object.Parent!.Make(Object.Name, Template!.Build);
        var copy = copyObject.Find<HostEngineContainer>()!;
        var oldPosition = Data<HostEngineMovementData>()!.movementTransform.WorldPosition;
        copy.Data<HostEngineMovementData>()!.movementTransform.WorldPosition = oldPosition;

        // The copy must face the same direction. Figures turn round by being mirrored, so copy the scale.
        var rotation = Data<HostEngineRotationData>();
        if (rotation != null) copy.Data<HostEngineRotationData>()!.Figure.Scale = rotation.Figure.Scale;
        copy.SetOpacity(opacity);
        copy.FadeOut();
        FadeIn(delay: 0);
    }

    /// <summary>Changes when the object fades in, if it isn't fully visible yet.</summary>
    internal void ChangeFadeInDelay(double delay)
    {
        if (opacity < 1) FadeTo(1).After(delay);
    }

    void FadeIn(double delay)
    {
        if (FadeSeconds <= 0) return;
        SetOpacity(0);
        FadeTo(1).After(delay).With(Ease.OutQuad);
    }

    void FadeOut()
    {
        Object.Name = "afterimage";
        foreach (var area in Object.FindAllBelow<TapArea>()) area.On = false;

        // The fade begins slowly. Otherwise the ground would shine through while the next variant fades in.
        FadeTo(0).After(FadeOutDelay).With(Ease.InQuad).OnEnd(Object.Destroy);
    }

    Tween FadeTo(float newOpacity)
    {
        fade?.Kill();
        fade = Object.Animate(opacity, newOpacity, FadeSeconds, value => SetOpacity((float)value));
        return fade;
    }

    void SetOpacity(float newOpacity)
    {
        // At full opacity each part still has its own alpha value. Collect these values, because the faded ones are calculated from them.
        if (opacity == 1)
        {
            drawnParts.Clear();
            CollectDrawnParts(Object);
        }
        opacity = newOpacity;
        foreach (var (setAlpha, fullAlpha) in drawnParts) setAlpha(fullAlpha * newOpacity);
    }

    /// <summary>Remembers the alpha value of everything that is drawn below an object, so that all of it can be faded.</summary>
    void CollectDrawnParts(SceneObject o)
    {
        // A block fades everything below it.
        var block = o.Find<Block>();
        if (block != null)
        {
            drawnParts.Add((SetAlpha: value => block.Alpha = value, FullAlpha: block.Alpha));
            return;
        }
        foreach (var part in o.Components.OfType<Drawable>())
            drawnParts.Add((SetAlpha: value => part.Alpha = value, FullAlpha: part.Alpha));
        foreach (var child in o.Children) CollectDrawnParts(child);
    }
}

/// <summary>Animations of a scene object that isn't a puppet, for example a turning wheel. Several can play at the same time.</summary>
/// <param name="clips">The animations by name. Each function starts its animation.</param>
public sealed class HostEngineAnimationData(IReadOnlyDictionary<string, Func<Tween>> clips) : HostEngineDataElement
{
    readonly Dictionary<string, Tween> playing = [];

    /// <summary>Starts the animation if it isn't playing already. Nothing happens if the object has no such animation.</summary>
    public void Play(string name)
    {
        foreach (var (clipName, start) in clips)
        {
            if (!clipName.Equals(name, StringComparison.OrdinalIgnoreCase)) continue;
            bool isPlaying = playing.GetValueOrDefault(clipName) is { IsOver: false };
            if (!isPlaying) playing[clipName] = start();
        }
    }
}

public sealed class HostEngineSkeletonData(Puppet puppet) : HostEngineDataElement
{
    public Puppet skeletonAnimation => puppet;
}

/// <param name="movedObject">The object that changes its place when the element moves.</param>
public sealed class HostEngineMovementData(SceneObject movedObject) : HostEngineDataElement
{
    public SceneObject movementTransform => movedObject;
}

/// <summary>Turns a figure. Figures are flat and always face the camera, so they are mirrored to look left or right.</summary>
public sealed class HostEngineRotationData(SceneObject figure, bool isDrawnFacingLeft = false) : HostEngineDataElement
{
    public SceneObject Figure => figure;

    internal void SetRotation(Quaternion rotation)
    {
        bool isMirrored = Facing.IsLeft(rotation) != isDrawnFacingLeft;
        float width = Math.Abs(figure.Scale.X);
        figure.Scale = figure.Scale with { X = isMirrored ? -width : width };
    }
}

public sealed class HostEngineInputData(TapArea area) : HostEngineDataElement
{
    public TapArea touchSelectable => area;
}

/// <param name="bubblePlace">An object over the character's head. The tail of the speech bubble points to it.</param>
public sealed class HostEngineBubbleDialogData(SceneObject bubblePlace) : HostEngineDataElement
{
    public SceneObject characterTransform => bubblePlace;

    /// <summary>The open speech bubble, or null.</summary>
    internal Slot<BubbleDialogItem> Bubble;
}

public sealed class HostEngineSpawnAnimationData(SceneObject item) : HostEngineDataElement
{
    public SceneObject itemTransform => item;

    /// <summary>Whether the object hops when it appears.</summary>
    public bool turnOnSpawnAnimation = true;
}

public sealed class HostEngineWiggleAnimationData(SceneObject item) : HostEngineDataElement
{
    public SceneObject itemTransform => item;

    /// <summary>Whether the object wiggles when the player begins to hold it.</summary>
    public bool turnOnWiggleAnimation = true;
}

/// <param name="pointer">The arrow. The template must build it inactive.</param>
public sealed class HostEngine_Arrow_Data(SceneObject pointer) : HostEngineDataElement
{
    public SceneObject arrow => pointer;
}

/// <summary>The particle effects of a template. Each must be on an inactive object of its own.</summary>
public sealed class ParticleEffectController(params Burst[] particles) : HostEngineDataElement
{
    public void PlayParticle(int index)
    {
        // An effect starts when its object becomes active, so switch it off and on again.
        particles[index].Object.Active = false;
        particles[index].Object.Active = true;
    }

    public void StopParticles()
    {
        foreach (var burst in particles) burst.Object.Active = false;
    }
}
