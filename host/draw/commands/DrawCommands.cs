using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// The recorded commands of a frame, in drawing order. First comes the ground, which hardly ever changes, such as the land of the map. Then
/// come the rest of the world, and what is fixed to the screen, such as buttons.
/// </summary>
sealed class DrawCommands
{
    const int NotReached = int.MaxValue;

    readonly List<DrawCommand> commands = [];

    /// <summary>The clips and layers that have begun and not ended: the index of each one, and the clip bounds before it.</summary>
    readonly Stack<(int Start, SKRectI OuterClipBounds)> openGroups = [];

    /// <summary>The index of the first command that doesn't belong to the ground.</summary>
    int firstIndexAboveGround;

    /// <summary>The index of the first command that is fixed to the screen.</summary>
    int firstIndexOnScreen;

    /// <summary>How many commands are invisible, because a later picture covers the whole view.</summary>
    int coveredCount;

    /// <summary>What the window shows, in pixels of the world.</summary>
    public SKRectI View { get; private set; }

    /// <summary>The area in which commands are recorded now. It is the view, enlarged to whole cells, or less inside a clip.</summary>
    public SKRectI ClipBounds { get; private set; }

    /// <summary>The holes of all overlays: a shape, or an area with rounded corners.</summary>
    public List<(Shape? Shape, SKRect Area, float CornerRadius)> Holes { get; } = [];

    public ReadOnlySpan<DrawCommand> All => CollectionsMarshal.AsSpan(commands);

    /// <summary>The ground. It is returned even if a dialog covers it, because its picture must be ready when the dialog closes.</summary>
    public ReadOnlySpan<DrawCommand> Ground => All[..GroundEnd];

    // PERF: AllAboveGround, World and FixedToScreen leave out what a picture that covers the view hides, such as the town behind the shop.
    public ReadOnlySpan<DrawCommand> AllAboveGround => Visible(GroundEnd, commands.Count);
    public ReadOnlySpan<DrawCommand> World => Visible(0, WorldEnd);
    public ReadOnlySpan<DrawCommand> FixedToScreen => Visible(WorldEnd, commands.Count);

    /// <summary>
    /// The commands above the ground that move with the view when it is dragged. Overlays without holes directly after the world are
    /// included, because they look the same everywhere.
    /// </summary>
    public ReadOnlySpan<DrawCommand> ThingsOnMap => Visible(GroundEnd, WorldEndWithOverlays);

    /// <summary>The other commands above the ground. They stay at their place on the screen when the view is dragged.</summary>
    public ReadOnlySpan<DrawCommand> ButtonsAndDialogs => Visible(WorldEndWithOverlays, commands.Count);

    /// <summary>Whether the commands that are being recorded belong to the world.</summary>
    public bool IsInWorld => firstIndexOnScreen == NotReached;

    int GroundEnd => Math.Min(firstIndexAboveGround, WorldEnd);
    int WorldEnd => Math.Min(firstIndexOnScreen, commands.Count);

    /// <summary>The end of the world, or of the overlays without holes that directly follow it.</summary>
    int WorldEndWithOverlays
    {
        get
        {
            int end = WorldEnd;
            while (end < commands.Count && All[end] is { Parameters.Kind: DrawCommandKind.Overlay, Count: 0 }) end++;
            return end;
        }
    }

    /// <summary>The commands in this range, without those that a picture covers.</summary>
    ReadOnlySpan<DrawCommand> Visible(int from, int to) => All[Math.Max(from, coveredCount)..Math.Max(to, coveredCount)];

    /// <summary>Removes the commands of the last frame, and begins a new one.</summary>
    public void Begin(SKRectI view)
    {
        commands.Clear();
        openGroups.Clear();
        Holes.Clear();
        View = view;
        ClipBounds = Cells.ToPixels(Cells.Around(view));  // the world's pixels are divided into cells, which are always drawn as a whole
        firstIndexAboveGround = NotReached;
        firstIndexOnScreen = NotReached;
        coveredCount = 0;
    }

    /// <summary>Called before each command that doesn't belong to the ground. Only the first call counts.</summary>
    public void EnsureGroundEnded()
    {
        // A clip or layer is drawn as a whole, so the ground can't end inside one.
        if (openGroups.Count == 0) firstIndexAboveGround = Math.Min(firstIndexAboveGround, commands.Count);
    }

    /// <summary>Called before each command that is fixed to the screen. Only the first call counts.</summary>
    public void EnsureWorldEnded()
    {
        // A clip or layer is drawn as a whole, so the world can't end inside one.
        if (openGroups.Count == 0) firstIndexOnScreen = Math.Min(firstIndexOnScreen, commands.Count);
    }

    /// <summary>
    /// Returns the pixels that drawing in this area may change, with one more on each side for smoothed edges. Empty if the area lies
    /// outside of <see cref="ClipBounds"/>.
    /// </summary>
    public SKRectI BoundsOf(in SKRect area, in Matrix3x2 transform)
    {
        // The transform may rotate the area, so find out how far its corners reach from its middle.
        var middle = Vector2.Transform(new(area.MidX, area.MidY), transform);
        float halfWidth = Math.Abs(area.Width) / 2, halfHeight = Math.Abs(area.Height) / 2;
        float reachX = Math.Abs(transform.M11) * halfWidth + Math.Abs(transform.M21) * halfHeight + 1;
        float reachY = Math.Abs(transform.M12) * halfWidth + Math.Abs(transform.M22) * halfHeight + 1;
        return Cells.Intersection(ClipBounds, new(
            (int)MathF.Floor(middle.X - reachX), (int)MathF.Floor(middle.Y - reachY),
            (int)MathF.Ceiling(middle.X + reachX), (int)MathF.Ceiling(middle.Y + reachY)));
    }

    public void Add(in DrawCommand command)
    {
        if (command.Bounds.IsEmpty) return;
        if (openGroups.Count == 0 && command.CoversView(View)) coveredCount = commands.Count;
        commands.Add(command);
    }

    /// <summary>Begins a clip or a layer.</summary>
    /// <param name="bounds">Commands outside of these bounds are left out.</param>
    public void BeginGroup(in DrawParameters parameters, SKRectI bounds)
    {
        openGroups.Push((commands.Count, ClipBounds));
        commands.Add(new() { Parameters = parameters });  // EndGroup adds its bounds
        ClipBounds = bounds;
    }

    /// <summary>Ends the last clip or layer. If it has no commands, it is removed. Otherwise its bounds enclose them.</summary>
    public void EndGroup()
    {
        var (start, outerClipBounds) = openGroups.Pop();
        ClipBounds = outerClipBounds;
        bool isEmpty = start == commands.Count - 1;
        if (isEmpty)
        {
            commands.RemoveAt(start);
            return;
        }
        int firstInner = start + 1;
        var bounds = commands[firstInner].Bounds;
        var otherInnerCommands = CollectionsMarshal.AsSpan(commands)[(firstInner + 1)..];
        foreach (ref readonly var inner in otherInnerCommands) bounds = SKRectI.Union(bounds, inner.Bounds);
        commands.Add(new() { Parameters = new() { Kind = DrawCommandKind.End }, Bounds = bounds });
        int countWithEnd = commands.Count - firstInner;
        commands[start] = commands[start] with { Bounds = bounds, Count = countWithEnd };
    }
}
