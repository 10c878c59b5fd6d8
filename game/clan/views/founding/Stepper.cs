using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A value between two arrow buttons, with which the player chooses the next value or the one before.</summary>
readonly record struct Stepper(Component Part, Button Previous, Button Next)
{
    const float Height = 86;

    /// <param name="step">Called with 1 for the next value, and with -1 for the one before.</param>
    /// <param name="repeats">Whether holding a button goes on through the values.</param>
    public static Stepper Make(string name, Label value, float width, Action<int> step, bool repeats = false)
    {
        Button Arrow(int direction)
        {
            bool isNext = direction > 0;
            var arrow = IconButton(isNext ? "icon-next" : "icon-back", () => step(direction), size: Height)
                .Named($"{name} {(isNext ? "on" : "back")}");
            arrow.RepeatsWhileHeld = repeats;
            arrow.TapsOnRelease = !repeats;  // a repeating button has already stepped when it was pressed
            return arrow;
        }
        Button previous = Arrow(-1), next = Arrow(1);
        var valueBox = Layers(value.Sized(40).OneLine()).Inset().Pad(16, 0).High(Height).Grow();
        // The right arrow leads to the next value in both languages. In Persian, a row begins at the right.
        var row = TranslationUtil.IsRTL() ? Row(14, next, valueBox, previous) : Row(14, previous, valueBox, next);
        return new(row.Wide(width), previous, next);
    }
}
