using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>
/// The board behind the items: a cream frame, a turquoise line and chequered cells, in the shape of the level. Its object is at the upper
/// left corner of the board.
/// </summary>
sealed class BoardBackground(Grid grid) : Drawable
{
    const float Margin = 64, FrameDepth = 13;
    const int OrderUnderItems = -100;
    const int WideBoardColumns = 13;
    const float WideBoardDensity = .8f;

    static readonly SKColor frameTop = new(0xFFFFF3D9), frameBottom = new(0xFFF6C383);
    static readonly SKColor frameSideTop = new(0xFFD69A5C), frameSideBottom = new(0xFFB8743F);
    static readonly SKColor lineTop = new(0xFF1E9DA3), lineBottom = new(0xFF17858D);
    static readonly SKColor cellEdge = new(0xFF204C66), shadow = new(0x66173020);

    SketchedPicture? drawn;

    protected override void Created() => Order = OrderUnderItems;
    protected override void Destroyed() => drawn?.Dispose();

    protected override void Paint(Painter p)
    {
        drawn ??= Draw();  // PERF: drawn at the first painting, because levels that bots play are never painted
        p.DrawPicture(drawn.Picture, Matrix3x2.CreateTranslation(-Margin, -Margin), SKColors.White);
    }

    SketchedPicture Draw()
    {
        var cells = grid.Cells.Where(cell => cell.IsExist).ToList();
        var outline = new CellOutline(cells, Margin);
        var frame = OutlineGrownBy(pixels: 23);
        var line = OutlineGrownBy(pixels: 10);
        var ground = OutlineGrownBy(pixels: 4);
        float width = grid.ColCount * CellOutline.CellPixels + 2 * Margin;
        float height = grid.RowCount * CellOutline.CellPixels + 2 * Margin;

        // PERF: a wide board is always shown smaller than it was drawn. At full size its picture would take nine megabytes.
        float density = grid.ColCount >= WideBoardColumns ? WideBoardDensity : 1;

        // From back to front. Where Fill gets two colours, it draws a gradient.
        return new Sketch(width, height)
            .Fill(frame, shadow, down: 26, blur: 12)
            .Fill(frame, frameSideTop, frameSideBottom, down: FrameDepth)
            .Fill(frame, frameTop, frameBottom)
            .Fill(line, lineTop, lineBottom)
            .Fill(ground, cellEdge)
            .Place(within: ground, [.. cells.Select(cell => (PictureOf(cell), CornerOf(cell)))])
            .Finish("board background", density);

        Shape OutlineGrownBy(float pixels) => outline.Shape(grown: pixels, cornerRadius: 33 + pixels);
    }

    static Vector2 CornerOf(Cell cell) => new Vector2(cell.X, cell.Y) * CellOutline.CellPixels + new Vector2(Margin);

    Picture PictureOf(Cell cell) => Run.Get<Pictures>().Of((cell.X + cell.Y) % 2 == 0 ? "cell-light" : "cell-dark");
}
