using Wemble.LiveOps;

namespace Wemble.Tests.LiveOps;

public sealed class SegmentTests : InsideRun
{
    public SegmentTests()
    {
        Game.Prepare(Run);
        MainContainer.MetaInventory.LastLevel = 19;
    }

    static void Buy(int price) => PurchaseDataManager.RecordPurchase(PurchaseOriginType.Shop, "coins", price);

    [Fact]
    public void EmptyFirstEntryCountsInTheAverage()
    {
        Buy(1000);
        Assert.Equal((2, 500f), (PurchaseDataManager.GetPurchaseList().Count, PurchaseDataManager.FindAverage()));
        Assert.StartsWith("""[{"PurchaseOriginType":0,"PurchaseDate":"0001-01-01T00:00:00","PurchasePrice":0},""", Run.Get<Prefs>().Text("purchase_list"));
        Assert.Empty(AdvertiseDataManager.GetAdvertiseList());
    }

    [Theory]
    [InlineData(18, 500, 0, 0, 10)]
    [InlineData(19, 0, 9, 0, 10)]
    [InlineData(19, 0, 10, 30, 12)]
    [InlineData(19, 199_998, 10, 0, 11)]
    [InlineData(19, 200_000, 0, 0, 13)]
    [InlineData(19, 500, 10, 31, 10)]
    [InlineData(19, 500, 10, -1, 11)]
    public void PlayersAreSortedByWhatTheyPaidAndWatchedLately(int level, int paid, int films, int daysAgo, int segment)
    {
        MainContainer.MetaInventory.LastLevel = level;
        if (paid > 0) Buy(paid);
        for (int film = 0; film < films; film++) AdvertiseDataManager.RecordAdvertise(VideoAdType.Tv);
        Run.Clock.Shift(TimeSpan.FromDays(daysAgo));
        Assert.Equal(segment, SegmentDeterminator.GetSegmentID());
    }

    [Fact]
    public void OnlyTheLatestThousandVideosAreStored()
    {
        Run.Get<Prefs>().Set("advertise_list", $"[{string.Join(',', Enumerable.Repeat("""{"Date":"2020-01-01T00:00:00+00:00"}""", 1000))}]");
        AdvertiseDataManager.RecordAdvertise(VideoAdType.Tv);
        Assert.Equal((1000, VideoAdType.Tv),
            (AdvertiseDataManager.GetAdvertiseList().Count, AdvertiseDataManager.GetAdvertiseList()[^1].AdType));
    }

    [Fact]
    public void LaterOneOfTwoFittingSegmentsIsUsed()
    {
        ABTestRepository.AbTestableConfig("seg-config").Save("""
            { "activeSegmentVersion": 1, "segmentationConfigV2": { "purchaseHistoryBoundInDays": 5, "segmentationDataModels": [
              { "id": 1, "purchaseMaximumRange": 5000 }, { "id": 2, "purchaseMinimumRange": 3000, "purchaseMaximumRange": -1 } ] } }
            """);
        Buy(8000);
        Assert.Equal(2, SegmentDeterminator.GetSegmentID());
    }

    [Fact]
    public void PurchaseCountsOnlyWhenTheSegmentIsDeterminedAgain()
    {
        SegmentDeterminator.Config.activeSegmentVersion = SegmentVersions.Version1;
        Assert.Equal(10, SegmentDeterminator.GetSegmentID());
        Buy(900_000);
        Assert.Equal(10, SegmentDeterminator.GetSegmentID());
        SegmentDeterminator.DetermineSegmentId();
        Assert.Equal(11, SegmentDeterminator.GetSegmentID());
    }
}
