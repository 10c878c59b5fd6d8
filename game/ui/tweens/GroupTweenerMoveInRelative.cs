using System.Numerics;
using Wemble.Host;

namespace Wemble.Ui;

public sealed class GroupTweenerMoveInRelative : GroupTweener<SceneObject>
{
    /// <summary>Interface parts count it as the layout does: towards the end of the line, and down.</summary>
    public Vector3 FromPosition { get; init; }

    protected override SceneObject ElementOf(SceneObject child) => child;

    protected override void PlayTween(SceneObject target, float delay)
    {
        // The layout owns the place of a part; only its offset can be moved.
        var tween = target.Find<Seat>() is { } seat
            ? seat.Slide(seat.Offset + new Vector2(FromPosition.X, FromPosition.Y), Duration)
            : target.MoveTo(target.Position + FromPosition, Duration);
        tween.After(delay).With(Ease).Backwards();
    }
}
