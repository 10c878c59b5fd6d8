using System.Numerics;

namespace Wemble.Ui;

/// <summary>How dialogs come and go: the panel pops up and shrinks away, the sheet behind it fades.</summary>
static class DialogMotion
{
    const float ComeSeconds = .32f, AppearSeconds = .14f, GoSeconds = .16f;

    static Vector3 Small => new(.8f, .8f, 1);

    public static MiniTweenController AddTo(BasePopup popup)
    {
        var inside = popup.Inside;
        var panel = inside.Find<Block>() ?? inside.Add(new Block { FadesAsOne = true });
        var sheet = popup.Object.Find<Shade>() ?? popup.Object.AddBehind(new Shade());
        return popup.Object.Add(new MiniTweenController(type => type switch { MiniTweenType.Enter => Come(), MiniTweenType.Exit => Go(), _ => [] }));

        Tween[] Come()
        {
            (inside.Scale, panel.Alpha, sheet.Alpha) = (Small, 0, 0);
            return [inside.ScaleTo(1, ComeSeconds).With(Ease.OutBack, overshoot: 2.6), .. Fade(1, AppearSeconds)];
        }

        Tween[] Go() => [inside.ScaleTo(Small, GoSeconds).With(Ease.InQuad), .. Fade(0, GoSeconds).Select(tween => tween.With(Ease.InQuad))];

        Tween[] Fade(float goal, float seconds) =>
        [
            panel.Object.Value(() => panel.Alpha, fade => panel.Alpha = (float)fade, goal, seconds),
            sheet.Object.Value(() => sheet.Alpha, alpha => sheet.Alpha = (float)alpha, goal, seconds),
        ];
    }
}
