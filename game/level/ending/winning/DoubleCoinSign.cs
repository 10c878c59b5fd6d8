using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Offers to double the coins for a film, as long as its clock runs.</summary>
sealed class DoubleCoinSign(Action watch) : View
{
    const int ShowDuration = 12;
    const double SlideSeconds = 1.5, LastLookSeconds = 1;
    static readonly Vector2 beyond = new(0, 420);

    int left = ShowDuration;

    protected override Component Build() => Button(
            Row(10,
                Icon("badge-video", 64), Text(LocalizationTerms.General.Popup.HeartPopup.WatchAdd).Sized(38).OneLine(),
                Space(2), Text(Times(2)).Sized(46).OneLine(), Icon("coin", 58),
                Space(2), Icon("clock", 44), Text("").Shows(() => left, Digits).Sized(36).OneLine().Wide(46)),
            Watch, ButtonLook.Secondary)
        .Pad(20, 0).High(88).Named("double");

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
