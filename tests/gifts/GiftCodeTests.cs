using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Tests.Splash;
using Wemble.Ui;

namespace Wemble.Tests.Gifts;

public sealed class GiftCodeTests : IDisposable
{
    readonly MapScene map = new(() => ServerAddresses.Current.GiftCodes = "http://server.example/");
    readonly StartedGame.FakeServer server = new();

    public void Dispose()
    {
        map.Dispose();
        server.Dispose();
    }

    void Enter(string code)
    {
        map.Run.Get<Device>().Clipboard = code;
        foreach (string tapped in (string[])["icon-settings", "gift-code", "paste"])
        {
            map.Run.Play(.5);
            map.Hand.Tap(tapped);
        }
        map.Hand.Key(EditKey.Enter);
        map.Until("the answer is there", () => MapScene.Popups.Top is not LoadingPopup);
        map.Run.Play(.5);
    }

    [Fact]
    public void GiftCodeGivesItsGiftOnce()
    {
        server.Reply = """{"msg":"OK","data":{"rewardsConfig":{"go":500,"ih":2}}}""";
        map.Run.Get<Web>().ReplaceNetwork(server);
        Enter("Tea");
        Assert.Contains("\"market\":\"all-markets\",\"code\":\"Tea\"", server.LastRequest);
        Assert.IsType<GiftUnpackerPopup>(MapScene.Popups.Top);
        Assert.Equal((500, 120), (MainContainer.OwedRewards.AmountLeft(RewardType.Coin),
            MainContainer.OwedRewards.AmountLeft(RewardType.InfiniteHeart)));

        MapScene.Popups.RemoveAllDialogs();
        Enter("Tea");
        Assert.True(map.Hand.Sees("کد اشتباه وارد شده یا تکراری است"));
        Assert.Equal(2500, MapScene.Inventory.CurrentCoin + MainContainer.OwedRewards.AmountLeft(RewardType.Coin));
    }

    [Theory]
    [InlineData("یاس۱۲ك", " يا\u200Cس12ك\u200F ", "یاس۱۲ك")]
    [InlineData("tea 5", "\uFEFFtea\u00A0٥", "tea 5")]
    public void GiftCodeGivesItsGiftOnceHoweverItIsTyped(string first, string second, string asked)
    {
        server.Reply = """{"msg":"ok","data":{"rewardsConfig":{"go":500}}}""";
        map.Run.Get<Web>().ReplaceNetwork(server);
        Enter(first);
        Assert.Contains($"\"code\":\"{asked}\"", server.LastRequest);
        MapScene.Popups.RemoveAllDialogs();
        Enter(second);
        Assert.True(map.Hand.Sees("کد اشتباه وارد شده یا تکراری است"));
    }

    [Fact]
    public void GiftCodeThatWasUsedInAnotherSpellingIsRecognised()
    {
        Stored.Set("GiftCodeUseSaveKeyتي ۱", 1);
        Assert.Equal((true, false), (Wemble.Gifts.GiftCodeDatabase.HasUsedGiftCode("تی1"),
            Wemble.Gifts.GiftCodeDatabase.HasUsedGiftCode("تی")));
    }

    [Theory]
    [InlineData("""{"msg":"no","data":{"rewardsConfig":{"go":500}}}""")]
    [InlineData("""{"msg":"ok"}""")]
    [InlineData("""{"msg":""")]
    [InlineData(null)]
    public void GiftCodeThatFailedCanBeTriedAgain(string? reply)
    {
        (server.Reply, server.IsDown) = (reply, reply == null);
        map.Run.Get<Web>().ReplaceNetwork(server);
        Enter("Tea");
        Assert.Equal((true, server.IsDown), (map.Hand.Sees("یک خطا رخ داد!"), map.Hand.Sees(LocalizationTerms.Server.Silent)));

        (server.Reply, server.IsDown) = ("""{"msg":"ok","data":{"rewardsConfig":{"ro":1}}}""", false);
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.5);
        map.Hand.Tap("confirm");
        map.Until("the gift is shown", () => MapScene.Popups.Top is GiftUnpackerPopup);
    }

    [Theory]
    [InlineData("nowruz", 0, true)]
    [InlineData("NOWRUZ ", 0, true)]
    [InlineData("now", 0, false)]
    [InlineData("یلدا", 0, false)]
    [InlineData("یلدا", 270, true)]
    public void LocalServerAcceptsItsCodesInTheirSeason(string code, int daysAfterNewYear, bool isGood)
    {
        map.Run.WithServer();
        ServerAddresses.Current.GiftCodes = "";
        map.Run.Clock.Shift(TimeSpan.FromDays(daysAfterNewYear));
        Enter(code);
        Assert.Equal(isGood, MapScene.Popups.Top is GiftUnpackerPopup);
    }

    [Fact]
    public void PointsForAContestAreAnnouncedAndKeptUntilThePlayerJoinsOne()
    {
        map.Run.WithServer();
        ServerAddresses.Current.GiftCodes = "";
        Enter("champion");
        Assert.Equal(10, Wemble.Tournaments.ChampionsPref.GiftCodePoints);
        for (int i = 0; i < 40 && MapScene.Popups.Top is GiftUnpackerPopup; i++)
        {
            map.Hand.TryTap("go on");
            map.Run.Play(.3);
        }
        Assert.IsType<PurchaseFeedback>(MapScene.Popups.Top);
    }

    [Fact]
    public void ServerRepeatsItsAnswerButRefusesOtherSpellings()
    {
        map.Run.WithServer();
        ServerAddresses.Current.GiftCodes = "";
        map.Run.Play(async () =>
        {
            foreach (var (code, isGood) in new[] { ("nowruz", true), ("نوروز", false), ("Nowruz", false), (" nowruz", true) })
                Assert.Equal(isGood, await Wemble.Gifts.GiftCodeRequest.RequestGiftCode(code) != null);
        });
    }
}
