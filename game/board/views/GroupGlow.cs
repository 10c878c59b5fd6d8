using SkiaSharp;

namespace Wemble.Board;

/// <summary>A bright outline around the group under the mouse. Its object is at the upper left corner of the board.</summary>
sealed class GroupGlow(Grid grid, BoardTouch touch) : Drawable
{
    const float Width = 7, FadeSeconds = .12f;

    ChainInfo? shownGroup;
    Shape? outline;

    protected override void Created()
    {
        Order = 200;
        Alpha = 0;
    }

    protected override void Frame()
    {
        var group = FindGroupToShow();
        bool hasChanged = group != null && group != shownGroup;  // without a group, the outline of the last one fades
        if (hasChanged)
        {
            shownGroup = group;
            outline = null;
            Alpha = 0;
        }
        float alphaStep = (float)Clock.Delta / FadeSeconds;
        Alpha = Math.Clamp(Alpha + (group != null ? alphaStep : -alphaStep), 0, 1);
    }

    ChainInfo? FindGroupToShow()
    {
        if (!grid.AcceptsTaps || grid.SelectedTool != null || touch.PointedCell is not { } cell) return null;
        var group = grid.ChainManager.ChainOf(cell);
        if (group == null || grid.LevelManager.IsDarkened(group)) return null;
        return group;
    }

    protected override void Paint(Painter p)
    {
        if (shownGroup == null || Alpha == 0) return;
        outline ??= new CellOutline(shownGroup.Cells, margin: 0).Shape(grown: 1, cornerRadius: 35);
        var colour = SKColors.White;
        // Two wide and pale lines under the bright one make it glow.
        p.DrawOutline(outline, colour.WithAlpha(30), Width * 4);
        p.DrawOutline(outline, colour.WithAlpha(50), Width * 2.4f);
        p.DrawOutline(outline, colour, Width);
    }
}
