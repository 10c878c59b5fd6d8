using Wemble.Foundation;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class WinTests
{
    [Fact]
    public void AWonLevelPaysWhatItsDialogSaysAndLeadsToTheMap()
    {
        using var played = new PlayedLevel();
        played.Level.CurrentLevelData.DifficultyUi = DifficultyUi.Difficult;
        played.Level.MoveCount = 6;
        played.Win();
        played.Until(() => MainContainer.PopupManager.Top is WinPopup);
        int before = PlayedLevel.Inventory.CurrentCoin;
        played.Run.Play(1);
        Assert.True(played.Hand.Sees(Kit.Digits(46)));

        played.Hand.Tap(LocalizationTerms.General.Utils.Continue);
        played.Until(() => played.Run.Scenes.IsOpen("Meta"));
        Assert.Equal((before + 46, 1, 5), (PlayedLevel.Inventory.CurrentCoin, PlayedLevel.Inventory.CurrentStar, PlayedLevel.Inventory.LastLevel));
    }
}
