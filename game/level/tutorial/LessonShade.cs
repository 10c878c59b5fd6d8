using System.Numerics;
using SkiaSharp;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Darkens the screen during a lesson, except for the highlighted cells and panels. It doesn't stop taps: the board itself checks which
/// cells can be tapped.
/// </summary>
sealed class LessonShade(Grid grid, LevelHud hud, bool fadesIn) : Drawable
{
    const float FadeSeconds = 1, RimPixels = 7;
    static readonly SKColor dark = new(0xBD1C1236), rim = new(0xFFFFF6B8);

    /// <summary>The shapes of everything that isn't darkened.</summary>
    readonly List<Shape> brightShapes = [];

    /// <summary>Each panel has the index of its shape in <see cref="brightShapes"/>, and the area for which that shape was made.</summary>
    readonly List<(CoreHighlightItems Item, int ShapeIndex, SKRect Area)> highlightedPanels = [];

    protected override void Created()
    {
        Layer = 20;
        Alpha = fadesIn ? 0 : 1;
        // The upper left corner of the board, from which CellOutline counts.
        Object.Position = new(-.5f, grid.RowCount + .5f, 0);
        if (fadesIn) Object.Animate(0, 1, FadeSeconds, alpha => Alpha = (float)alpha);
    }

    public void Highlight(IEnumerable<Cell> cells) => brightShapes.Add(new CellOutline(cells, margin: 0).Shape(grown: 4, cornerRadius: 30));

    /// <summary>Highlights a panel. Does nothing if the panel is highlighted already, or isn't on the screen.</summary>
    public void Highlight(CoreHighlightItems item)
    {
        var panel = hud.PanelFor(item);
        if (panel == null || highlightedPanels.Exists(known => known.Item == item)) return;
        var area = AreaOf(panel);
        highlightedPanels.Add((item, brightShapes.Count, area));
        brightShapes.Add(ShapeOf(area));
    }

    /// <summary>When the window changes, the panels move, so their shapes must be made anew.</summary>
    protected override void LateFrame()
    {
        for (int i = 0; i < highlightedPanels.Count; i++)
        {
            var panel = hud.PanelFor(highlightedPanels[i].Item);
            if (panel == null) continue;
            var area = AreaOf(panel);
            if (area == highlightedPanels[i].Area) continue;
            highlightedPanels[i] = highlightedPanels[i] with { Area = area };
            brightShapes[highlightedPanels[i].ShapeIndex] = ShapeOf(area);
        }
    }

    /// <returns>The panel's area with a small margin, in pixels of this shade.</returns>
    SKRect AreaOf(Component panel)
    {
        var half = panel.Layout().Size / 2 + new Vector2(8);
        var topLeft = ToPixels(panel.Object.ToWorld(new(-half.X, half.Y, 0)));
        var bottomRight = ToPixels(panel.Object.ToWorld(new(half.X, -half.Y, 0)));
        return new(topLeft.X, topLeft.Y, bottomRight.X, bottomRight.Y);
    }

    static Shape ShapeOf(SKRect area) =>
        new(
            [[new(area.Left, area.Top), new(area.Right, area.Top), new(area.Right, area.Bottom), new(area.Left, area.Bottom)]],
            cornerRadius: 40);

    Vector2 ToPixels(Vector3 world)
    {
        var local = Object.ToLocal(world);
        return new Vector2(local.X, -local.Y) * CellOutline.CellPixels;
    }

    protected override void Paint(Painter p)
    {
        p.CoverView(dark, brightShapes);
        foreach (var shape in brightShapes) p.DrawOutline(shape, rim, RimPixels);
    }
}
