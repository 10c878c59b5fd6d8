using System.Numerics;

namespace Wemble.Board;

/// <summary>Passes taps on to the cells, shrinks the group that the player is pressing, and finds the cell under the mouse.</summary>
sealed class BoardTouch(Grid grid, Camera camera) : Component
{
    TapArea area = null!;

    readonly List<CellContent> pressedItems = [];
    Cell? pressedCell;
    (Vector2? Mouse, float CameraSize, Vector3 CameraPosition) lastView;

    /// <summary>The cell under the mouse. Null if something else would get the click.</summary>
    public Cell? PointedCell { get; private set; }

    protected override void Created()
    {
        area = Object.Add(new TapArea { Size = new Vector2(grid.ColCount, grid.RowCount) * CellOutline.CellPixels });
        area.Pressed += finger => Press(CellAt(finger.At));
        area.Released += _ => Release();
        area.Tapped += () => pressedCell?.OnCellClicked();
    }

    void Press(Cell? cell)
    {
        pressedCell = cell;
        if (cell == null || !grid.AcceptsTaps || !grid.LevelManager.IsCellAllowToSelect(cell)) return;
        var group = grid.ChainManager.ChainOf(cell);
        if (group != null)
        {
            // Cells that were emptied a moment ago have no item, so they are left out.
            pressedItems.AddRange(group.Cells.Select(c => c.CurrentItem).OfType<CellContent>());
        }
        foreach (var item in pressedItems) Resize(item, size: .93f, seconds: .06, Ease.OutQuad);
    }

    void Release()
    {
        foreach (var item in pressedItems)
            if (!item.IsLeaving) Resize(item, size: 1, seconds: .18, Ease.OutBack);
        pressedItems.Clear();
    }

    static void Resize(CellContent item, float size, double seconds, Ease ease)
    {
        item.Content.StopMotion(nameof(Press));
        item.Content.ScaleTo(size, seconds).With(ease).Named(nameof(Press));
    }

    protected override void Frame()
    {
        // Only search again if the mouse has moved, or the camera, which moves the board below the mouse.
        var touch = Run.Get<Touch>();
        var view = (touch.Mouse, camera.Size, camera.Object.Position);
        if (view == lastView) return;
        lastView = view;
        PointedCell = CellUnderMouse(touch);
    }

    Cell? CellUnderMouse(Touch touch)
    {
        if (touch.Mouse is not { } mouse) return null;
        var cell = CellAt(mouse);
        if (cell == null) return null;
        return touch.UnderMouse == area ? cell : null;
    }

    Cell? CellAt(Vector2 pixel)
    {
        var position = grid.BoardRoot.ToLocal(camera.ToWorld(pixel));
        int x = (int)MathF.Round(position.X);
        int y = (int)MathF.Round(grid.RowCount - position.Y);
        var cell = grid.GetCellAt(x, y);
        return cell is { IsExist: true } ? cell : null;
    }
}
