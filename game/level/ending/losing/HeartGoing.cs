using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>The hearts, and how one of them goes.</summary>
sealed class HeartGoing : View
{
    const float Size = 280;
    const double FallSeconds = .5, FadeSeconds = .3, CountSeconds = .4;

    readonly int hearts = MainContainer.MetaInventory.Heart;
    Sprite broken = null!;
    Label count = null!;

    protected override Component Build() => Column(8,
        Heading(LocalizationTerms.Core.Popup.LevelLose.YouLostHeart),
        Layers(
            Icon("heart", Size),
            count = WhiteText(Digits(hearts), 130, ButtonLook.Danger.Outline).Pad(0, 0, 0, 24),
            broken = Icon("lose-heart", Size)));

    public IEnumerator<Wait> Go()
    {
        yield return Wait.Frame;
        yield return Wait.For(broken.Slide(new Vector2(0, 50), FallSeconds).With(Ease.InBack));
        broken.Object.Value(1, 0, FadeSeconds, alpha => broken.Alpha = (float)alpha);
        count.Text = Digits(Math.Max(0, hearts - 1));
        count.Object.Punch(new(.5f, .5f, 0), FadeSeconds);
        yield return Wait.Seconds(CountSeconds);
    }
}
