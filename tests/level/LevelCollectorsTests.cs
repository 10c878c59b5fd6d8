using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Level;

public class LevelCollectorsTests
{
    const int MostTags = 12;

    /// <summary>Starts a level in which tiles carry a currency, and a contest counts yellow tiles.</summary>
    static PlayedLevel Start(int mostTags = MostTags)
    {
        var played = new PlayedLevel(number: 0);
        MainContainer.CurrencyInfoModel.IsActive = true;
        MainContainer.CurrencyInfoModel.Sprite = played.Run.Get<Pictures>().Of("blossom-2");
        MainContainer.CurrencyCollectionModel.MaxCount = mostTags;
        MainContainer.CurrencyCollectionModel.Chance = 101;
        var controller = CoreContainer.GameLevelController;
        controller.IsCollectItemModeForRocketTournamentActive = true;
        controller.GetCollectItemTypesForRocketTournament = [ItemType.SolidColorYellow];
        played.Start(12);
        return played;
    }

    static IEnumerable<Cell> Tagged(Grid grid) => grid.Cells.Where(cell => cell.CurrentItem is SolidColor { HasCurrencyTag: true });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void CollectedItemsAreKeptOnlyIfTheLevelIsWon(bool isWon)
    {
        using var played = Start();
        var grid = played.Level.Grid;
        Assert.Equal(MostTags, Tagged(grid).Count());

        var group = Tagged(grid).Select(grid.ChainManager.ChainOf).First(chain => chain is { IsValid: true })!;
        int tags = group.Cells.Count(Tagged(grid).Contains);
        group.Cells[0].OnCellClicked();
        played.Until(() => grid.IsSettled);
        Assert.Equal(MostTags - tags, Tagged(grid).Count());  // collected tags count towards the maximum too

        if (isWon) played.Win();
        else CoreContainer.LevelExit!.ExitCurrentLevel();
        // From the win on, the currency is owed to the player, even if the game is killed.
        Assert.Equal(isWon, MainContainer.OwedRewards.AmountLeft(RewardType.CollectableCurrency) >= tags);
        played.Until(() =>
        {
            if (played.Run.Scenes.IsOpen("Meta")) return true;
            played.Dialog?.CloseSelf();
            return false;
        });
        Assert.Equal(isWon, CurrencyCollectionPref.CurrencyCollectedPoint >= tags);
        Assert.Equal(isWon, played.Run.Get<Wemble.Tournaments.RocketTournamentLogic>().HasWonLevelThatCounts);
    }

    [Fact]
    public void TagsOfAMergedGroupFlyToTheCounterAsOneNumber()
    {
        using var played = Start(mostTags: 500);
        var group = played.Level.Grid.ChainManager.Chains.First(chain => chain.CanGenerateSpecialItem);
        var counter = played.Run.Root.FindBelow<CurrencyCounter>()!;
        List<int> collected = [];
        CoreContainer.ItemCurrencyCollector!.Collected += (amount, _) => collected.Add(amount);
        group.Cells[0].OnCellClicked();
        played.Run.Play(.2);
        Assert.Empty(collected);
        played.Run.Play(.2);
        Assert.Equal([group.Size], collected);
        Assert.Equal(0, counter.ShownAmount);
        played.Run.Play(1.5);
        Assert.Equal(group.Size, counter.ShownAmount);
    }

    [Fact]
    public void HitTileGivesItsTagAndAReplacedTilePassesItToTheNextOne()
    {
        using var played = Start(mostTags: 1);
        var (grid, collector) = (played.Level.Grid, CoreContainer.ItemCurrencyCollector!);
        Assert.Single(Tagged(grid)).CurrentItem!.RemoveFromBoard();
        played.Run.Play(1);
        Assert.Equal(0, collector.CurrencyCollectedCount);
        Assert.Single(Tagged(grid)).Hit(HitType.SpecialItem);
        played.Run.Play(1);
        Assert.Equal(1, collector.CurrencyCollectedCount);
        Assert.Empty(Tagged(grid));
    }

    [Fact]
    public void WithoutAnEventThereAreNeitherTagsNorACounter()
    {
        using var played = new PlayedLevel(number: 12);
        Assert.Empty(Tagged(played.Level.Grid));
        Assert.Null(played.Run.Root.FindBelow<CurrencyCounter>());
    }

    [Fact]
    public void ContestCountsItsKindOfItemButNotInBonusTime()
    {
        using var board = new Board.TestBoard("yyyrryy");
        var collector = new KindCollector(board.Grid, ItemType.SolidColorYellow);
        board.Grid.Collectors.Add(collector);
        foreach (int x in (int[])[0, 3, 5])
        {
            collector.IsBonusTime = x == 5;
            board.Tap(x, 0);
            board.Settle();
        }
        Assert.Equal(3, collector.TotalItemCollected);
        Assert.Single(board.Grid.BoardRoot.FindAllBelow<Label>());
    }

    [Fact]
    public void ContestCountsATileAgainIfItIsHitOnItsWayToTheTarget()
    {
        using var board = new Board.TestBoard(["yr"], level =>
            level.LevelTargets.Add(new(ItemType.SolidColorYellow, MatchType.Yellow, 9)));
        var collector = new KindCollector(board.Grid, ItemType.SolidColorYellow);
        board.Grid.Collectors.Add(collector);
        for (int i = 0; i < 2; i++) board[0, 0].Hit(HitType.SpecialItem);
        Assert.Equal(2, collector.TotalItemCollected);
    }
}
