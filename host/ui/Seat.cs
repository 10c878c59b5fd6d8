using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// How a part sits among others: what it asks for, and the place that the layout gave it. The layout owns the place; motion
/// owns <see cref="Offset"/>, scale and angle. Everything here counts x towards the end of the line and y downwards.
/// </summary>
public sealed class Seat : Component
{
    readonly List<IMeasured> contents = [];
    int known;

    public float? Width { get; set; }
    public float? Height { get; set; }

    /// <summary>What it doesn't get smaller than by itself, whatever it holds.</summary>
    public Vector2 MinSize { get; set; }

    /// <summary>Its share of what is left over along a row or column.</summary>
    public float Grow { get; set; }

    /// <summary>As wide as its column, as high as its row, or both in layers.</summary>
    public bool Fills { get; set; }

    /// <summary>Covers all of the layers it lies in and keeps its proportions: backgrounds.</summary>
    public bool Covers { get; set; }
    public Edges Pad { get; set; }

    /// <summary>Where it sits sideways in a column, in layers or in the cell of a grid.</summary>
    public Side Side { get; set; } = Side.Middle;

    /// <summary>How far down it sits in a row, in layers or in the cell of a grid: 0 is the top, 1 the bottom.</summary>
    public float VerticalShare { get; set; } = .5f;

    /// <summary>Pinned to a point of the box around it, out of line with the others.</summary>
    public Pin? Pin { get; set; }

    /// <summary>How far motion has carried it from its place.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>What it got at the last layout.</summary>
    public Vector2 Size { get; private set; }

    public Vector2 DesiredSize { get; private set; }
    internal bool IsInFlow => Pin == null;

    List<IMeasured> Contents
    {
        get
        {
            if (known == Object.Components.Count) return contents;
            known = Object.Components.Count;
            contents.Clear();
            foreach (var c in Object.Components)
                if (c is IMeasured one) contents.Add(one);
            return contents;
        }
    }

    public Vector2 Measure(AvailableSpace room)
    {
        var inside = new AvailableSpace((Width ?? room.Width) - Pad.Horizontal, (Height ?? room.Height) - Pad.Vertical, Width != null || room.Exact);
        var size = Vector2.Zero;
        foreach (var one in Contents) size = Vector2.Max(size, one.Measure(inside));
        return DesiredSize = new(Width ?? Math.Max(MinSize.X, size.X + Pad.Horizontal), Height ?? Math.Max(MinSize.Y, size.Y + Pad.Vertical));
    }

    /// <param name="middle">From the middle of the part around it, already mirrored: x to the right.</param>
    internal void Place(Vector2 middle, Vector2 size, bool rightToLeft)
    {
        Size = size;
        Object.Position = new(middle.X + (rightToLeft ? -Offset.X : Offset.X), -middle.Y - Offset.Y, Object.Position.Z);
        var inside = new Vector2(size.X - Pad.Horizontal, size.Y - Pad.Vertical);
        foreach (var one in Contents) one.Arrange(inside);
    }
}

/// <summary>Empty space at the four edges.</summary>
public readonly record struct Edges(float Start, float Top, float End, float Bottom)
{
    public float Horizontal => Start + End;
    public float Vertical => Top + Bottom;
}

/// <summary>A point of the box around, 0 to 1 from start and top, and the distance from it. The part's own same point lies there.</summary>
public readonly record struct Pin(float X, float Y, float Dx, float Dy);
