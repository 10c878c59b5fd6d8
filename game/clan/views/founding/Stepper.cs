using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A value between two arrows; the one where reading ends leads on.</summary>
readonly record struct Stepper(Component Part, Button Back, Button On)
{
    const float Height = 86;

    public static Stepper Make(string name, Label value, float width, Action<int> step, bool repeats = false)
    {
        Button Arrow(int by)
        {
            var arrow = IconButton(by > 0 == TranslationUtil.IsRTL() ? "icon-back" : "icon-next", () => step(by), size: Height).Named($"{name} {(by > 0 ? "on" : "back")}");
            (arrow.RepeatsWhileHeld, arrow.ClicksOnRelease) = (repeats, !repeats);
            return arrow;
        }
        Button back = Arrow(-1), on = Arrow(1);
        return new(Row(14, back, Layers(value.Sized(40).OneLine()).Inset().Pad(16, 0).High(Height).Grow(), on).Wide(width), back, on);
    }
}
