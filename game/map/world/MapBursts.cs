using System.Numerics;

namespace Wemble.Map;

public static class MapBursts
{
    /// <summary>Over whatever is mended or chosen.</summary>
    public const string Restored = "restored";

    /// <summary>Over everything in the town, from a place in the world. It removes itself.</summary>
    public static void Throw(string burst, Vector3 place, float scale = 1)
    {
        if (Run.Current.Get<MapStage>().Root is not { } root) return;
        var holder = Holder(root, scale);
        holder.WorldPosition = place;
        holder.Later(holder.Throw(burst).Length, holder.Destroy);
    }

    internal static SceneObject Holder(SceneObject parent, float scale) =>
        new SceneObject("burst", parent) { Rotation = MapSpace.CameraTurn, Scale = new(scale) }.Add(new Block { Order = MapOrders.Bursts }).Object;
}
