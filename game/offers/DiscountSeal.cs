using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>The red rosette that says what is saved.</summary>
static class DiscountSeal
{
    const float Swing = 7;
    const double Rests = 2.14, Beat = .3;

    public static Component Make(string words, float size) => Layers(Icon("discount-seal", size), Words(words, size)).Size(size, size).Named("discount");

    /// <summary>One line, or two: the one with the number is the larger.</summary>
    public static Component Words(string words, float size)
    {
        string[] lines = words.Split('\n', StringSplitOptions.TrimEntries);
        return Column(-size * .1f, Each(lines, line =>
            WhiteText(PersianUtil.ToLocalizeNumbers(line), size * (line.Any(char.IsDigit) ? .3f : .19f), ButtonLook.Danger.Outline).Wide(size * .66f))).Pad(0, 0, 0, size * .06f);
    }

    public static Component Wiggling(string words, float size)
    {
        var seal = Make(words, size);
        seal.Object.Value(-Rests, 4 * Beat, Rests + 4 * Beat, time => seal.Object.Angle = Swing * (float)Wiggle(time / Beat)).With(Ease.Linear).Loop(-1);
        return seal;
    }

    /// <summary>To one side in a beat, to the other in two, and back in one.</summary>
    static double Wiggle(double beats) => beats switch
    {
        < 0 => 0,
        < 1 => Ease.InOutSine.Apply(beats),
        < 3 => 1 - 2 * Ease.InOutSine.Apply((beats - 1) / 2),
        _ => Ease.InOutSine.Apply(beats - 3) - 1,
    };
}
