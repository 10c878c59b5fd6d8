using System.Numerics;

namespace Wemble.Host;

/// <summary>Shows a puppet as a part of a screen, scaled to the given height.</summary>
public sealed class Figure(Puppet puppet, float height) : Component, IMeasured
{
    public Puppet Puppet { get; } = puppet;

    /// <summary>Scales the puppet to the given height, however much space there is, and puts its drawing into the middle.</summary>
    public Vector2 Measure(AvailableSpace space)
    {
        var drawing = Puppet.Size;
        if (drawing.Y <= 0) return new(height / 2, height);  // there is no such puppet
        float scale = height / drawing.Y;
        Puppet.Object.Scale = new(scale, scale, 1);

        // A puppet is placed by its anchor, for example its feet. To bring its middle to (0, 0), the anchor must lie this far from there.
        var anchorFromMiddle = (Puppet.Anchor - drawing / 2) * scale;
        Puppet.Object.Position = new(anchorFromMiddle.X, -anchorFromMiddle.Y, 0);  // in the scene, y points up
        return drawing * scale;
    }

    public void Arrange(Vector2 size) { }
}
