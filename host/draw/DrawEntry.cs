using System.Numerics;

namespace Wemble.Host;

/// <summary>An entry of a <see cref="DrawList"/>: a component, or a group of further entries.</summary>
struct DrawEntry
{
    /// <summary>Its index in the group before sorting.</summary>
    public int Index;
    public int Layer, Order;

    /// <summary>The distance from the camera.</summary>
    public float Depth;

    /// <summary>What is drawn. In a list for touch, what can be touched. Null for a group.</summary>
    public Component? Component;
    public DrawGroup? Group;

    /// <summary>From pixels around the object, y down, to pixels of the screen.</summary>
    public Matrix3x2 Transform;
    public float Alpha;

    /// <summary>Whether it lies in the world that the player can drag, so that it moves with the view.</summary>
    public bool IsInDraggableWorld;

    /// <summary>Compares two entries for sorting. What comes first is drawn first, and lies behind.</summary>
    public static int CompareOrder(DrawEntry a, DrawEntry b)
    {
        if (a.Layer != b.Layer) return a.Layer.CompareTo(b.Layer);
        if (a.Order != b.Order) return a.Order.CompareTo(b.Order);
        if (a.Depth != b.Depth) return b.Depth.CompareTo(a.Depth);  // distant things lie behind
        return a.Index.CompareTo(b.Index);
    }
}
