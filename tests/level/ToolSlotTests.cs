/*
 * Checks the tool slots below the board: when they unlock, how a tool is selected, used, bought or
 * won from a video, and when one is recommended. Most tests tap slots in a PlayedLevel and then
 * compare the selected tool of the grid with the stock in the inventory. Tapping a slot selects
 * its tool, tapping it again deselects it, and clicking a cell uses it. The helpers at the end
 * read stock and uses by tool, or bring a level close to its end.
 */
using Wemble.Board;
using Wemble.Level;
using Wemble.Shop;

namespace Wemble.Tests.Level;

public class ToolSlotTests
{
    /// <summary>
    /// Null in left means that the slot is still locked and the tap selects nothing. Otherwise one
    /// of two tools is used and 1 is left, except in the last row, where the lesson pays and both
    /// remain.
    /// </summary>
    [Theory]
    [InlineData("tool-trowel", BoosterType.Trowel, 9, null)]
    [InlineData("tool-trowel", BoosterType.Trowel, 10, 1)]
    [InlineData("tool-rake", BoosterType.Rake, 12, null)]
    [InlineData("tool-rake", BoosterType.Rake, 13, 1)]
    [InlineData("tool-pipe", BoosterType.WaterPipe, 16, null)]
    [InlineData("tool-pipe", BoosterType.WaterPipe, 17, 1)]
    [InlineData("tool-trowel", BoosterType.Trowel, 10, 2, true)]
    public void ToolUnlocksAtItsLevelAndLeavesTheStockUnlessALessonGivesIt(string slot, BoosterType tool, int number, int? left,
        bool isGiven = false)
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        Game.Prepare(run);
        var stock = MainContainer.MetaInventory;
        stock.Trowel = stock.Rake = stock.WaterPipe = 2;
        CoreContainer.GameLevelController.LoadedLevelNumber = number;
        LevelParts level = null!;
        // The handler must be added before the scene opens, because it changes the level data
        // while the scene is being built. It also replaces the level's own lesson, which could
        // otherwise get in the way of the tap.
        run.Get<LevelScene>().Built += parts =>
        {
            level = parts;
            parts.Level.CurrentLevelData.HasTutorial = isGiven;
            parts.Level.CurrentLevelData.TutorialSteps = [new() { IsTrowelSelectFree = true }];
        };
        run.Scenes.Open(LevelScene.Path);
        run.Play(seconds: 4);
        new Hand(run).Tap(slot);
        Assert.Equal(left == null ? null : tool, level.Grid.SelectedTool?.Type);
        if (left == null) return;
        level.Grid.GetCellAt(4, 4)!.OnCellClicked();
        run.Play(seconds: 4);
        // The use is counted even if the lesson gave the tool; only the stock differs.
        Assert.Equal((left, 1), (StockOf(tool), UsesOf(tool, level.Level)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TrowelFromAVideoLastsForOneLevel(bool isUsed)
    {
        using var played = new PlayedLevel(number: 12);
        played.Run.OfferVideos();
        played.Inventory.Trowel = 0;
        LeaveOneTarget(played.Level.Targets);
        played.Level.MoveCount = 4;
        // Tapping a pair spends one move, so 3 are left with one target open. In this state the
        // tap on the empty slot gets a trowel from a video.
        played.Level.Grid.Cells.First(cell => played.Level.Grid.ChainManager.ChainOf(cell) is { Cells.Count: 2 }).OnCellClicked();
        played.Until(() => played.Level.Grid.IsSettled);
        played.Hand.Tap("tool-trowel");
        // The trowel is selected at once, but stays in the stock until a cell is clicked.
        Assert.Equal((BoosterType.Trowel, 1), (played.Level.Grid.SelectedTool?.Type, played.Inventory.Trowel));
        if (isUsed) played.Level.Grid.GetCellAt(4, 4)!.OnCellClicked();
        played.Run.Play(2);

        // A used trowel leaves 0 + 2 = 2. An unused one makes 1 + 2 = 3, and the next start takes
        // it away, so both rows end with 2.
        played.Inventory.Trowel += 2;
        played.Start(12);
        Assert.Equal(2, played.Inventory.Trowel);
    }

    [Theory]
    [InlineData(499, 0, 499)]
    [InlineData(500, 3, 0)]
    public void PlayerWithExactlyThePriceCanBuyAPack(int coins, int trowels, int left)
    {
        // The price is fixed at 500 here, so the rows lie just below it and exactly on it.
        using var played = new PlayedLevel(number: 12);
        (MainContainer.GameEconomyConfig.BoosterTrowelBuyCoin, played.Inventory.CurrentCoin) = (500, coins);
        played.Hand.Tap("tool-trowel");
        played.Run.Play(.5);
        played.Hand.Tap("buy");
        played.Run.Play(.5);
        // With 499 coins nothing is bought, and the buy button leads to the shop instead.
        Assert.Equal((trowels, left, trowels == 0),
            (played.Inventory.Trowel, played.Inventory.CurrentCoin, played.Dialog is ShopBundlePopup));
    }

    [Fact]
    public void SelectingAToolIsReportedButDeselectingItIsNot()
    {
        using var played = new PlayedLevel(number: 12);
        played.Inventory.Trowel = 1;
        var reports = new List<ResourceEvent>();
        played.Run.Get<ResourceJournal>().Added += reports.Add;
        played.Hand.Tap("tool-trowel");
        played.Hand.Tap("tool-trowel");
        // The single report comes from the first tap, since the second one only deselects the
        // trowel.
        Assert.Equal([new(true, Currencies.Trowel, 1, "MidLevel", "Core")], reports);
    }

    [Fact]
    public void OnlyOneToolCanBeSelectedAtATime()
    {
        using var played = new PlayedLevel(number: 15);
        // Both tools are in stock, so a refused tap cannot be due to an empty slot.
        played.Inventory.Trowel = played.Inventory.Rake = 1;
        BoosterType? After(string slot)
        {
            played.Hand.Tap(slot);
            return played.Level.Grid.SelectedTool?.Type;
        }
        // The taps run from left to right. The rake is refused while the trowel is selected, and
        // works once a second tap has put the trowel back.
        Assert.Equal([BoosterType.Trowel, BoosterType.Trowel, null, BoosterType.Rake],
            [After("tool-trowel"), After("tool-rake"), After("tool-trowel"), After("tool-rake")]);
    }

    [Fact]
    public void LockedSlotShowsTheLevelThatUnlocksIt()
    {
        using var played = new PlayedLevel(number: 12);
        // At level 12 the trowel, unlocked at 10, shows no level any more, while the rake and the
        // pipe still name 13 and 17.
        Assert.Equal((false, true, true), (played.Hand.Sees("مرحلهٔ ۱۰"), played.Hand.Sees("مرحلهٔ ۱۳"), played.Hand.Sees("مرحلهٔ ۱۷")));
    }

    [Theory]
    [InlineData(4, null, ItemType.Crate)]
    [InlineData(3, CoreHighlightItems.Trowel, ItemType.Crate)]
    [InlineData(3, CoreHighlightItems.Rake, ItemType.Crate, ItemType.Snail)]
    [InlineData(2, CoreHighlightItems.WaterPipe, ItemType.WatermelonGiant)]
    [InlineData(2, CoreHighlightItems.WaterPipe, ItemType.Crate, ItemType.Watermelon)]
    [InlineData(2, null, ItemType.Crate, ItemType.Snail, ItemType.Egg, ItemType.Frog)]
    public void BestToolIsHighlightedWhenFewMovesAreLeftUntilAContinue(int movesLeft, CoreHighlightItems? hinted,
        params ItemType[] wanted)
    {
        using var played = new PlayedLevel(number: 21);
        var hud = played.Run.Root.FindBelow<LevelHud>()!;
        // SingleOrDefault throws if two tools are highlighted, so this also checks that there is
        // one at most.
        CoreHighlightItems? HighlightedTool() =>
            ToolKind.All.SingleOrDefault(tool => hud.PanelFor(tool.HighlightItem)!.Object.Find<SlotAdvice>()!.IsShown)?.HighlightItem;
        played.Level.Targets.SetTargets([.. wanted.Select(type => new LevelTargetModel(type, MatchType.None, 9))]);
        // The tap below spends a move, hence the one extra.
        played.Level.MoveCount = movesLeft + 1;
        played.Level.Grid.ChainManager.Chains.MinBy(chain => chain.Size)!.Cells[0].OnCellClicked();
        played.Run.Play(8);
        Assert.Equal(hinted, HighlightedTool());
        played.Lose();
        played.Hand.Tap("continue");
        played.Run.Play(1);
        // The continue must clear the advice, although the targets are still open.
        Assert.Null(HighlightedTool());
    }

    /// <summary>
    /// The first target is spared, because reaching them all would win the level.
    /// </summary>
    static void LeaveOneTarget(LevelTargetManager targets)
    {
        foreach (var target in targets.GetTargets().Skip(1))
            while (!target.IsReached) targets.Decrease(target.Type, target.Color);
    }

    /// <summary>
    /// Everything except Trowel and Rake is read as the water pipe, so pass only these three tools.
    /// UsesOf works the same way.
    /// </summary>
    static int StockOf(BoosterType tool)
    {
        var stock = MainContainer.MetaInventory;
        return tool switch { BoosterType.Trowel => stock.Trowel, BoosterType.Rake => stock.Rake, _ => stock.WaterPipe };
    }

    static int UsesOf(BoosterType tool, LevelManager level) =>
        tool switch { BoosterType.Trowel => level.TrowelUse, BoosterType.Rake => level.RakeUse, _ => level.WaterPipeUse };
}
