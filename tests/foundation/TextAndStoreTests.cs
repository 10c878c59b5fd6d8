using System.Numerics;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Tests.Foundation;

public sealed class TextAndStoreTests : InsideRun
{
    public TextAndStoreTests()
    {
        Game.Prepare(Run);
    }

    [Theory]
    [InlineData("  ab ", false)]
    [InlineData(" abc ", true)]
    [InlineData("علي", true)]
    [InlineData("a,bc", false)]
    [InlineData("cat😺", false)]
    [InlineData(null, false)]
    public void NamesHaveThreeLettersOrDigits(string? name, bool isValid) =>
        Assert.Equal(isValid, NameSelectionValidator.IsSelectedNameValid(name, 3));

    [Fact]
    public void TextsOfTheStoryContainTheNamesOfPlayerAndCat()
    {
        Assert.Equal($"سلام ! {LocalizationTerms.General.Feature.Cat.Name}", NameReplacer.ReplaceNames("سلام $User! $Cat"));
        TournamentPref.Username = "Sara";
        CatProfilePrefs.SetCatName("Pashmak");
        Assert.Equal("Sara, Pashmak", NameReplacer.ReplaceNames("$User, $Cat"));
    }

    [Theory]
    [InlineData("1/5,2,0", 1.5f, 2, 0, "1.5,2,0")]
    [InlineData("1,2", 0, 0, 0, "1,2")]
    [InlineData("", 0, 0, 0, "")]
    public void VectorsOfOldSavesAreReadAndCorrected(string stored, float x, float y, float z, string after)
    {
        var prefs = Run.Get<Prefs>();
        prefs.Set("place", stored);
        Assert.Equal(new Vector3(x, y, z), PlayerPrefHelper.GetVector("place"));
        Assert.Equal(after, prefs.Text("place"));
    }

    [Fact]
    public void OnlyKnownTypesAreStoredAsObjects()
    {
        List<GameData<string, float>> list = [new() { Key = "a", Value = .5f }];
        PlayerPrefHelper.SetList("list", list);
        Assert.Equal(("a", .5f), PlayerPrefHelper.GetList<GameData<string, float>>("list") is [var one] ? (one.Key, one.Value) : default);
        Assert.Throws<FormatException>(() => PlayerPrefHelper.GetList<int>("list"));
        Assert.Throws<NotSupportedException>(() => PlayerPrefHelper.SetObject("file", new FileInfo("x")));
    }

    sealed class Store : IQueryHandler
    {
        public Task<QueryResult> QueryInternal(IReadOnlyList<string> productIds) =>
            Task.FromResult(new QueryResult([new("coins", 150_000, "IRR"), new("odd", 255, "IRR")]));
    }

    [Fact]
    public void PricesOfTheStoreAreShownInToman()
    {
        MainContainer.PurchaseHandler = null;
        Assert.Equal((LocalizationTerms.General.Utils.Unavailable, false), PurchaseUtil.GetPriceText("coins", 9_000));
        MainContainer.PurchaseHandler =
            new([new(PaymentMethods.Myket) { PaymentInitializer = new AlwaysReadyInitializer(), PaymentQueryHandler = new Store(),
            QueryAfterInitialization = [] }]);
        Assert.Equal(("15,000 تومان", true), PurchaseUtil.GetPriceText("coins", 9_000));
        Assert.Equal(("9,000 تومان", true), PurchaseUtil.GetPriceText("other", 9_000));
        Assert.Equal(("۲۵.۵ تومان", "۹۰۰۰ تومان"),
            (PurchaseUtil.GetPriceAndCurrency(9_000, "odd"), PurchaseUtil.GetPriceAndCurrency(9_000, "other")));
        TranslationUtil.SetEnglish();
        Assert.Equal(("255 IRR", $"9000 {LocalizationTerms.General.Utils.Currency}"),
            (PurchaseUtil.GetPriceAndCurrency(9_000, "odd"), PurchaseUtil.GetPriceAndCurrency(9_000, "other")));
        Assert.Equal(("150000 IRR", true), PurchaseUtil.GetPriceText("coins", 9_000));
        Assert.True(PurchaseUtil.GetPriceText("other", 9_000).IsAvailable);
    }

    [Fact]
    public void NewPlayersHaveTheDefaultSettings()
    {
        Assert.True(GameConfigRepository.IsShopActive && GameConfigRepository.IsShopVerify && GameConfigRepository.IsShopVersion2);
        Assert.True(AppSettingPref.GetMusic() && AppSettingPref.GetSFX() && AppSettingPref.GetSettingTabNewNotifications());
        Assert.False(AppSettingPref.GetHudSettingButtonNewNotifications()
            || AppSettingPref.GetNewsTabNewNotifications() || ForceUpdatePref.ShouldShowUpdatePopup);
        Assert.Equal((false, AuthType.Custom, true), (NakamaPrefs.IsUserLoggedIn(), NakamaPrefs.GetAuthType(), NakamaPrefs.GetIconNotif()));
    }

    [Fact]
    public void NewerNewsReplaceTheOldOnesAndShowABadgeUntilTheNextStart()
    {
        MarketRepository.SetMetaNewsVersion(3);
        MarketRepository.SaveMetaNewsData("{}");
        Assert.True(AppSettingPref.GetNewsTabNewNotifications());
        MarketRepository.SetMetaNewsVersion(3);
        Assert.Equal(("{}", false), (MarketRepository.GetMetaNewsData(), AppSettingPref.GetNewsTabNewNotifications()));
        MarketRepository.SetMetaNewsVersion(4);
        Assert.Equal((null, true), (MarketRepository.GetMetaNewsData(), AppSettingPref.GetNewsTabNewNotifications()));
    }
}
