using System.Numerics;
using SkiaSharp;
using Wemble.Board;
using Wemble.Host;

namespace Wemble.Level;

/// <summary>Darkens everything but what a lesson speaks of. Taps go through: the board knows which cells it may take.</summary>
sealed class LessonSheet(Grid grid) : Seen
{
    const float FadeSeconds = 1, RimPixels = 7;
    static readonly SKColor dark = new(0xBD1C1236), rim = new(0xFFFFF6B8);
    readonly List<Shape> holes = [];

    protected override void Created()
    {
        (Layer, Alpha) = (20, 0);
        // Where outlines of cells count from.
        Object.Position = new(-.5f, grid.RowCount + .5f, 0);
        Object.Value(0, 1, FadeSeconds, alpha => Alpha = (float)alpha);
    }

    public void Light(IEnumerable<Cell> cells) => holes.Add(new CellOutline(cells, air: 0).Shape(grown: 4, round: 30));

    /// <summary>A part of the screen, with a little air around it.</summary>
    public void Light(Component part)
    {
        var half = part.Seat().Size / 2 + new Vector2(14);
        Vector3 from = part.Object.ToWorld(new(-half.X, half.Y, 0)), to = part.Object.ToWorld(new(half.X, -half.Y, 0));
        var (a, b) = (ToPixels(from), ToPixels(to));
        holes.Add(new([[a, new(b.X, a.Y), b, new(a.X, b.Y)]], 40));
    }

    Vector2 ToPixels(Vector3 world)
    {
        var local = Object.ToLocal(world);
        return new Vector2(local.X, -local.Y) * CellOutline.CellPixels;
    }

    protected override void Paint(Painter p)
    {
        p.Sheet(dark, holes);
        foreach (var hole in holes) p.Line(hole, rim, RimPixels);
    }
}
