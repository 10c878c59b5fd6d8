using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>Words followed by one, two, three dots in turn. Their room is that of the longest, so that nothing jumps.</summary>
static class WaitingWords
{
    const double StepSeconds = .2;

    public static Component Make(string words, Func<string, Label> style)
    {
        var room = style(words + "...");
        room.Alpha = 0;
        var clock = room.Clock;
        return Layers(room, style("").Shows(() => (int)(clock.Real / StepSeconds) % 3, dots => words + new string('.', dots + 1)).To(Side.Start).Fill());
    }
}
