using System.Numerics;

namespace Wemble.Map;

/// <summary>Plays particle effects ("bursts") on the map.</summary>
public static class MapBursts
{
    /// <summary>The burst for things that were restored, or for which the player has chosen another look.</summary>
    public const string Restored = "restored";

    /// <summary>Plays the burst once, in front of everything on the map. Nothing happens if no map is open.</summary>
    public static void Play(string burst, Vector3 worldPosition, float scale = 1)
    {
        var root = Run.Current.Get<MapStage>().Root;
        if (root == null) return;
        var holder = MakeHolder(root, scale);
        holder.WorldPosition = worldPosition;
        double seconds = holder.StartBurst(burst).Length;
        holder.Later(seconds, holder.Destroy);
    }

    /// <summary>Creates an object for a burst. It faces the camera and is drawn in front of everything on the map.</summary>
    internal static SceneObject MakeHolder(SceneObject parent, float scale)
    {
        var holder = new SceneObject("burst", parent) { Rotation = MapSpace.CameraTurn, Scale = new(scale) };
        holder.Add(new Block { Order = MapOrders.Bursts });
        return holder;
    }
}
