using System.Numerics;

namespace Wemble.Host;

public static class Bursts
{
    /// <summary>What its grains show, for whoever has them read ahead.</summary>
    public static IEnumerable<Picture> PicturesOf(Run run, string burst) => run.Get<BurstLibrary>().Of(burst).Particles.Select(grain => run.Get<Pictures>().Of(grain.Picture));

    /// <summary>Throws a burst under this object, at a place in its own space. It removes itself.</summary>
    public static Burst Throw(this SceneObject o, string name, Vector3 place = default)
    {
        var thrown = new SceneObject(name, o) { Position = place };
        var burst = thrown.Add(new Burst(name));
        thrown.Later(burst.Length, thrown.Destroy);
        return burst;
    }
}
