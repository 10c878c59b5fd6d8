using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    /// <summary>A counter at the edge of the screen, such as for coins or stars.</summary>
    /// <param name="plusTapped">Called by the plus button. Null: the counter has none.</param>
    public static Counter Counter(string picture, Func<int> value, Action? plusTapped = null) =>
        Counter(Icon(picture, 74), Text("").Shows(value, Digits), plusTapped);

    /// <param name="icon">The picture, or a part with more than a picture, such as a heart with a number on it.</param>
    public static Counter Counter(Component icon, Label value, Action? plusTapped = null)
    {
        var number = value.Sized(Theme.Counter).OneLine();
        float endPadding = plusTapped == null ? 32 : 52;
        return Part("counter", new Counter(icon, number))
            .Holding(
                number.Fill(),
                icon.At(x: 0, y: .5f, dx: -14),  // the icon sticks out of the counter by 14 pixels
                plusTapped == null ? null : PlusButton(plusTapped).At(x: 1, y: .5f, dx: 14))
            .Pad(start: 64, top: 0, end: endPadding, bottom: 6).Size(256, 64).On("capsule");
    }

    /// <summary>A number with separators for thousands, in the digits of the player's language.</summary>
    public static string Digits(int number) => PersianUtil.ToLocalizeNumbers(FormattableString.Invariant($"{number:#,0}"));

    /// <summary>An amount as "x3".</summary>
    public static string Times(int count) => $"x{Digits(count)}";

    /// <summary>"60%", with the digits and the percent sign of the player's language.</summary>
    public static string Percent(double number) => Run.Current.Get<Reading>().WithLocalDigits($"{number}%");

    /// <summary>A progress bar. It fills from left to right, in Persian from right to left.</summary>
    /// <param name="progress">Returns the progress, from 0 to 1.</param>
    /// <param name="words">Returns the text on the bar.</param>
    public static ProgressBar Bar(float width, Func<float> progress, Func<string>? words = null, float height = 50)
    {
        var fill = Layers().On("progress-fill").At(x: 0, y: .5f, dy: -height * .027f);
        var bar = Part("bar", new ProgressBar(fill, progress)).Holding(fill).Size(width, height).On("progress-track");
        return words == null ? bar : bar.Holding(WhiteText("", height * .62f, Theme.Ink).Shows(words, w => w));
    }

    /// <summary>A small round sign with a number, for the corner of a button. It is hidden while the number is 0.</summary>
    public static Component Badge(Func<int> count, string picture = "badge-red", float size = 50) => Badge(count, Digits, picture, size);

    /// <summary>A badge with an exclamation mark, for a button that leads to something new, however many new things there are.</summary>
    public static Component Badge(Func<bool> hasNews, float size = 50) => Badge(() => hasNews() ? 1 : 0, _ => "!", "badge-red", size);

    static Component Badge(Func<int> count, Func<int, string> toText, string picture, float size)
    {
        var text = WhiteText("", size * .56f, default).Shows(count, toText);
        return Part("badge", new Badge(count)).Holding(text).Pad(6, 0, 6, size * .06f).Size(size, size).On(picture);
    }

    /// <summary>A green check mark, for something that is received, placed or chosen.</summary>
    public static LayersBox Tick(float size) => Layers(Icon("badge-green", size), Icon("icon-check", size * .65f));

    public static Toggle Toggle(bool on, Action<bool> changed)
    {
        Sprite off = Icon("toggle-off", 118), knob = Icon("toggle-knob", 67);
        var toggle = Part("toggle", new Toggle(on, knob, off)).Holding(Icon("toggle-on", 118), off, knob);
        toggle.Changed += changed;
        return toggle;
    }

    /// <param name="value">The value at the start, from 0 to 1.</param>
    public static Slider Slider(float width, float value, Action<float> changed)
    {
        // The coloured bar from the start of the track to the knob. The track's groove lies a pixel above its middle.
        var fill = Layers().On("slider-fill").High(25).At(x: 0, y: .5f, dy: -1);
        var knob = Icon("slider-knob", 64);
        var slider = Part("slider", new Slider(value, fill, knob));
        var track = Layers().On("slider-track").Size(width, 37);
        slider.Holding(track, fill, knob).Size(width, 64);
        slider.Changed += changed;
        return slider;
    }

    /// <summary>A turning wheel that asks the player to wait.</summary>
    public static Sprite Spinner(float size = 90)
    {
        var wheel = Icon("spinner", size);
        wheel.Object.Add(new Spin());
        return wheel;
    }

    /// <summary>Turning rays of light, to stand behind a prize.</summary>
    /// <param name="turnSeconds">The time of one turn. A negative number turns the rays in the other direction.</param>
    public static Sprite Rays(float size, double turnSeconds = 60, float alpha = 1)
    {
        // PERF: the angle changes in steps of a quarter degree. Players can't see them, and between two steps nothing is drawn again.
        const double stepInDegrees = .25;
        var rays = Icon("win-rays", size);
        rays.Alpha = alpha;
        double fullTurn = 360 * Math.Sign(turnSeconds);
        rays.Object.Animate(0, fullTurn, Math.Abs(turnSeconds), SetAngle).With(Ease.Linear).Loop(-1);
        return rays;

        void SetAngle(double angle) => rays.Object.Angle = (float)(Math.Round(angle / stepInDegrees) * stepInDegrees);
    }

    /// <summary>A row of dots, one for each page. The dot of the shown page is bright.</summary>
    public static Component Dots(int count, Func<int> shownPage) =>
        Row(10, Each(Enumerable.Range(0, count), i =>
        {
            var dot = Icon("page-dot", 36);
            dot.Object.Add(new PageDot(dot, i, shownPage));
            return dot;
        }));
}
