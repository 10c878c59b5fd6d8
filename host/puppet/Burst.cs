using System.Numerics;

namespace Wemble.Host;

/// <summary>A handful of grains, thrown at each activation of its object.</summary>
public sealed class Burst : Seen
{
    string name;
    double thrownAt = double.NegativeInfinity;

    public Burst(string name) => this.name = name;

    public string Name
    {
        get => name;
        set => name = value;
    }

    /// <summary>Seconds until the last grain is gone.</summary>
    public double Length => 1;
    public bool IsOver => Clock.Time - thrownAt >= Length;

    protected override void Enabled() => thrownAt = Clock.Time;
    protected internal override void Paint(Painter p) { }
}

public static class Bursts
{
    /// <summary>Throws a burst under this object, at a place in its own space. It removes itself.</summary>
    public static Burst Throw(this SceneObject o, string name, Vector3 place = default)
    {
        var thrown = new SceneObject(name, o) { Position = place };
        var burst = thrown.Add(new Burst(name));
        thrown.Later(burst.Length, thrown.Destroy);
        return burst;
    }
}
