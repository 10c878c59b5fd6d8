using System.Numerics;

namespace Wemble.Map;

/// <summary>Keeps the player's touches on the elements. <see cref="EngineInputService"/> reports them.</summary>
public interface IInputService : IFundamentalService;

/// <summary>The player's current or last touch on an element, with a finger or the mouse.</summary>
public sealed class InputComponent : MapComponent
{
    public bool IsTouching;

    /// <summary>How long the touch has lasted, in seconds. It grows in steps of 0.1.</summary>
    public float LastTouchDuration;

    /// <summary>Where the touch began, in pixels of the screen.</summary>
    public Vector3 LastFingerPosition;

    /// <summary>Whether this touch has already selected the element. Holding it longer has no further effect.</summary>
    public bool HasSelectedElement;
}

public sealed class InputService(MapWorld world) : MapFeatureService(world), IInputService
{
    protected override void AddComponents() => World.AddToAll<InputComponent>();
}
