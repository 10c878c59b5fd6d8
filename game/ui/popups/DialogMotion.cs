using System.Numerics;

namespace Wemble.Ui;

/// <summary>The animations of dialogs: the panel pops up or shrinks away, and the dark background fades in or out.</summary>
static class DialogMotion
{
    const float PopSeconds = .32f, FadeInSeconds = .14f, ExitSeconds = .16f;

    static Vector3 SmallScale => new(.8f, .8f, 1);

    public static MiniTweenController AddTo(BasePopup popup)
    {
        var inside = popup.Inside;
        var panel = inside.Find<Block>() ?? inside.Add(new Block { FadesAsOne = true });
        var background = popup.Object.Find<Shade>() ?? popup.Object.AddBehind(new Shade());
        return popup.Object.Add(new MiniTweenController(type => type switch
        {
            MiniTweenType.Enter => Enter(),
            MiniTweenType.Exit => Exit(),
            _ => [],
        }));

        Tween[] Enter()
        {
            inside.Scale = SmallScale;
            panel.Alpha = 0;
            background.Alpha = 0;
            return [inside.ScaleTo(1, PopSeconds).With(Ease.OutBack, overshoot: 2.6), .. FadeTo(1, FadeInSeconds)];
        }

        Tween[] Exit() =>
        [
            inside.ScaleTo(SmallScale, ExitSeconds).With(Ease.InQuad),
            .. FadeTo(0, ExitSeconds).Select(tween => tween.With(Ease.InQuad)),
        ];

        Tween[] FadeTo(float goal, float seconds) =>
        [
            panel.Object.Animate(read: () => panel.Alpha, write: alpha => panel.Alpha = (float)alpha, goal, seconds),
            background.Object.Animate(read: () => background.Alpha, write: alpha => background.Alpha = (float)alpha, goal, seconds),
        ];
    }
}
