using System.Numerics;

namespace Wemble.Map;

/// <summary>An item whose states are animations of the whole object: <c>rest</c>, <c>hop</c> or <c>rock</c>.</summary>
public sealed class MapItemAnimation3D(MapItemConfig config) : BaseMapItem(config)
{
    const double AnimationSeconds = 1.2, ReturnSeconds = .2;

    SceneObject movingObject = null!;

    public override void Init()
    {
        movingObject = MakePiece(Config.Looks[0]).Thing.Item;
        base.Init();
    }

    public override void UpdateSelectedItem(int state, bool playWithAnimation)
    {
        // First return to the resting place, then begin the new animation.
        movingObject.StopMotion();
        movingObject.MoveTo(Vector3.Zero, ReturnSeconds);
        StartAnimation(Config.AnimationStateName.ElementAtOrDefault(state))?.After(ReturnSeconds).Loop(-1, yoyo: true);
        Object.Later(AnimationSeconds - ReturnSeconds, AnimationFinished);
    }

    Tween? StartAnimation(string? name) => name switch
    {
        "hop" => movingObject.MoveTo(new(0, .6f, 0), AnimationSeconds / 2),
        "rock" => movingObject.MoveTo(new(.15f, 0, 0), AnimationSeconds).With(Ease.InOutSine),
        _ => null,
    };
}
