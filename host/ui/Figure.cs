using System.Numerics;

namespace Wemble.Host;

/// <summary>A puppet as a part of a screen.</summary>
public sealed class Figure(Puppet puppet, float height) : Component, IMeasured
{
    public Puppet Puppet { get; } = puppet;

    public Vector2 Measure(AvailableSpace room)
    {
        var drawing = Puppet.Size;
        if (drawing.Y <= 0) return new(height / 2, height);
        float scale = height / drawing.Y;
        var foot = (Puppet.Anchor - drawing / 2) * scale;
        Puppet.Object.Scale = new(scale, scale, 1);
        Puppet.Object.Position = new(foot.X, -foot.Y, 0);
        return drawing * scale;
    }

    public void Arrange(Vector2 size) { }
}
