using Wemble.Meta;
using Wemble.Offers;
using Wemble.Passes;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Offers;

public class ProgressiveStartingOfferTests
{
    const int EarlyOnTheSecondDay = 10013;

    static OfferGame At(int level, int day = 1, int stage = -1) => new(() =>
    {
        ABTestRepository.ProgressiveConfig.Save($$"""{ "ia": true, "adu": { "d": 2, "h": 12 }, "sl": 10, "ada": {{day}}, "at": 2 }""");
        StoryRehearsal.StartAt(EarlyOnTheSecondDay);
        (MapScene.Inventory.LastLevel, ProgressiveOfferPrefData.CurrentStage) = (level, stage);
    });

    [Theory]
    [InlineData(10, 1, -1, false)]
    [InlineData(11, 1, -1, true)]
    [InlineData(11, 3, -1, false)]
    [InlineData(11, 99, -1, false)]
    [InlineData(11, 1, 3, false)]
    public void OfferComesAboveItsLevelOnceItsTaskIsDone(int level, int day, int stage, bool comes)
    {
        using var game = At(level, day, stage);
        Assert.Equal(comes, game.HasIcon("parcel-van"));
    }

    [Fact]
    public void OfferEndsAfterItsTimeAndNeverReturns()
    {
        using var game = At(level: 11);
        game.Restart(hoursLater: 59.9);
        Assert.True(game.HasIcon("parcel-van"));
        game.Later(hours: .2);
        game.Run.Get<ProgressiveStartingOfferLogic>().CheckForActivision();
        Assert.False(game.HasIcon("parcel-van"));
    }
}
