using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>A step of the win dialog: the cake gets a new layer. Only shown if the win has brought another free booster.</summary>
/// <param name="winsBefore">The number of wins in a row before this one.</param>
sealed class HotStreakStep(int winsBefore) : BaseWinStep
{
    public override bool CanShowThisStep() => HotStreakLogic.FreeBoosters.Length > winsBefore;

    public override IEnumerator<Wait> Show()
    {
        View.ShowTallCard(LocalizationTerms.Core.Popup.LevelWin.WinHotstreakTextPart1, "baker-crisp", waitsForTap: true, () => Column(0,
            Cake.MakeGrowing(520, HotStreakLogic.FreeBoosters.Length),
            Caption(LocalizationTerms.Core.Popup.LevelWin.WinHotstreakTextPart2).OneLine()));
        yield return Wait.Until(() => IsSkipped);
    }
}
