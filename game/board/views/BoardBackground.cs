using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>What the items lie in: a cream frame, a turquoise line and the chequered bed, in the form of the level. It stands at the upper left corner.</summary>
sealed class BoardBackground(Grid grid) : Drawable
{
    const float Air = 64, Lip = 13;
    const int UnderTheItems = -100;

    // PERF: a wide board is always shown smaller than it was drawn, and would take nine megabytes.
    const int WideBoard = 13;
    const float SizeOfWide = .8f;

    static readonly SKColor frameTop = new(0xFFFFF3D9), frameFoot = new(0xFFF6C383), lipTop = new(0xFFD69A5C), lipFoot = new(0xFFB8743F),
        line = new(0xFF1E9DA3), lineFoot = new(0xFF17858D), edge = new(0xFF204C66), shadow = new(0x66173020);

    SketchedPicture? bed;

    protected override void Created() => Order = UnderTheItems;
    protected override void Destroyed() => bed?.Dispose();

    /// <summary>PERF: a level that nobody looks at has no bed.</summary>
    protected override void Paint(Painter p)
    {
        bed ??= Draw();
        p.Picture(bed.Picture, Matrix3x2.CreateTranslation(-Air, -Air), SKColors.White);
    }

    SketchedPicture Draw()
    {
        var cells = grid.Cells.Where(cell => cell.IsExist).ToList();
        var outline = new CellOutline(cells, Air);
        Shape frame = outline.Shape(grown: 23, round: 56), inner = outline.Shape(grown: 10, round: 43), ground = outline.Shape(grown: 4, round: 37);
        return new Sketch(grid.ColCount * CellOutline.CellPixels + 2 * Air, grid.RowCount * CellOutline.CellPixels + 2 * Air)
            .Fill(frame, shadow, down: 26, blur: 12)
            .Fill(frame, lipTop, lipFoot, down: Lip)
            .Fill(frame, frameTop, frameFoot)
            .Fill(inner, line, lineFoot)
            .Fill(ground, edge)
            .Place(ground, [.. cells.Select(cell => (PictureOf(cell), new Vector2(cell.X, cell.Y) * CellOutline.CellPixels + new Vector2(Air)))])
            .Finish("board bed", grid.ColCount >= WideBoard ? SizeOfWide : 1);
    }

    Picture PictureOf(Cell cell) => Run.Get<Pictures>().Of((cell.X + cell.Y) % 2 == 0 ? "cell-light" : "cell-dark");
}
