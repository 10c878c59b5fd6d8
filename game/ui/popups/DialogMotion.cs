using System.Numerics;
using Wemble.Host;

namespace Wemble.Ui;

/// <summary>How dialogs come and go that have no presets of their own: the panel pops up and shrinks away, the sheet behind it fades.</summary>
static class DialogMotion
{
    static readonly MiniTweenScaleProperties grow = new()
    {
        ManuallyHandleCurrent = true, CurrentScale = new(.8f, .8f, 1), Scale = Vector3.One, Duration = .32f, Easing = Ease.OutBack, Overshoot = 2.6,
    };
    static readonly MiniTweenScaleProperties shrink = new() { Scale = new(.8f, .8f, 1), Duration = .16f, Easing = Ease.InQuad };
    static readonly MiniTweenFadeProperties appear = new() { ManuallyHandleCurrent = true, Alpha = 1, Duration = .14f };
    static readonly MiniTweenFadeProperties vanish = new() { Alpha = 0, Duration = .16f, Easing = Ease.InQuad };

    public static MiniTweenController AddTo(BasePopup popup)
    {
        var o = popup.Object;
        var panel = popup.Inside.Find<Block>() ?? popup.Inside.Add(new Block { AsOne = true });
        var sheet = o.Find<Shade>() ?? o.AddBehind(new Shade());
        o.Add(new MiniTweenScale(grow, popup.Inside) { Type = MiniTweenType.Enter });
        o.Add(new MiniTweenFade(appear, panel) { Type = MiniTweenType.Enter });
        o.Add(new MiniTweenFadeImage(appear, sheet) { Type = MiniTweenType.Enter });
        o.Add(new MiniTweenScale(shrink, popup.Inside) { Type = MiniTweenType.Exit });
        o.Add(new MiniTweenFade(vanish, panel) { Type = MiniTweenType.Exit });
        o.Add(new MiniTweenFadeImage(vanish, sheet) { Type = MiniTweenType.Exit });
        var controller = o.Add<MiniTweenController>();
        controller.Animators.Add(o);
        controller.RefreshTweens();
        return controller;
    }
}
