using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    /// <summary>Shows the time that is left: "3 days", and "05:12:40" on the last day. It stops at zero.</summary>
    /// <param name="onTimeUp">Called when no time is left.</param>
    /// <param name="format">Turns the time into text in another way.</param>
    public static Label Countdown(Func<TimeSpan> timeLeft, Action? onTimeUp = null, Func<TimeSpan, string>? format = null)
    {
        format ??= TimeUtil.GetTimeStringWithDayOrTime;
        return Countdown(() => format(TimeUtil.AtLeastZero(timeLeft())), () => timeLeft() <= TimeSpan.Zero, onTimeUp);
    }

    /// <summary>A label that asks for its text again and again, for texts that change with time.</summary>
    /// <param name="isTimeUp">Tells whether the time is up.</param>
    /// <param name="onTimeUp">Called when <paramref name="isTimeUp"/> becomes true.</param>
    public static Label Countdown(Func<string> words, Func<bool>? isTimeUp = null, Action? onTimeUp = null)
    {
        var label = Text("").OneLine().Named("countdown");
        label.Object.Add(new Countdown(label, () => PersianUtil.ToLocalizeNumbers(words()), isTimeUp, onTimeUp));
        return label;
    }

    /// <summary>A short text on a small round plate: <c>Strip(Countdown(() => end - Clock.Utc))</c>.</summary>
    public static Component Strip(Label words, float width = 144, float height = 42, float? size = null) =>
        Layers(words.Sized(size ?? height * .79f).OneLine()).Pad(height * .3f, 0, height * .3f, height * .08f)
            .Size(width, height).On("capsule").Named("strip");

    /// <summary>A countdown on a small round plate, with the picture of a clock.</summary>
    public static Component ClockStrip(Label countdown, float width = 250, float height = 56) =>
        Strip(countdown, width, height, size: height * .6f).Holding(Icon("clock", height * 1.16f).At(0, .5f, -height * .45f));
}
