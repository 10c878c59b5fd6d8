using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// How a part is laid out: the size and alignment that it asks for, and the size that it got. The box around it sets the position of the
/// part's object in every frame, so animations must change <see cref="Offset"/>, the scale or the angle instead. In this class, x counts in
/// reading direction and y downwards.
/// </summary>
public sealed class PartLayout : Component
{
    readonly List<IMeasured> contents = [];
    int knownComponentCount;

    /// <summary>A fixed width. Null if it depends on the content.</summary>
    public float? Width { get; set; }

    /// <summary>A fixed height. Null if it depends on the content.</summary>
    public float? Height { get; set; }

    /// <summary>The smallest size that the part asks for, however little it contains.</summary>
    public Vector2 MinSize { get; set; }

    /// <summary>How much of the free space in a row or column the part gets, in proportion to the other growing parts.</summary>
    public float Grow { get; set; }

    /// <summary>Whether the part is as wide as its column, as high as its row, or as large as its layers.</summary>
    public bool Fills { get; set; }

    /// <summary>Whether the part is scaled until it covers all of its layers. It keeps its proportions.</summary>
    public bool IsScaledToCover { get; set; }

    /// <summary>The empty space between the part's edges and its content.</summary>
    public Edges Pad { get; set; }

    /// <summary>The horizontal alignment in a column, in layers or in the cell of a grid.</summary>
    public Side Side { get; set; } = Side.Middle;

    /// <summary>The vertical alignment in a row, in layers or in the cell of a grid: 0 is the top, 1 the bottom.</summary>
    public float VerticalShare { get; set; } = .5f;

    /// <summary>If set, the part is placed at this point of its box, independent of the other parts.</summary>
    public Pin? Pin { get; set; }

    /// <summary>How far an animation has moved the part away from its place.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>The size that the part got in the last layout.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The size that the part asked for when it was last measured.</summary>
    public Vector2 DesiredSize { get; private set; }

    /// <summary>Whether the part is placed after its neighbours, instead of being pinned to a point.</summary>
    internal bool IsInFlow => Pin == null;

    /// <summary>
    /// The measured components on the same object. PERF: they are searched again only when components were added or removed.
    /// </summary>
    List<IMeasured> Contents
    {
        get
        {
            if (knownComponentCount == Object.Components.Count) return contents;
            knownComponentCount = Object.Components.Count;
            contents.Clear();
            foreach (var component in Object.Components)
            {
                if (component is IMeasured measured) contents.Add(measured);
            }
            return contents;
        }
    }

    public Vector2 Measure(AvailableSpace space)
    {
        float availableWidth = (Width ?? space.Width) - Pad.Horizontal;
        float availableHeight = (Height ?? space.Height) - Pad.Vertical;
        var spaceInside = new AvailableSpace(availableWidth, availableHeight, IsWidthExact: Width != null || space.IsWidthExact);
        var size = Vector2.Zero;
        foreach (var content in Contents) size = Vector2.Max(size, content.Measure(spaceInside));
        DesiredSize = new(
            Width ?? Math.Max(MinSize.X, size.X + Pad.Horizontal),
            Height ?? Math.Max(MinSize.Y, size.Y + Pad.Vertical));
        return DesiredSize;
    }

    /// <param name="middle">The part's middle, seen from the middle of its box. Here x always counts to the right.</param>
    internal void Place(Vector2 middle, Vector2 size, bool rightToLeft)
    {
        Size = size;
        Object.Position = new(middle.X + (rightToLeft ? -Offset.X : Offset.X), -middle.Y - Offset.Y, Object.Position.Z);
        var sizeInside = new Vector2(size.X - Pad.Horizontal, size.Y - Pad.Vertical);
        foreach (var content in Contents) content.Arrange(sizeInside);
    }
}

/// <summary>Widths of the empty space at the four edges of a part. Start is the side where reading begins.</summary>
public readonly record struct Edges(float Start, float Top, float End, float Bottom)
{
    public float Horizontal => Start + End;
    public float Vertical => Top + Bottom;
}

/// <summary>
/// Pins a part to a point of its box. <paramref name="X"/> and <paramref name="Y"/> choose the point, from (0, 0) at the upper corner where
/// reading begins to (1, 1) at the opposite one. The same point of the part lies there, moved by <paramref name="Dx"/> and <paramref
/// name="Dy"/>.
/// </summary>
public readonly record struct Pin(float X, float Y, float Dx, float Dy);
