using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>Signs at the edges of cells: where items leave, where portals lie, what a spawner brings.</summary>
sealed class CellMarks(Grid grid) : Component
{
    const int OverTheItems = 60;
    static readonly Vector3 upperEdge = new(0, .5f, 0), lowerEdge = new(0, -.5f, 0);

    protected override void Created()
    {
        foreach (var cell in grid.Cells)
        {
            if (cell.IsFloor) Add("exit-arrow", cell.Position + lowerEdge, nod: 6);
            if (cell.IsPortalExitPoint) Add("portal-exit", cell.Position + lowerEdge, nod: 0);
            if (cell.IsPortalEntry) Add("portal-entry", cell.Position + upperEdge, nod: 0);
            if (cell.SpawnHint is { } spawn) ShowSpawn(Add("spawn-hint", cell.Position + upperEdge, nod: 0), spawn);
        }
    }

    SceneObject Add(string picture, Vector3 place, float nod)
    {
        var mark = new SceneObject(picture, Object) { Position = place };
        mark.Add(new IdlePicture(Run.Get<Pictures>().Of(picture), seconds: 1.2) { Order = OverTheItems, Nod = new(0, nod) });
        return mark;
    }

    void ShowSpawn(SceneObject hint, SpawnType spawn)
    {
        var (type, colour) = (CoreTypeHelper.CovertSpawnTypeToItemType(spawn), CoreTypeHelper.ConvertToMatchColor(spawn));
        var window = new SceneObject("window", hint) { Position = new(0, 68 / CellOutline.CellPixels, 0) };
        window.Add(new Sprite { Picture = Run.Get<SpriteContainer>().GetSpriteByType(type, colour), Size = new(68, 68), Order = OverTheItems + 1 });
    }
}
