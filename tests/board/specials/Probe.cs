using Wemble.Board;

namespace Wemble.Tests.Board;

/// <summary>An item that never moves and records each hit.</summary>
sealed class Probe(List<(int X, int Y, double Time)> hits) : CellContent
{
    public override bool CanFall => false;
    public override void Hit(HitType type, MatchType colour) => hits.Add((X, Y, Run.Clock.Time));

    /// <summary>Puts a probe into every cell except the given ones.</summary>
    public static List<(int X, int Y, double Time)> Fill(TestBoard board, params (int X, int Y)[] free)
    {
        var hits = new List<(int, int, double)>();
        foreach (var cell in board.Grid.Cells.Where(cell => cell.IsExist && !free.Contains((cell.X, cell.Y))))
        {
            cell.CurrentItem?.RemoveForceWithoutTargetCheck();
            var probe = new SceneObject("probe", board.Grid.BoardRoot).Add(new Probe(hits));
            probe.Init(board.Grid);
            probe.SetCurrentCell(cell);
        }
        return hits;
    }
}
