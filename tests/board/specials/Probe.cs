using Wemble.Board;

namespace Wemble.Tests.Board;

/// <summary>Lies in a cell, never moves, and writes down when it is hit.</summary>
sealed class Probe(List<(int X, int Y, double Time)> hits) : CellContent
{
    public override bool CanFall => false;
    public override void Hit(HitType type, MatchType colour) => hits.Add((X, Y, Run.Clock.Time));

    /// <summary>One in every cell but those named.</summary>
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
