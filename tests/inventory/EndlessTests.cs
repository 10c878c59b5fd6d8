using Wemble.Tests.Level;

namespace Wemble.Tests.Inventory;

public class EndlessTests
{
    [Fact]
    public void NewMinutesAreNotAddedToATimerThatHasRunOut()
    {
        using var played = new PlayedLevel(number: 0);
        var stock = played.Inventory;
        stock.AddInfinityTime(15);
        stock.AddInfinityBomb(15);
        played.Run.Clock.Shift(TimeSpan.FromHours(10));
        stock.AddInfinityTime(120);
        stock.AddInfinityBomb(120);
        played.Run.Play(2);
        Assert.Equal((true, 120f, true, 120f),
            (stock.HeartInfinitActive, stock.HeartInfinitTimeInMinute, stock.BombInfinitActive, stock.BombInfinitDuration));
    }
}
