using System.Numerics;

namespace Wemble.Board;

/// <summary>Leaves sparks behind something that flies to its target, so that the player notices it on a busy board.</summary>
sealed class Glitter(Grid grid) : Component
{
    const float CellsBetweenSparks = .55f;
    Vector3? lastSpark;

    protected override void LateFrame()
    {
        var position = grid.BoardRoot.ToLocal(Object.WorldPosition);
        lastSpark ??= position;
        if (Vector3.Distance(position, lastSpark.Value) < CellsBetweenSparks) return;
        lastSpark = position;
        grid.BoardRoot.StartBurst("glitter", position).Layer = BoardVisuals.OverPanelsLayer;
    }
}
