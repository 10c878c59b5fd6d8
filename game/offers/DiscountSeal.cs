using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>The round red seal that shows a discount.</summary>
static class DiscountSeal
{
    const float WiggleAngle = 7;
    const double SecondsBetweenWiggles = 2.14, BeatSeconds = .3;

    public static Component Make(string text, float size) =>
        Layers(Icon("discount-seal", size), MakeText(text, size)).Size(size, size).Named("discount");

    /// <summary>The text on a seal, in one or two lines. A line with a number is larger.</summary>
    public static Component MakeText(string text, float size)
    {
        string[] lines = text.Split('\n', StringSplitOptions.TrimEntries);
        return Column(-size * .1f, Each(lines, Line)).Pad(0, 0, 0, size * .06f);

        Component Line(string line)
        {
            float textSize = size * (line.Any(char.IsDigit) ? .3f : .19f);
            return WhiteText(PersianUtil.ToLocalizeNumbers(line), textSize, ButtonLook.Danger.Outline).Wide(size * .66f);
        }
    }

    /// <summary>Makes a seal that wiggles now and then.</summary>
    public static Component Wiggling(string text, float size)
    {
        const double WiggleSeconds = 4 * BeatSeconds;
        var seal = Make(text, size);
        // The time is negative while the seal rests, and the wiggle starts at 0.
        seal.Object.Animate(-SecondsBetweenWiggles, WiggleSeconds, SecondsBetweenWiggles + WiggleSeconds, SetAngle)
            .With(Ease.Linear).Loop(-1);
        return seal;

        void SetAngle(double time) => seal.Object.Angle = WiggleAngle * (float)WiggleAt(time / BeatSeconds);
    }

    /// <summary>A wiggle takes four beats: one to the first side, two to the other side, and one back to the middle.</summary>
    /// <returns>A value from -1 to 1.</returns>
    static double WiggleAt(double beats) => beats switch
    {
        < 0 => 0,
        < 1 => Ease.InOutSine.Apply(beats),
        < 3 => 1 - 2 * Ease.InOutSine.Apply((beats - 1) / 2),
        _ => Ease.InOutSine.Apply(beats - 3) - 1,
    };
}
