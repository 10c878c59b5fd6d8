using System.Numerics;

namespace Wemble.Host;

/// <summary>One thing in the order of drawing: something seen, or a group of such.</summary>
struct DrawEntry
{
    public int Layer, Order, Index;
    public float Depth;
    public Component? Component;  // something seen; in a list for touch, something touched
    public DrawGroup? Group;
    public Matrix3x2 Transform;
    public float Alpha;
    public bool IsInDraggedWorld;  // lies in the world of a camera that roams

    public static int InOrder(DrawEntry a, DrawEntry b)
    {
        if (a.Layer != b.Layer) return a.Layer.CompareTo(b.Layer);
        if (a.Order != b.Order) return a.Order.CompareTo(b.Order);
        if (a.Depth != b.Depth) return b.Depth.CompareTo(a.Depth);  // the farther first
        return a.Index.CompareTo(b.Index);
    }
}
