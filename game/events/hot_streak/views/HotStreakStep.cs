using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The streak of wins has grown: a new layer on the cake, with what the next level starts with.</summary>
sealed class HotStreakStep(int winsBefore) : BaseWinStep
{
    public override bool CanShowThisStep() => StreakGifts.Count > winsBefore;

    public override IEnumerator<Wait> Show()
    {
        View.ShowTallCard(LocalizationTerms.Core.Popup.LevelWin.WinHotstreakTextPart1, "baker-crisp", waitsForTap: true, () => Column(0,
            Cake.Growing(520, StreakGifts.Count),
            Caption(LocalizationTerms.Core.Popup.LevelWin.WinHotstreakTextPart2).OneLine()));
        yield return Wait.Until(() => IsSkipped);
    }
}
