using System.Numerics;

namespace Wemble.Board;

/// <summary>Brings taps and the mouse to the cells under them.</summary>
sealed class BoardTouch(Grid grid, Camera camera) : Component
{
    TapArea area = null!;
    readonly List<CellContent> held = [];
    Cell? pressed;
    (Vector2? Mouse, float Size, Vector3 Place) lastView;

    /// <summary>The cell under the mouse, if a tap would reach it.</summary>
    public Cell? Pointed { get; private set; }

    protected override void Created()
    {
        area = Object.Add(new TapArea { Size = new Vector2(grid.ColCount, grid.RowCount) * CellOutline.CellPixels });
        area.Pressed += finger => Press(CellAt(finger.At));
        area.Released += _ => LetGo();
        area.Tapped += () => pressed?.OnCellClicked();
    }

    void Press(Cell? cell)
    {
        pressed = cell;
        if (cell == null || !grid.AcceptsTaps || !grid.LevelManager.IsCellAllowToSelect(cell)) return;
        // Some of the group may have been hit a moment ago.
        held.AddRange(grid.ChainManager.ChainOf(cell)?.Cells.Select(c => c.CurrentItem).OfType<CellContent>() ?? []);
        foreach (var item in held) Resize(item, .93f, .06, Ease.OutQuad);
    }

    void LetGo()
    {
        foreach (var item in held)
            if (!item.IsRecycled) Resize(item, 1, .18, Ease.OutBack);
        held.Clear();
    }

    static void Resize(CellContent item, float size, double seconds, Ease ease)
    {
        item.Content.StopMotion(nameof(Press));
        item.Content.ScaleTo(size, seconds).With(ease).Named(nameof(Press));
    }

    protected override void Frame()
    {
        var touch = Run.Get<Touch>();
        // The board may move under a resting mouse.
        var view = (touch.Mouse, camera.Size, camera.Object.Position);
        if (view == lastView) return;
        lastView = view;
        Pointed = touch.Mouse is { } at && CellAt(at) is { } cell && touch.UnderMouse == area ? cell : null;
    }

    Cell? CellAt(Vector2 pixel)
    {
        var place = grid.BoardRoot.ToLocal(camera.ToWorld(pixel));
        return grid.GetCellAt((int)MathF.Round(place.X), (int)MathF.Round(grid.RowCount - place.Y)) is { IsExist: true } cell ? cell : null;
    }
}
