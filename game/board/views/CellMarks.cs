using System.Numerics;
using Wemble.Host;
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
            if (cell.IsFloor) Nod(Add("exit-arrow", cell.Position + lowerEdge));
            if (cell.IsPortalExitPoint) Add("portal-exit", cell.Position + lowerEdge);
            if (cell.IsPortalEntry) Add("portal-entry", cell.Position + upperEdge);
            if (cell.SpawnHint is { } spawn) Add("spawn-hint", cell.Position + upperEdge);
        }
    }

    SceneObject Add(string picture, Vector3 place)
    {
        var mark = new SceneObject(picture, Object) { Position = place };
        mark.Add(new Sprite(Run.Get<Pictures>().Of(picture)) { Order = OverTheItems });
        return mark;
    }

    static void Nod(SceneObject arrow) => arrow.MoveTo(new(0, -.04f, 0), .6).By().With(Ease.InOutSine).Loop(-1, yoyo: true);
}
