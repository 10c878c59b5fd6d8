using System.Numerics;

namespace Wemble.Map;

/// <summary>The finger on an element.</summary>
public sealed class InputComponent : MapComponent
{
    public bool IsTouching;

    /// <summary>Of this touch or the last, in tenths of a second.</summary>
    public float LastTouchDuration;

    /// <summary>Where it came down, in pixels.</summary>
    public Vector3 LastFingerPosition;

    /// <summary>It came down while the picker was open, or has opened it: holding on asks for nothing more.</summary>
    public bool HasSelected;
}

public interface IInputService : IFundamentalService;

public sealed class InputService(MapWorld world) : MapFeatureService(world), IInputService
{
    protected override void Attach() => World.Attach<InputComponent>();
}
