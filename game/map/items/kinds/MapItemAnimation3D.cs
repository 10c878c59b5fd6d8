using System.Numerics;

namespace Wemble.Map;

/// <summary>One object whose states are motions of the whole: <c>rest</c>, <c>hop</c>, <c>rock</c>.</summary>
public sealed class MapItemAnimation3D(MapItemConfig config) : BaseMapItem(config)
{
    const double ClipSeconds = 1.2, BlendSeconds = .2;

    SceneObject thing = null!;

    public override void Init()
    {
        thing = Make(Config.Looks[0]).Thing.Item;
        base.Init();
    }

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        thing.StopMotion();
        thing.MoveTo(Vector3.Zero, BlendSeconds);
        Clip(Config.AnimationStateName.ElementAtOrDefault(index))?.After(BlendSeconds).Loop(-1, yoyo: true);
        Object.Later(ClipSeconds - BlendSeconds, AnimationFinished);
    }

    Tween? Clip(string? name) => name switch
    {
        "hop" => thing.MoveTo(new(0, .6f, 0), ClipSeconds / 2),
        "rock" => thing.MoveTo(new(.15f, 0, 0), ClipSeconds).With(Ease.InOutSine),
        _ => null,
    };
}
