using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>Marks the edges of cells: at exits, at both ends of portals, and above spawners that announce what they make.</summary>
sealed class CellMarks(Grid grid) : Component
{
    const int OrderOverItems = 60;
    static readonly Vector3 upperEdge = new(0, .5f, 0), lowerEdge = new(0, -.5f, 0);

    protected override void Created()
    {
        foreach (var cell in grid.Cells)
        {
            if (cell.IsFloor) AddMark("exit-arrow", cell.Position + lowerEdge, bouncePixels: 6);  // IsFloor: items leave the board here
            if (cell.IsPortalExitPoint) AddMark("portal-exit", cell.Position + lowerEdge);  // items leave the cell through a portal
            if (cell.IsPortalEntry) AddMark("portal-entry", cell.Position + upperEdge);  // items enter the cell through a portal
            if (cell.SpawnHint != null) AddSpawnHint(cell, cell.SpawnHint.Value);
        }
    }

    SceneObject AddMark(string picture, Vector3 position, float bouncePixels = 0)
    {
        var mark = new SceneObject(picture, Object) { Position = position };
        mark.Add(new IdlePicture(Run.Get<Pictures>().Of(picture), seconds: 1.2) { Order = OrderOverItems, Bounce = new(0, bouncePixels) });
        return mark;
    }

    /// <summary>Adds a mark above a spawner. Its window shows the item that the spawner will make.</summary>
    void AddSpawnHint(Cell spawner, SpawnType spawn)
    {
        const float windowY = 68, pictureSize = 68;  // in pixels
        var mark = AddMark("spawn-hint", spawner.Position + upperEdge);
        var type = CoreTypeHelper.CovertSpawnTypeToItemType(spawn);
        var colour = CoreTypeHelper.ConvertToMatchColor(spawn);
        var window = new SceneObject("window", mark) { Position = new(0, windowY / CellOutline.CellPixels, 0) };
        var picture = Run.Get<SpriteContainer>().GetSpriteByType(type, colour);
        window.Add(new Sprite { Picture = picture, Size = new(pictureSize), Order = OrderOverItems + 1 });
    }
}
