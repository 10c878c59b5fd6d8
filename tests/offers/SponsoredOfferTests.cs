using System.Net;
using Wemble.Offers;
using Wemble.Online;
using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Tests.Online;

namespace Wemble.Tests.Offers;

public class SponsoredOfferTests
{
    static MapScene Open(int level, Wemble.LocalServices.Fault? fault = null) => new(() =>
    {
        var run = Run.Current;
        var world = run.WithServer();
        if (fault != null) world.Faults.Add(fault);
        run.PlayUntil(() => JwtUtility.IsConnected);
        for (int reached = 2; reached <= level; reached++) MapScene.Inventory.LastLevel = reached;
    });

    static bool Appears(MapScene map, Func<bool> isOpen, double seconds = 3) => map.Run.PlayUntil(isOpen, seconds);

    [Theory]
    [InlineData(19, false, false)]
    [InlineData(20, true, false)]
    [InlineData(26, true, true)]
    public void EachOfferComesAtItsLevel(int level, bool isOnMap, bool isInInbox)
    {
        using var map = Open(level);
        Assert.Equal((isOnMap, isInInbox), (Appears(map, () => map.Run.Get<TavrinNativeAdContainer>().IsOpen),
            Appears(map, () => map.Run.Get<InboxNativeAdvContainer>().IsOpen)));
    }

    [Theory]
    [InlineData("/pages/shop/Tea", true)]
    [InlineData("file:///etc/passwd", false)]
    public void VisitIsRewardedOnceAndOpensOnlyWebPages(string link, bool opens)
    {
        using var map = Open(20);
        var offer = map.Run.Get<TavrinNativeAdContainer>();
        map.Until("the icon is there", () => map.Hand.TryTap("sponsor"));
        offer.Model.LinkUri = link;
        map.Run.Play(.6);
        map.Hand.Tap("visit");
        offer.Visit();
        Assert.Equal((50, opens), (MainContainer.OwedRewards.AmountLeft(RewardType.Coin), map.Run.Get<Device>().LastOpenedAddress != null));
        MapScene.Popups.RemoveAllDialogs();
        Assert.False(map.Hand.TryTap("sponsor"));
        Assert.Equal(offer.Event.LiveOpsId, map.Run.Get<Prefs>().Int("tavrin_native_ad_liveOps_event_id"));
    }

    [Fact]
    public void RewardSurvivesAKillAndTheNextWeekHasANewOffer()
    {
        using var folder = new TempFolder();
        var began = new RunSetup().StartsAt;
        var clock = new Clock(began, TimeZoneInfo.Utc);
        using var world = Wemble.LocalServices.World.Simulated(clock);
        foreach (var (days, isOffered, coins) in new[] { (0, true, 0), (1, false, 50), (7, true, 50) })
        {
            clock.Shift(began.AddDays(days) - clock.Utc);
            using var game = new OnlineGame(world: world, data: folder, now: clock.Utc);
            game.Until("they are signed in", () => JwtUtility.IsConnected);
            Assert.Equal(MainContainer.GameEconomyConfig.DefaultCoin + coins, MapScene.Inventory.CurrentCoin);
            MapScene.Inventory.LastLevel = 20;
            game.Run.Play(.5);
            var offer = game.Run.Get<TavrinNativeAdContainer>();
            Acts.OpenMap(game.Run);
            Assert.Equal(isOffered, game.Run.PlayUntil(() => offer.IsOpen, 3));
            offer.Visit();
            game.Run.Step();
            game.Run.Get<Prefs>().CloseWithoutSaving();
        }
    }

    [Fact]
    public void RowIsAddedToTheOpenListWhenItsPictureArrives()
    {
        using var map = Open(26, new("/pictures/") { LateSeconds = 6 });
        map.Hand.Tap("task");
        map.Run.Play(1);
        Assert.False(map.Hand.TryTap("sponsor row"));
        map.Until("the row is tapped", () => map.Hand.TryTap("sponsor row"));
        Assert.Equal(1, MainContainer.OwedRewards.AmountLeft(RewardType.Rocket));
    }

    [Theory]
    [InlineData(404, false)]
    [InlineData(200, false)]
    [InlineData(null, true)]
    public void WithoutAllItsPicturesThereIsNoIcon(int? status, bool isSilent)
    {
        using var map = Open(20, new("/pictures/sponsor-coin") { Status = status, NeverAnswers = isSilent });
        while (!map.Run.Log.Exists(line => line.Contains("was not downloaded", StringComparison.Ordinal)) && map.Run.Clock.Real < 50)
            map.Run.Step(.5);
        Assert.True(map.Run.Clock.Real < 50);
        Assert.False(Appears(map, () => map.Hand.TryTap("sponsor"), seconds: 1));
    }

    [Theory]
    [InlineData("http://shop.example/4096", true)]
    [InlineData("http://shop.example/4097", false)]
    [InlineData("file:///10", false)]
    public void OnlyPicturesFromTheWebWithAUsableSizeAreLoaded(string address, bool comes)
    {
        using var game = new OnlineGame(game => game.Run.Get<Web>().ReplaceNetwork(new PicturesOfAnyWidth()));
        Assert.Equal(comes, game.Await(PictureDownload.Get(address)) != null);
    }

    sealed class PicturesOfAnyWidth : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken limit)
        {
            using var picture = new SkiaSharp.SKBitmap(int.Parse(request.RequestUri!.Segments[^1]), 2);
            using var png = picture.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100);
            return Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(png.ToArray()) });
        }
    }
}
