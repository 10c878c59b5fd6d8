using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    /// <summary>The time that is left, never below nothing: "3 days", on the last day a clock.</summary>
    /// <param name="form">Another way to say it.</param>
    public static Label Countdown(Func<TimeSpan> left, Action? timeUp = null, Func<TimeSpan, string>? form = null)
    {
        form ??= TimeUtil.GetTimeStringWithDayOrTime;
        return Countdown(() => form(TimeUtil.Left(left())), () => left() <= TimeSpan.Zero, timeUp);
    }

    /// <summary>Any words that change with time.</summary>
    public static Label Countdown(Func<string> words, Func<bool>? isUp = null, Action? timeUp = null)
    {
        var label = Text("").OneLine().Named("countdown");
        label.Object.Add(new Countdown(label, () => PersianUtil.ToLocalizeNumbers(words()), isUp, timeUp));
        return label;
    }

    /// <summary>A few words on a small capsule: <c>Strip(Countdown(() => ends - Clock.Utc))</c>.</summary>
    public static Component Strip(Label words, float width = 144, float height = 42, float? size = null) =>
        Layers(words.Sized(size ?? height * .79f).OneLine()).Pad(height * .3f, 0, height * .3f, height * .08f)
            .Size(width, height).On("capsule").Named("strip");

    /// <summary>How long something lasts: a countdown on a capsule, with a clock at its start.</summary>
    public static Component ClockStrip(Label countdown, float width = 250, float height = 56) =>
        Strip(countdown, width, height, size: height * .6f).Holding(Icon("clock", height * 1.16f).At(0, .5f, -height * .45f));
}
