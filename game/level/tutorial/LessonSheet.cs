using System.Numerics;
using SkiaSharp;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>Darkens everything but what a lesson speaks of. Taps go through: the board knows which cells it may take.</summary>
sealed class LessonSheet(Grid grid, LevelHud hud, bool fadesIn) : Drawable
{
    const float FadeSeconds = 1, RimPixels = 7;
    static readonly SKColor dark = new(0xBD1C1236), rim = new(0xFFFFF6B8);
    readonly List<Shape> holes = [];
    readonly List<(CoreHighlightItems Item, int Hole, SKRect Area)> panels = [];

    protected override void Created()
    {
        (Layer, Alpha) = (20, fadesIn ? 0 : 1);
        // Where outlines of cells count from.
        Object.Position = new(-.5f, grid.RowCount + .5f, 0);
        if (fadesIn) Object.Value(0, 1, FadeSeconds, alpha => Alpha = (float)alpha);
    }

    public void Light(IEnumerable<Cell> cells) => holes.Add(new CellOutline(cells, air: 0).Shape(grown: 4, round: 30));

    public void Light(CoreHighlightItems item)
    {
        if (hud.PanelFor(item) is not { } part || panels.Exists(panel => panel.Item == item)) return;
        var area = AreaOf(part);
        panels.Add((item, holes.Count, area));
        holes.Add(HoleOf(area));
    }

    /// <summary>Panels move against the board when the window changes.</summary>
    protected override void LateFrame()
    {
        for (int i = 0; i < panels.Count; i++)
        {
            if (hud.PanelFor(panels[i].Item) is not { } part || AreaOf(part) is var area && area == panels[i].Area) continue;
            panels[i] = panels[i] with { Area = area };
            holes[panels[i].Hole] = HoleOf(area);
        }
    }

    /// <summary>With a little air around it.</summary>
    SKRect AreaOf(Component part)
    {
        var half = part.Seat().Size / 2 + new Vector2(8);
        Vector2 from = ToPixels(part.Object.ToWorld(new(-half.X, half.Y, 0))), to = ToPixels(part.Object.ToWorld(new(half.X, -half.Y, 0)));
        return new(from.X, from.Y, to.X, to.Y);
    }

    static Shape HoleOf(SKRect area) =>
        new([[new(area.Left, area.Top), new(area.Right, area.Top), new(area.Right, area.Bottom), new(area.Left, area.Bottom)]], 40);

    Vector2 ToPixels(Vector3 world)
    {
        var local = Object.ToLocal(world);
        return new Vector2(local.X, -local.Y) * CellOutline.CellPixels;
    }

    protected override void Paint(Painter p)
    {
        p.CoverView(dark, holes);
        foreach (var hole in holes) p.Line(hole, rim, RimPixels);
    }
}
