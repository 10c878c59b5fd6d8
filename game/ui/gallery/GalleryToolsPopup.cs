using Wemble.Host;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>What features take for granted: fields, outside text, a sideways list, countdowns, lessons, waiting.</summary>
sealed class GalleryToolsPopup : BasePopup
{
    public const string Path = "popups/gallery-tools";

    Component strip = null!, wait = null!;

    static string Say(string persian, string english) => TranslationUtil.IsRTL() ? persian : english;

    protected override Component Build()
    {
        var (message, password) = (Field(620, "", Say("پیام", "Message")), Field(620, "", Say("رمز", "Password")));
        (message.MostLetters, password.IsHidden) = (200, true);
        var ends = Clock.Utc.AddSeconds(90);
        return Panel(Look.Normal, Say("ابزارها", "Tools"), Close,
            Row(Theme.Gap, message.Named("message"), password.Named("password")),
            Row(Theme.Gap,
                Outside("<color=red>x</color> \u202Eabc").Wide(500),
                Outside(string.Concat(Enumerable.Repeat(Say("باغبان مهربان ", "A kind gardener "), 9)), lines: 2).Spoken().Wide(500)).Inset(),
            RowsSideways(Enumerable.Range(1, 100), 150, () =>
            {
                var number = Text("");
                return new(Layers(Column(0, Icon("coin", 80), number).Inset()), i => number.Text = Digits(i));
            }).Wide(1260),
            Row(Theme.Gap,
                strip = Strip(Countdown(() => ends - Clock.Utc)),
                Strip(Countdown(() => ends.AddDays(3) - Clock.Utc)),
                Button(Say("درس", "Lesson"), Teach).Named("lesson"),
                wait = Button(Say("صبر", "Wait"), WaitALittle, ButtonLook.Secondary).Named("wait"))).Wide(1380);
    }

    void Teach() => Spotlight.Show(this, Say("تا وقت هست بازی کن!", "Play while there is time!")).Light(strip).Until(ClickCounts.Anywhere, () =>
        Spotlight.Show(this, Say("حالا این‌جا بزن.", "Now tap here.")).Light(wait).Until(ClickCounts.InHole, WaitALittle));

    void WaitALittle() => Run.Watch(Waiting.For(() => Task.Delay(TimeSpan.FromSeconds(2), Clock)), "the gallery");
}
