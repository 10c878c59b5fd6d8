using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>A text like "Loading" with one, two and three dots in turn.</summary>
static class WaitingWords
{
    const double SecondsPerDot = .2;

    /// <param name="style">Makes a label with the given text.</param>
    public static Component Make(string words, Func<string, Label> style)
    {
        // An invisible label with all three dots keeps the width the same, so that the text doesn't jump.
        var widest = style(words + "...");
        widest.Alpha = 0;
        var clock = widest.Clock;
        var visible = style("").Shows(() => (int)(clock.Real / SecondsPerDot) % 3, step => words + new string('.', step + 1));
        return Layers(widest, visible.To(Side.Start).Fill());
    }
}
