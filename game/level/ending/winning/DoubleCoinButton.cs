using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// The button that doubles the coins of a win for a rewarded video. It can be tapped for some seconds, then it disappears.
/// </summary>
sealed class DoubleCoinButton(Action watch) : View
{
    const int ShowDuration = 12;
    const double SlideSeconds = 1.5, SecondsAfterTimeIsUp = 1;
    static readonly Vector2 belowScreen = new(0, 420);

    int secondsLeft = ShowDuration;

    protected override Component Build() => Button(
            Column(2,
                Row(10,
                    Icon("badge-video", 60), Text(LocalizationTerms.General.Popup.HeartPopup.WatchAdd).Sized(38).OneLine(),
                    Space(2), Text(Times(2)).Sized(46).OneLine(), Icon("coin", 56)),
                Row(8, Icon("clock", 38), Text("").Shows(() => secondsLeft, Digits).Sized(34))),
            OnTapped, ButtonLook.Secondary)
        .Pad(24, 0).High(132).Named("double");

    protected override void Started() => Begin(ShowForSomeSeconds());

    IEnumerator<Wait> ShowForSomeSeconds()
    {
        this.Layout().Offset = belowScreen;
        yield return Wait.For(this.Slide(Vector2.Zero, SlideSeconds).With(Ease.OutBack));
        while (secondsLeft > 0)
        {
            yield return Wait.Seconds(1);
            secondsLeft--;
        }
        yield return Wait.Seconds(SecondsAfterTimeIsUp);
        yield return Wait.For(this.Slide(belowScreen, SlideSeconds).With(Ease.OutBack));
        Close();
    }

    void OnTapped()
    {
        Object.Active = false;
        watch();
    }
}
