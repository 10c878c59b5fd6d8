using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Offers to double the coins for a film, as long as its clock runs.</summary>
sealed class DoubleCoinSign(Action watch) : View
{
    const int ShowDuration = 12;
    const float TimeWidth = 380;
    const double SlideSeconds = 1.5, LastLookSeconds = 1;
    static readonly Vector2 beyond = new(0, 420);

    int left = ShowDuration;

    protected override Component Build() => Button(
            // A number beside the clock would read as one more prize.
            Column(2,
                Row(10,
                    Icon("badge-video", 60), Text(LocalizationTerms.General.Popup.HeartPopup.WatchAdd).Sized(38).OneLine(),
                    Space(2), Text(Times(2)).Sized(46).OneLine(), Icon("coin", 56)),
                Bar(TimeWidth, () => left / (float)ShowDuration, height: 20)),
            Watch, ButtonLook.Secondary)
        .Pad(24, 0).High(116).Named("double");

    protected override void Started() => Begin(ComeAndGo());

    IEnumerator<Wait> ComeAndGo()
    {
        this.Seat().Offset = beyond;
        yield return Wait.For(this.Slide(Vector2.Zero, SlideSeconds).With(Ease.OutBack));
        for (; left > 0; left--) yield return Wait.Seconds(1);
        yield return Wait.Seconds(LastLookSeconds);
        yield return Wait.For(this.Slide(beyond, SlideSeconds).With(Ease.InBack));
        Close();
    }

    void Watch()
    {
        Object.Active = false;
        watch();
    }
}
