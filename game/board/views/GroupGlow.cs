using SkiaSharp;

namespace Wemble.Board;

/// <summary>
/// A line of light around a group: white around the one that a click would clear, else for a moment golden around the hinted one.
/// It stands at the board's upper left corner.
/// </summary>
sealed class GroupGlow(Grid grid, BoardTouch touch) : Drawable
{
    const float Width = 7, FadeSeconds = .12f, HintFadeSeconds = .3f;
    static readonly SKColor gold = new(0xFFFFF0A0);

    ChainInfo? shown;
    Shape? line;
    bool isHint;

    protected override void Created() => (Order, Alpha) = (200, 0);

    ChainInfo? Pointed => touch.Pointed is { } cell ? grid.ChainManager.ChainOf(cell) : null;

    ChainInfo? Hinted => grid.HintManager.HighlightedHint is { } hint ? grid.ChainManager.GetChain(hint.Key) : null;

    protected override void Frame()
    {
        var chain = grid.AcceptsTaps && grid.SelectedTool == null ? Pointed ?? Hinted : null;
        if (chain != null && grid.LevelManager.IsDarkened(chain)) chain = null;
        if (chain != null) isHint = chain != Pointed;
        if (chain != null && chain != shown) (shown, line, Alpha) = (chain, null, 0);
        float step = (float)Clock.Delta / (isHint && grid.AcceptsTaps ? HintFadeSeconds : FadeSeconds);
        Alpha = Math.Clamp(Alpha + (chain != null ? step : -step), 0, 1);
    }

    protected override void Paint(Painter p)
    {
        if (shown == null || Alpha == 0) return;
        line ??= new CellOutline(shown.Cells, air: 0).Shape(grown: 1, round: 35);
        var colour = isHint ? gold : SKColors.White;
        p.Line(line, colour.WithAlpha(30), Width * 4);
        p.Line(line, colour.WithAlpha(50), Width * 2.4f);
        p.Line(line, colour, Width);
    }
}
