using Wemble.Host;
using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The streak of wins has grown: what the next level starts with.</summary>
sealed class HotStreakStep(int winsBefore) : BaseWinStep
{
    public override bool CanShowThisStep() => StreakGifts.Count > winsBefore;

    public override IEnumerator<Wait> Show()
    {
        View.TurnCard(LocalizationTerms.Core.Popup.LevelWin.WinHotstreakTextPart1, waitsForTap: true, () => Column(Theme.Gap,
            Caption(LocalizationTerms.Core.Popup.LevelWin.WinHotstreakTextPart2),
            WinPopup.Tray(StreakGifts.Make(132))));
        PlindoAudio.Play(AudioLibrary.STAR);
        yield return Wait.Until(() => IsSkipped);
    }
}
