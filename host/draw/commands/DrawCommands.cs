using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>A frame written down: the ground, then the rest of the world, then what is fixed to the screen.</summary>
sealed class DrawCommands
{
    readonly List<DrawCommand> list = [];
    readonly Stack<(int Start, SKRectI Room)> open = [];
    int ground, world, hidden;

    /// <summary>What the window shows, in pixels of the world.</summary>
    public SKRectI View { get; private set; }

    /// <summary>Where strokes count now: the whole cells around the view, less what is cut off.</summary>
    public SKRectI ClipBounds { get; private set; }

    /// <summary>Of veils: a shape, or else an area with round corners.</summary>
    public List<(Shape? Shape, SKRect Area, float Round)> Holes { get; } = [];

    public ReadOnlySpan<DrawCommand> All => CollectionsMarshal.AsSpan(list);

    /// <summary>Also where it is hidden: it is kept for the moment when the dialog in front closes.</summary>
    public ReadOnlySpan<DrawCommand> Ground => All[..GroundEnd];

    // PERF: these leave out what lies behind a picture that fills the view, such as a town with its people behind the shop's wall.
    public ReadOnlySpan<DrawCommand> AboveGround => Shown(GroundEnd, list.Count);
    public ReadOnlySpan<DrawCommand> World => Shown(0, WorldEnd);
    public ReadOnlySpan<DrawCommand> OnScreen => Shown(WorldEnd, list.Count);

    /// <summary>What stays the same above the ground wherever the view is: the world, and plain veils right over it.</summary>
    public ReadOnlySpan<DrawCommand> WorldAboveGround
    {
        get
        {
            int end = WorldEnd;
            while (end < list.Count && All[end] is { Parameters.Kind: DrawCommandKind.Overlay, Count: 0 }) end++;
            return Shown(GroundEnd, end);
        }
    }

    public bool IsInWorld => world == int.MaxValue;

    int WorldEnd => Math.Min(world, list.Count);
    int GroundEnd => Math.Min(ground, WorldEnd);

    ReadOnlySpan<DrawCommand> Shown(int from, int to) => All[Math.Max(from, hidden)..Math.Max(to, hidden)];

    public void Begin(SKRectI view)
    {
        list.Clear();
        open.Clear();
        Holes.Clear();
        (View, ClipBounds) = (view, Cells.ToPixels(Cells.Around(view)));
        ground = world = int.MaxValue;
        hidden = 0;
    }

    // A cut or a layer is played as a whole: no part of the frame ends inside one.
    public void EndGround() => ground = open.Count == 0 ? Math.Min(ground, list.Count) : ground;
    public void EndWorld() => world = open.Count == 0 ? Math.Min(world, list.Count) : world;

    /// <summary>The pixels that something may touch, with one more for a smoothed edge; empty where nothing of it counts.</summary>
    public SKRectI BoundsOf(in SKRect area, in Matrix3x2 place)
    {
        var middle = Vector2.Transform(new(area.MidX, area.MidY), place);
        float halfWidth = Math.Abs(area.Width) / 2, halfHeight = Math.Abs(area.Height) / 2;
        float across = Math.Abs(place.M11) * halfWidth + Math.Abs(place.M21) * halfHeight + 1;
        float down = Math.Abs(place.M12) * halfWidth + Math.Abs(place.M22) * halfHeight + 1;
        return Cells.Shared(ClipBounds, new(
            (int)MathF.Floor(middle.X - across), (int)MathF.Floor(middle.Y - down),
            (int)MathF.Ceiling(middle.X + across), (int)MathF.Ceiling(middle.Y + down)));
    }

    public void Add(in DrawCommand stroke)
    {
        if (stroke.Bounds.IsEmpty) return;
        if (open.Count == 0 && stroke.CoversView(View)) hidden = list.Count;
        list.Add(stroke);
    }

    /// <summary>Begins a cut or a layer.</summary>
    public void BeginGroup(in DrawParameters form, SKRectI room)
    {
        open.Push((list.Count, ClipBounds));
        list.Add(new() { Parameters = form });
        ClipBounds = room;
    }

    /// <summary>It is as large as what it holds; one that holds nothing goes.</summary>
    public void EndGroup()
    {
        (int start, ClipBounds) = open.Pop();
        if (start == list.Count - 1)
        {
            list.RemoveAt(start);
            return;
        }
        var bounds = list[^1].Bounds;
        foreach (ref readonly var inner in All[(start + 1)..]) bounds = SKRectI.Union(bounds, inner.Bounds);
        list[start] = list[start] with { Bounds = bounds, Count = list.Count - start };
        list.Add(new() { Parameters = new() { Kind = DrawCommandKind.End }, Bounds = bounds });
    }
}
