using Wemble.Board;
using Wemble.Foundation;
using Wemble.Level;
using Wemble.LiveOps;

namespace Wemble.Tests.Level;

public class LevelCollectorsTests
{
    const int MostTags = 12;

    static PlayedLevel Start()
    {
        var played = new PlayedLevel(number: 0);
        MainContainer.CurrencyInfoModel.IsActive = true;
        (MainContainer.CurrencyCollectionModel.MaxCount, MainContainer.CurrencyCollectionModel.Chance) = (MostTags, 101);
        var asked = CoreContainer.GameLevelController;
        asked.IsCollectItemModeForRocketTournamentActive = true;
        asked.GetCollectItemTypesForRocketTournament = [ItemType.SolidColorYellow];
        played.Start(12);
        return played;
    }

    static IEnumerable<Cell> Tagged(Grid grid) => grid.Cells.Where(cell => cell.CurrentItem is SolidColor { HasCurrencyTag: true });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyAWonLevelBringsWhatWasCollected(bool isWon)
    {
        using var played = Start();
        var grid = played.Level.Grid;
        Assert.Equal(MostTags, Tagged(grid).Count());

        var group = Tagged(grid).Select(grid.ChainManager.ChainOf).First(chain => chain is { IsValid: true })!;
        int tags = group.Cells.Count(Tagged(grid).Contains);
        group.Cells[0].OnCellClicked();
        played.Until(() => grid.IsSettled);
        Assert.Equal(MostTags - tags, Tagged(grid).Count());  // what was collected counts against the most

        if (isWon) played.Win();
        else CoreContainer.LevelExit!.ExitCurrentLevel();
        played.Until(() => played.Run.Scenes.IsOpen("Meta") || Skip(played));
        Assert.Equal(isWon, CurrencyCollectionPref.CurrencyCollectedPoint >= tags);
        Assert.Equal(isWon, CoreContainer.GameLevelController.HasItemCollectedInLevel);
    }

    static bool Skip(PlayedLevel played)
    {
        played.Dialog?.CloseSelf();
        return false;
    }
}
