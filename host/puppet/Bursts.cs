using System.Numerics;

namespace Wemble.Host;

/// <summary>Starts bursts, and lists their pictures.</summary>
public static class Bursts
{
    /// <summary>Returns the pictures of a burst, so that callers can preload them.</summary>
    public static IEnumerable<Picture> PicturesOf(Run run, string burst) =>
        run.Get<BurstLibrary>().Of(burst).Kinds.Select(kind => run.Get<Pictures>().Of(kind.Picture));

    /// <summary>Starts a burst at a position relative to this object. It removes itself when it is over.</summary>
    public static Burst StartBurst(this SceneObject o, string name, Vector3 position = default)
    {
        var burstObject = new SceneObject(name, o) { Position = position };
        var burst = burstObject.Add(new Burst(name));
        burstObject.Later(burst.Length, burstObject.Destroy);
        return burst;
    }
}
