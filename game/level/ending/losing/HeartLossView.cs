using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Shows how many hearts the player has, and how one of them breaks.</summary>
sealed class HeartLossView : View
{
    const float Size = 280;
    const double FallSeconds = .5, FadeSeconds = .3, SecondsAtEnd = .4;

    readonly int heartsBefore = MainContainer.MetaInventory.Heart;
    Sprite brokenHeart = null!;
    Label count = null!;

    protected override Component Build() => Column(8,
        Heading(LocalizationTerms.Core.Popup.LevelLose.YouLostHeart),
        Layers(
            Icon("heart", Size),
            count = WhiteText(Digits(heartsBefore), 130, ButtonLook.Danger.Outline).Pad(0, 0, 0, 24),
            brokenHeart = Icon("lose-heart", Size)));

    public IEnumerator<Wait> Play()
    {
        yield return Wait.Frame;  // the heart is only made when the view is first shown
        yield return Wait.For(brokenHeart.Slide(new Vector2(0, 50), FallSeconds).With(Ease.InBack));
        brokenHeart.Object.Animate(1, 0, FadeSeconds, alpha => brokenHeart.Alpha = (float)alpha);
        count.Text = Digits(Math.Max(0, heartsBefore - 1));
        count.Object.Punch(new(.5f, .5f, 0), FadeSeconds);
        yield return Wait.Seconds(SecondsAtEnd);
    }
}
