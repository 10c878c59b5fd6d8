using System.Numerics;

namespace Wemble.Board;

/// <summary>Sparks along the way of something that flies to its target: the eye follows them over a busy board.</summary>
sealed class Glitter(Grid grid) : Component
{
    const float CellsBetween = .55f;
    Vector3? last;

    protected override void LateFrame()
    {
        var place = grid.BoardRoot.ToLocal(Object.WorldPosition);
        if (Vector3.Distance(place, last ??= place) < CellsBetween) return;
        last = place;
        grid.BoardRoot.Throw("glitter", place).Layer = BoardVisuals.OverPanelsLayer;
    }
}
