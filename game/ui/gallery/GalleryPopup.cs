using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>An example of a dialog. Its public fields tell what it shows. The code that opens it can set them.</summary>
sealed class GalleryPopup : BasePopup
{
    public int Hearts = 2, Price = 900;

    static string InLanguage(string persian, string english) => TranslationUtil.IsRTL() ? persian : english;

    protected override Component Build() => Row(0, Dialog(), Figure("nana-golab", 680, "talk").AtBottom());

    Component Dialog() => Panel(Look.Normal, InLanguage("قلب‌ها", "Hearts"), Close,
        Layers(Icon("heart", 220), WhiteText(Digits(Hearts), 100, ButtonLook.Danger.Outline).Pad(0, 0, 0, 16)),
        Row(14, Each(Enumerable.Range(0, 5), i => FadedIf(i >= Hearts, Icon("heart", 56)))),
        Row(0, Caption(InLanguage("قلب بعدی", "Next heart")), DotLine(), Text("24:10").Sized(48)).Inset().Wide(540).High(98),
        Button(Row(16, Text(InLanguage("پر کن", "Refill")), Space(60), Icon("coin", 64), Text(Digits(Price))), Close),
        Speech(InLanguage("یک چای بخور، قلب‌ها خودشان برمی‌گردند.", "Have some tea, hearts come back by themselves."))
            .Sized(30).Coloured(Theme.SoftInk));

    static Component DotLine()
    {
        var dots = Text("").Sized(30).Coloured(Theme.SoftInk).OneLine().Wide(170);
        dots.Object.Add(new ExtendAndFillTextWithDots(dots));
        return Layers(dots).Grow();
    }

    protected override void Started()
    {
        // An example of a picture that moves from one point to another.
        var heart = new SceneObject("wandering heart", Object);
        heart.Add(new Sprite(Run.Get<Pictures>().Of("heart")) { Size = new(70, 70) });
        heart.Add(new ImagePathAnimation(MiniTweenController, new(-850, 400, 0), new(-850, -400, 0))
        {
            moveDuration = 2,
            easeType = Ease.InOutSine,
        });
    }

    static Sprite FadedIf(bool isFaded, Sprite icon)
    {
        icon.Alpha = isFaded ? .3f : 1;
        return icon;
    }
}
