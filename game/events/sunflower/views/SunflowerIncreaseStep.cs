using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>A step of the win dialog that shows how the sunflower grows.</summary>
/// <param name="onFlowerShown">Called with the sunflower. The next step may open one of its gifts.</param>
sealed class SunflowerIncreaseStep(SunflowerWin win, Action<EventSunflowerView> onFlowerShown) : BaseWinStep
{
    const double PauseSeconds = .5;

    public override IEnumerator<Wait> Show()
    {
        var flower = new EventSunflowerView(win.Wins - 1, height: 720);  // it grows later, while the player looks at it

        string title = LocalizationTerms.Core.Popup.LevelWin.SunFlower.Title;
        View.ShowTallCard(title, characterBesideCard: "agha-joon", waitsForTap: false, () => MakeCardContent(flower));
        onFlowerShown(flower);
        yield return Wait.Seconds(PauseSeconds);
        yield return Wait.For(flower.Grow());
        yield return Wait.Seconds(PauseSeconds);
    }

    /// <summary>The flower, the time that is left, and the number of wins, such as "5/19".</summary>
    static Component MakeCardContent(EventSunflowerView flower) => Layers(
        Part("flower", flower),
        ClockStrip(Countdown(() => EventSunflowerLogic.TimeLeft, format: TimeUtil.PresentTimeWithDayOrTime)).FromMiddle(-200, -330),
        Text("").Shows(() => flower.Wins, wins => $"{Digits(wins)}/{Digits(EventSunflowerLogic.SunflowerMaxLevel)}")
            .Sized(64).OneLine().FromMiddle(-200, -240));
}
