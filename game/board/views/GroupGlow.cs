using SkiaSharp;
using Wemble.Host;

namespace Wemble.Board;

/// <summary>A white line around the group that a click would clear. It stands at the board's upper left corner.</summary>
sealed class GroupGlow(Grid grid, BoardTouch touch) : Seen
{
    const float Width = 7, FadeSeconds = .12f;
    ChainInfo? shown;
    Shape? line;

    protected override void Created() => (Order, Alpha) = (200, 0);

    protected override void Frame()
    {
        var chain = grid.AcceptsTaps && grid.SelectedTool == null && touch.Pointed is { } cell && !grid.LevelManager.IsInTheDark(cell)
            ? grid.ChainManager.ChainOf(cell) : null;
        if (chain != null && chain != shown)
        {
            shown = chain;
            line = new CellOutline(chain.Cells, air: 0).Shape(grown: 1, round: 35);
            Alpha = 0;
        }
        Alpha = Math.Clamp(Alpha + (float)Clock.Delta / (chain != null ? FadeSeconds : -FadeSeconds), 0, 1);
    }

    protected override void Paint(Painter p)
    {
        if (line == null || Alpha == 0) return;
        p.Line(line, SKColors.White.WithAlpha(30), Width * 4);
        p.Line(line, SKColors.White.WithAlpha(50), Width * 2.4f);
        p.Line(line, SKColors.White, Width);
    }
}
