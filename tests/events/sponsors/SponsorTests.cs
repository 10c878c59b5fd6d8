using Wemble.Events;
using Wemble.LocalServices;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Events;

public sealed class SponsorTests
{
    // On this day the letter, the billboard and the festive splash all begin, and so does the fair.
    static readonly DateTimeOffset saturday = new DateTimeOffset(1970, 1, 3, 10, 0, 0, TimeSpan.Zero).AddDays(7 * 2979);

    static MapScene Visit(int day, int level = 16, Action<World>? trouble = null) => new(() =>
    {
        var run = Run.Current;
        run.Clock.Shift(saturday.AddDays(day) - run.Clock.Utc);
        run.WithServer();
        trouble?.Invoke(run.World());
        MapScene.Inventory.LastLevel = level;
    });

    static int Billboards() =>
        MapServices.Current.Stage.Root!.FindAllBelow<DepthSortedBlock>().Count(thing => thing.Object.Name == "iso-billboard-bakery");

    [Theory]
    [InlineData(0, 16, true, 1, true)]
    [InlineData(1, 15, false, 1, true)]
    [InlineData(2, 16, false, 1, true)]
    [InlineData(8, 16, true, 0, false)]
    public void LetterBillboardAndSplashFollowTheCalendar(int day, int level, bool letter, int billboards, bool isFestive)
    {
        using var map = Visit(day, level);
        var splash = map.Run.Get<DynamicSplashContainer>();
        map.Run.Play(1);
        Assert.Equal((letter, billboards, isFestive), (map.Hand.TryTap("letter"), Billboards(), splash.CachedSprite != null));
    }

    [Theory]
    [InlineData("down")]
    [InlineData("silent")]
    [InlineData("cut off")]
    public void WithoutTheServerThereIsNoLetterBillboardOrSplash(string trouble)
    {
        Fault fault = new("/") { Status = trouble == "down" ? 500 : null, NeverAnswers = trouble == "silent",
            IsCutInHalf = trouble == "cut off" };
        using var map = Visit(0, trouble: world => world.Faults.Add(fault));
        var splash = map.Run.Get<DynamicSplashContainer>();
        map.Run.Play(1);
        Assert.Equal((false, 0, null), (map.Hand.TryTap("letter"), Billboards(), splash.CachedSprite));
        Assert.Equal("wheel-face", map.Run.Get<LuckyWheelAssetProvider>().GetSpriteContainer().MainCircle);
    }

    [Fact]
    public void BillboardAppearsOnceIfTheServerAnswersLateAndOpensTheSponsorsPage()
    {
        using var map = Visit(0, trouble: world => world.Faults.Add(new("/") { LateSeconds = 4 }));
        Assert.Equal(0, Billboards());
        map.Until("it stands", () => Billboards() > 0);
        map.Open();
        Assert.Equal(1, Billboards());
        MapScene.Popups.RemoveAllDialogs();
        MetaContainer.MapCameraController!.SetPosition(MapSpace.ToWorld(-9, 2), 0);
        map.Run.Play(1);
        var board = MapServices.Current.Stage.Root!.FindAllBelow<DepthSortedBlock>()
            .Single(thing => thing.Object.Name == "iso-billboard-bakery").Object.FindBelow<TapArea>()!;
        Assert.True(map.Hand.TryTap(board));
        map.Run.Play(1);
        Assert.Contains("/pages/bakery", map.Run.Get<Device>().LastOpenedAddress, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(RewardType.Coin, 100)]
    [InlineData(RewardType.GifCode, 0)]
    public void LetterGivesItsCoinsOnce(RewardType gift, int paid)
    {
        using var map = Visit(0);
        int coins = MapScene.Inventory.CurrentCoin;
        map.Until("the letter is there", () => DynamicLetterContainer.Current.HasUnclaimedLetter);
        DynamicLetterContainer.Current.Letter.RewardType = gift;
        map.Until("the letter is opened", () => map.Hand.TryTap("letter"));
        map.Run.Play(.5);
        Assert.True(map.Hand.Sees(LocalizationTerms.Meta.Popup.Letter.Bakery.Title));
        map.Hand.Tap("go on");
        Assert.Null(DynamicLetterContainer.Current.Claim());
        map.Until("its gift is taken", () => !map.Hand.TryTap("go on") && MapScene.Popups.Top == null);
        Assert.Equal((coins + paid, false), (MapScene.Inventory.CurrentCoin, map.Hand.TryTap("letter")));
    }

    [Theory]
    [InlineData(0, true, 14)]
    [InlineData(13, true, 1)]
    [InlineData(14, false, 14)]
    [InlineData(21, true, 14)]
    public void FairAndTreasureTakeTurns(int day, bool isFair, int days)
    {
        using var game = new Online.OnlineGame(now: saturday.AddDays(day));
        var reply = new StartUpSections(new("device"), [], []);
        new FairFeature().AddToStartUp(game.World, reply);
        DecorationEventConfig.Remote.Save(reply.Cohort["decoration-event-config-key"]!.ToJsonString());
        ABTestRepository.EndlessConfig.Save(reply.Cohort["endless"]!.ToJsonString());
        var fair = DecorationEventConfig.Load().decorationEventActivationConfig;
        Assert.Equal((isFair, !isFair), (fair.isActive, EndlessTreasureModel.Get().isActive));
        if (isFair) Assert.Equal(days, fair.eventDuration);
    }
}
