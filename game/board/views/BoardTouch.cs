using System.Numerics;
using Wemble.Host;

namespace Wemble.Board;

/// <summary>Brings taps and the mouse to the cells under them.</summary>
sealed class BoardTouch(Grid grid, Camera camera) : Component
{
    TapArea area = null!;
    Cell? pressed;
    Vector2? lastMouse;

    /// <summary>The cell under the mouse, if a tap would reach it.</summary>
    public Cell? Pointed { get; private set; }

    protected override void Created()
    {
        area = Object.Add(new TapArea { Size = new Vector2(grid.ColCount, grid.RowCount) * CellOutline.CellPixels });
        area.Pressed += finger => pressed = CellAt(finger.At);
        area.Tapped += () => pressed?.OnCellClicked();
    }

    protected override void Frame()
    {
        var touch = Run.Get<Touch>();
        if (touch.Mouse == lastMouse) return;
        lastMouse = touch.Mouse;
        Pointed = touch.Mouse is { } at && CellAt(at) is { } cell && touch.UnderMouse == area ? cell : null;
    }

    Cell? CellAt(Vector2 pixel)
    {
        var place = grid.Items.ToLocal(camera.ToWorld(pixel));
        return grid.GetCellAt((int)MathF.Round(place.X), (int)MathF.Round(grid.RowCount - place.Y)) is { IsExist: true } cell ? cell : null;
    }
}
