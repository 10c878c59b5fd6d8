using Wemble.AdsAnalytics;
using Wemble.Tests.Online;
using Wemble.Ui;

namespace Wemble.Tests.AdsAnalytics;

public sealed class FacadeTests : IDisposable
{
    readonly OnlineGame game = new();

    public void Dispose() => game.Dispose();

    string[] ReportsOf(Action action)
    {
        var journal = game.Run.Get<EventJournal>();
        int before = journal.TotalCount;
        action();
        return [.. journal.Events.TakeLast(journal.TotalCount - before).Select(e => e.ToLine())];
    }

    [Fact]
    public void NumbersAreReportedInTheFormatOfEachService()
    {
        Assert.Equal(["GameAnalytics dimension 03 7"], ReportsOf(() => GameAnalytics.SendCohort("007")));
        AnalyticsSourceSink.SourcePurchase(Currencies.InfiniteHeart, 2.9f, "pack");
        Assert.Equal(new(true, "infiniteheart", 2, "Misc", "Default_Default_pack"), game.Run.Get<ResourceJournal>().Events[^1]);
    }

    [Fact]
    public void PurchaseReportNamesTheScreenBeforeTheShop()
    {
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationStartScreen);
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationShopVisit);
        Assert.Equal(["GameAnalytics Business 900 USD 1_Start Screen_Purchase pack Coin"],
            ReportsOf(() => GameAnalytics.SendPurchaseItem(900, "pack", "Coin", isFirstPurchase: false)));
    }

    [Theory]
    [InlineData("en", "pack", "3000000050 IRR")]
    [InlineData("en", "unknown", "900 USD")]
    [InlineData("fa", "pack", "900 USD")]
    public void EnglishGameReportsThePriceOfTheStore(string language, string product, string price)
    {
        if (language == "en") TranslationUtil.SetEnglish();
        game.Run.Get<AnalyticsSockets>().StorePriceOf.Add(FeaturesType.Shop, id => id == "pack" ? new(30_000_000.5m, "IRR") : null);
        Assert.StartsWith($"GameAnalytics Business {price} ",
            ReportsOf(() => GameAnalytics.SendPurchaseItem(900, product, "Coin", isFirstPurchase: false)).Single());
    }

    [Fact]
    public void JournalKeepsItsTotalsWhenItDropsOldEntries()
    {
        for (int i = 0; i < 500; i++) AnalyticsSourceSink.SourceReward(Currencies.Coin, 2);
        Assert.Equal((1000, 200), (game.Run.Get<ResourceJournal>().Balance(Currencies.Coin), game.Run.Get<ResourceJournal>().Events.Count));
    }
}
