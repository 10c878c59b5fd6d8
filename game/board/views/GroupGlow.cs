using SkiaSharp;

namespace Wemble.Board;

/// <summary>
/// A bright outline around a group. It is white for the group under the mouse, and golden for the group of a hint. Its object is at the
/// upper left corner of the board.
/// </summary>
sealed class GroupGlow(Grid grid, BoardTouch touch) : Drawable
{
    const float Width = 7, FadeSeconds = .12f, HintFadeSeconds = .3f;
    static readonly SKColor gold = new(0xFFFFF0A0);

    ChainInfo? shownGroup;
    Shape? outline;
    bool isHintOutline;

    protected override void Created()
    {
        Order = 200;
        Alpha = 0;
    }

    protected override void Frame()
    {
        var group = FindGroupToShow();
        if (group != null)  // otherwise the outline of the last group fades
        {
            isHintOutline = group != PointedGroup;
            if (group != shownGroup)
            {
                shownGroup = group;
                outline = null;
                Alpha = 0;
            }
        }

        // The outline of a hint fades slowly. After a move it disappears quickly: the board accepts no taps then.
        float fadeSeconds = isHintOutline && grid.AcceptsTaps ? HintFadeSeconds : FadeSeconds;
        float alphaStep = (float)Clock.Delta / fadeSeconds;
        Alpha = Math.Clamp(Alpha + (group != null ? alphaStep : -alphaStep), 0, 1);
    }

    ChainInfo? FindGroupToShow()
    {
        if (!grid.AcceptsTaps || grid.SelectedTool != null) return null;
        var group = PointedGroup ?? HintedGroup;
        if (group == null || grid.LevelManager.IsDarkened(group)) return null;
        return group;
    }

    ChainInfo? PointedGroup => touch.PointedCell is { } cell ? grid.ChainManager.ChainOf(cell) : null;

    /// <summary>The group of a hint. Null if there is no hint now, or if the board has changed since the hint.</summary>
    ChainInfo? HintedGroup => grid.HintManager.HighlightedHint is { } hint ? grid.ChainManager.GetChain(hint.Key) : null;

    protected override void Paint(Painter p)
    {
        if (shownGroup == null || Alpha == 0) return;
        outline ??= new CellOutline(shownGroup.Cells, margin: 0).Shape(grown: 1, cornerRadius: 35);
        var colour = isHintOutline ? gold : SKColors.White;
        // Two wide and pale lines under the bright one make it glow.
        p.DrawOutline(outline, colour.WithAlpha(30), Width * 4);
        p.DrawOutline(outline, colour.WithAlpha(50), Width * 2.4f);
        p.DrawOutline(outline, colour, Width);
    }
}
