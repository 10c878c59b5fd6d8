using Wemble.AdsAnalytics;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Offers.SubscriptionParts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>The dialog of the subscription card. It sells the card. While the player has one, it gives the day's gift.</summary>
public sealed class SubscriptionCardPopup : BasePopup
{
    public const string Path = "popups/subscription-card";

    const float HalfWidth = 606, Height = 572;

    static SubscriptionConfig Config => SubscriptionLogic.Config;

    public static void Show() => MainContainer.PopupManager.ShowDialog<SubscriptionCardPopup>(Path);

    protected override Component Build()
    {
        bool hasCard = SubscriptionLogic.CanBeClaim();
        return Panel(Look.Normal, LocalizationTerms.Shop.Subscription.Title, CloseSelf,
            Row(Theme.Gap, hasCard ? OwnedCard() : CardForSale(), Benefits()),
            hasCard ? ClaimButton() : PurchaseRow()).Wide(1344);
    }

    static LayersBox Card(params ReadOnlySpan<Component?> parts) =>
        Layers(Rays(520, alpha: .3f).At(.5f, 0, 0, 10), Icon("subscription-card", 550).At(.5f, 0, 0, 8))
            .Holding(parts).Size(HalfWidth, Height).On(Sky);

    /// <summary>Shows what the player gets at once, and the discount.</summary>
    static Component CardForSale() => Card(
        Column(4, GoldText(LocalizationTerms.Shop.Subscription.Now, 38), Amounts(Config.purchaseRewardCoins, Config.purchaseInfHeart, 70))
            .At(.5f, 1, 0, -36),
        Config.shopItemModel is { displayDiscount: > 0 } card
            ? DiscountSeal.Wiggling(DiscountText(card.displayDiscount), 176).At(0, 0, -70, -70)
            : null);

    /// <summary>Shows which day of the card it is.</summary>
    static Component OwnedCard() => Card(Layers(Icon("subscription-day", 204), DayText().Pad(0, 0, 0, 12)).At(.5f, 1, 0, -20));

    /// <summary>
    /// Makes a text such as "3rd day". In Persian the word for "day" comes first, and some numbers are so long that they need two lines
    /// with a smaller font.
    /// </summary>
    static Component DayText()
    {
        string[] numberLines = Extentions.ToOrdinalStr(SubscriptionLogic.GetTodaysIndex() + 1).Split(' ', 2);
        float numberSize = numberLines.Length > 1 ? 32 : 46;
        var number = Each(numberLines, line => WhiteText(line, numberSize, Look.Normal.Outline).Wide(124));
        var day = WhiteText(LocalizationTerms.Shop.Subscription.Day, 30, Look.Normal.Outline);
        return Column(-16, TranslationUtil.IsRTL() ? [day, .. number] : [.. number, day]);
    }

    /// <summary>Lists what the card gives: each day, in the whole month, and the additional heart.</summary>
    static Component Benefits() => Column(Theme.Gap,
        TotalRewards(LocalizationTerms.Shop.Subscription.Daily, 1),
        TotalRewards(LocalizationTerms.Shop.Subscription.Monthly, SubscriptionLogic.DaysPerCard),
        Row(Theme.Gap, Heart("+" + Digits(Config.dailyMaxHeartAdd), 104),
            Text(LocalizationTerms.Shop.Subscription.MoreHearts).Sized(38).OneLine().Grow()).Inset().Size(HalfWidth, 152));

    static Component TotalRewards(string title, int days)
    {
        var amounts = Amounts(Config.dailyCoins * days, Config.dailyInfHeart * days, 70, isOnSky: false);
        return Layers(Column(8, Caption(title).Sized(38), amounts)).Inset().Size(HalfWidth, 186);
    }

    Component PurchaseRow() => Row(Theme.Gap,
        Speech(LocalizationTerms.Shop.Subscription.NoRenewal).Sized(30).Coloured(Theme.SoftInk).Wide(HalfWidth),
        Config.shopItemModel is { } card ? Prices.Button(card.MarketSku, card.price, () => Purchase(card)).Wide(HalfWidth) : null);

    Component ClaimButton() => SubscriptionLogic.CanGetDailyReward()
        ? Button(LocalizationTerms.Shop.Subscription.Claim, Claim).Wide(560).Named("go on")
        : ShopItemSubscriptionClaim.WaitingButton(Rebuild).Wide(560);

    void Claim()
    {
        if (SubscriptionLogic.ClaimDailyRewards() is not { } gift)
        {
            CloseSelf();
            return;
        }
        AnalyticsWrapper.SendSubscriptionClaimDailyReward();
        HideSelf();
        GiftUnpackerPopup.Show(gift, CloseNow);  // closes this dialog when the player has unpacked the gift
    }

    void Purchase(ShopItemModel card)
    {
        // The player may already have a card: an earlier payment may have been confirmed while this dialog was open.
        if (!SubscriptionLogic.CanBePurchased())
        {
            Rebuild();
            return;
        }
        SubscriptionSeller.Buy(card, sale =>
        {
            // Hide this dialog while the player unpacks the gift. Then close both this dialog and the shop below.
            HideSelf();
            OnClose += CloseShop;
            Checkout.ShowGift(sale, CloseNow);
        });
    }
}
