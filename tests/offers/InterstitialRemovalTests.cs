using Wemble.AdsAnalytics;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Offers;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Offers;

public sealed class InterstitialRemovalTests : IDisposable
{
    readonly OfferGame game = new(() => MapScene.Inventory.LastLevel = 36);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(10, 5, new[] { 20, 25, 30 })]
    [InlineData(10, 0, new int[0])]
    [InlineData(99, 5, new int[0])]
    public void OfferToRemoveAdvertsGreetsOnceOnEachOfItsLevels(int segment, int rate, int[] levels)
    {
        ABTestRepository.AbTestableConfig("interstitial-removal-config-key")
            .Save($$"""{ "Configs": [{ "segmentId": {{segment}}, "isActive": true, "minLevel": 20, "showRate": {{rate}} }] }""");
        var removal = game.Run.Get<InterstitialRemovalController>();
        removal.RefreshConfig();
        var greeted = new List<int>();
        foreach (int level in Enumerable.Range(15, 17).SelectMany(level => (int[])[level, level]))
        {
            MapScene.Inventory.LastLevel = level;
            removal.TryToRequestPopup();
            if (MetaPopupWrapperPrefs.GetPopupList().Contains("InterstitialRemovalPopup")) greeted.Add(level);
            MetaPopupWrapper.RemoveRequestedPopup("InterstitialRemovalPopup");
        }
        Assert.Equal(levels, greeted);
    }

    [Fact]
    public void PurchaseRemovesTheAdvertsAndTheButton()
    {
        Assert.True(WinInterstitialAdController.GetConfig()!.isActive);
        game.Tap("no-adverts");
        game.Tap("buy");
        game.WaitFor<GiftUnpackerPopup>();
        for (int i = 0; i < 20 && MapScene.Popups.Top is GiftUnpackerPopup gift; i++)
        {
            gift.CloseSelf();
            game.Run.Play(.6);
        }
        Assert.Null(MapScene.Popups.Top);
        Assert.False(game.HasIcon("no-adverts"));
        Assert.False(WinInterstitialAdController.GetConfig()!.isActive);
        Assert.Equal(PurchaseOriginType.InterstitialRemovalPackage, PurchaseDataManager.GetPurchaseList()[^1].PurchaseOriginType);
    }
}
