using Wemble.Host;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The flower grows by this win.</summary>
sealed class SunflowerIncreaseStep : BaseWinStep
{
    const double LookSeconds = .5, GrowSeconds = .6;

    public override void Init() => EventSunflowerLogic.CheckSunflowerState();
    public override bool CanShowThisStep() => EventSunflowerPref.IsSunflowerActive;

    public override IEnumerator<Wait> Show()
    {
        double height = EventSunflowerPref.PassedLevels;
        View.TurnCard(LocalizationTerms.Core.Popup.LevelWin.SunFlower.Title, waitsForTap: false, () => Column(Theme.Gap,
            Icon("sunflower-4", 280).Breathes(),
            Bar(WinPopup.TrayWidth, () => (float)height / EventSunflowerLogic.FullHeight, () => Digits((int)Math.Round(height)), height: 64)));
        yield return Wait.Seconds(LookSeconds);
        PlindoAudio.Play(AudioLibrary.STAR);
        yield return Wait.For(View.Object.Value(height, height + 1, GrowSeconds, now => height = now));
        yield return Wait.Seconds(LookSeconds);
        EventSunflowerPref.PassedLevels++;  // last: a gift at this height is owed in the same frame, so no ended game has one without the other
    }
}
