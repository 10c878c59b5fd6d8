using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    /// <summary>A number at the edge of the screen: coins, stars.</summary>
    /// <param name="plus">Null: no plus sign.</param>
    public static Counter Counter(string picture, Func<int> value, Action? plus = null) =>
        Counter(Icon(picture, 74), Text("").Shows(value, Digits), plus);

    /// <param name="icon">May hold more, such as the number of hearts.</param>
    public static Counter Counter(Component icon, Label value, Action? plus = null)
    {
        var number = value.Sized(Theme.Counter).OneLine();
        return Part("counter", new Counter(icon, number))
            .Holding(
                number.Fill(),
                icon.At(0, .5f, -14),
                plus == null ? null : PlusButton(plus).At(1, .5f, 14))
            .Pad(64, 0, plus == null ? 32 : 52, 6).Size(256, 64).On("capsule");
    }

    /// <summary>With commas for thousands, in the digits of the language.</summary>
    public static string Digits(int number) => PersianUtil.ToLocalizeNumbers(FormattableString.Invariant($"{number:#,0}"));

    /// <summary>"×3" of a thing.</summary>
    public static string Times(int count) => $"×{Digits(count)}";

    /// <summary>"60%", in the digits and with the sign of the language.</summary>
    public static string Percent(double number) => Run.Current.Get<Reading>().WithLocalDigits($"{number}%");

    /// <summary>Fills from where reading begins.</summary>
    /// <param name="share">0 to 1.</param>
    public static ProgressBar Bar(float width, Func<float> share, Func<string>? words = null, float height = 50)
    {
        var fill = Layers().On("progress-fill").At(0, .5f, 0, -height * .027f);
        var bar = Part("bar", new ProgressBar(fill, share)).Holding(fill).Size(width, height).On("progress-track");
        return words == null ? bar : bar.Holding(WhiteText("", height * .62f, Theme.Ink).Shows(words, w => w));
    }

    /// <summary>A small sign at a corner: how many there are. Hidden at 0.</summary>
    public static Component Badge(Func<int> count, string picture = "badge-red", float size = 50)
    {
        var number = WhiteText("", size * .56f, default).Shows(count, Digits);
        return Part("badge", new Badge(count)).Holding(number).Pad(6, 0, 6, size * .06f).Size(size, size).On(picture);
    }

    /// <summary>It is taken, placed or chosen.</summary>
    public static LayersBox Tick(float size) => Layers(Icon("badge-green", size), Icon("icon-check", size * .65f));

    public static Toggle Toggle(bool on, Action<bool> changed)
    {
        Sprite off = Icon("toggle-off", 118), knob = Icon("toggle-knob", 67);
        var toggle = Part("toggle", new Toggle(on, knob, off)).Holding(Icon("toggle-on", 118), off, knob);
        toggle.Changed += changed;
        return toggle;
    }

    /// <param name="value">0 to 1.</param>
    public static Slider Slider(float width, float value, Action<float> changed)
    {
        var fill = Layers().On("slider-fill").High(25).At(0, .5f, 0, -1);
        var knob = Icon("slider-knob", 64);
        var slider = Part("slider", new Slider(value, fill, knob))
            .Holding(Layers().On("slider-track").Size(width, 37), fill, knob).Size(width, 64);
        slider.Changed += changed;
        return slider;
    }

    /// <summary>Something is under way.</summary>
    public static Sprite Spinner(float size = 90)
    {
        var wheel = Icon("spinner", size);
        wheel.Object.Add(new Spin());
        return wheel;
    }

    /// <summary>Light that turns behind something good.</summary>
    /// <param name="turnSeconds">Below 0: the other way round.</param>
    public static Sprite Rays(float size, double turnSeconds = 60, float alpha = 1)
    {
        const double step = .25;  // PERF: degrees. Soft light shows no such steps, and between two of them its pixels stay
        var rays = Icon("win-rays", size);
        rays.Alpha = alpha;
        rays.Object.Value(0, 360 * Math.Sign(turnSeconds), Math.Abs(turnSeconds), angle => rays.Object.Angle = (float)(Math.Round(angle / step) * step)).With(Ease.Linear).Loop(-1);
        return rays;
    }

    /// <summary>Which page of several is shown.</summary>
    public static Component Dots(int count, Func<int> page) =>
        Row(10, Each(Enumerable.Range(0, count), i =>
        {
            var dot = Icon("page-dot", 36);
            dot.Object.Add(new PageDot(dot, i, page));
            return dot;
        }));
}
