using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Events;
using Wemble.Level;
using Wemble.Tests.Level;

namespace Wemble.Tests.Events;

public class StreakTests
{
    static TestLevel Open(int wins, bool isOn = true, bool takesARocket = false)
    {
        var level = new TestLevel(8, before: () =>
        {
            (HotStreakPref.IsActive, HotStreakPref.Level) = (isOn, wins);
            var stock = MainContainer.MetaInventory;
            stock.Rocket = stock.Bomb = stock.Disco = 2;
            CoreContainer.GameLevelController.HasBoosterRocket = takesARocket;
        });
        Assert.Empty(Specials(level));  // the boosters appear only when the player sees the board
        level.Settle();
        level.Run.Play(seconds: 1);
        return level;
    }

    static IEnumerable<ItemType> Specials(TestLevel level) =>
        level.Grid.Cells.Select(cell => cell.CurrentItem).OfType<SpecialItem>().Select(item => item.ItemType).Order();

    [Theory]
    [InlineData(false, 3)]
    [InlineData(true, 0)]
    [InlineData(true, 1, ItemType.Rocket)]
    [InlineData(true, 2, ItemType.Bomb, ItemType.Rocket)]
    [InlineData(true, 3, ItemType.Bomb, ItemType.Rocket, ItemType.DiscoBall)]
    public void WinsInARowBringFreeBoosters(bool isOn, int wins, params ItemType[] expected)
    {
        using var level = Open(wins, isOn);
        Assert.Equal(expected, Specials(level));
        var (stock, record) = (MainContainer.MetaInventory, level.Run.Get<LevelAnalyticsPrefs>());
        Assert.Equal((2, 2, 2), (stock.Rocket, stock.Bomb, stock.Disco));
        Assert.Equal(expected.Length > 1, record.UsedBombSelectFromHotStreak);
    }

    [Fact]
    public void FreeBoostersComeInAdditionToChosenOnes()
    {
        using var level = Open(wins: 1, takesARocket: true);
        Assert.Equal([ItemType.Rocket, ItemType.Rocket], Specials(level));
        level.TapLargestGroup();
        level.Settle();
        Assert.Equal(1, MainContainer.MetaInventory.Rocket);
        Assert.Equal("2", level.Run.Get<EventJournal>().Events.Single(e => e.Name == "mtload")["sku_currency1_amount"]);
    }

    [Theory]
    [InlineData(true, 1, 2)]
    [InlineData(true, 3, 3)]
    [InlineData(false, 2, 0)]
    public void AWinLengthensTheStreakAndALossEndsIt(bool isWon, int before, int after)
    {
        using var played = new PlayedLevel(number: 8);
        (HotStreakPref.IsActive, HotStreakPref.Level) = (true, before);
        if (isWon) played.Win();
        else played.Level.GiveUp();
        Assert.Equal(after, HotStreakLogic.GetLevel());
    }
}
