using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// A step of the win dialog that explains the sunflower. It is shown once, before the sunflower grows for the first time.
/// </summary>
sealed class SunflowerTutorialStep : BaseWinStep
{
    public override bool CanShowThisStep() => !GameTutorialPref.IsWinSunflowerShown;

    public override IEnumerator<Wait> Show()
    {
        GameTutorialPref.IsWinSunflowerShown = true;
        View.ShowCard(LocalizationTerms.Core.Popup.LevelWin.SunFlower.Title, waitsForTap: true, () =>
        {
            var flowers = Enumerable.Range(0, 4).Select(stage => Icon($"sunflower-stage-{stage}", 80 + 30 * stage).AtBottom());
            return Column(8,
                Row(10, flowers.PopInTurn(first: 0, apart: .15)),
                Caption(LocalizationTerms.Core.Popup.LevelWin.SunFlower.WinSunflowerTutorial1).OneLine(),
                Caption(LocalizationTerms.Core.Popup.LevelWin.SunFlower.WinSunfolwerTutorial).OneLine());
        });
        yield return Wait.Until(() => IsSkipped);
    }
}
