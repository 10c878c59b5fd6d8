using Wemble.AdsAnalytics;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Offers.SubscriptionParts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>Sells the card, or hands out the day's gift while it runs. Opened from the shop, it lies over it.</summary>
public sealed class SubscriptionCardPopup : BasePopup
{
    public const string Path = "popups/subscription-card";

    const float Half = 606, Height = 572;

    static SubscriptionConfig Config => SubscriptionLogic.Config;

    public static void Show() => MainContainer.PopupManager.ShowDialog<SubscriptionCardPopup>(Path);

    protected override Component Build()
    {
        bool runs = SubscriptionLogic.CanBeClaim();
        return Panel(Look.Normal, LocalizationTerms.Shop.Subscription.Title, CloseSelf,
            Row(Theme.Gap, runs ? RunningCard() : CardForSale(), Promises()),
            runs ? ClaimButton() : PurchaseRow()).Wide(1344);
    }

    static LayersBox Card(params ReadOnlySpan<Component?> parts) =>
        Layers(Rays(520, alpha: .3f).At(.5f, 0, 0, 10), Icon("subscription-card", 550).At(.5f, 0, 0, 8)).Holding(parts).Size(Half, Height).On(Sky);

    static Component CardForSale() => Card(
        Column(4, Over(LocalizationTerms.Shop.Subscription.Now, 38), Amounts(Config.purchaseRewardCoins, Config.purchaseInfHeart, 70)).At(.5f, 1, 0, -36),
        Config.shopItemModel is { displayDiscount: > 0 } card ? DiscountSeal.Wiggling(Saving(card.displayDiscount), 176).At(0, 0, -70, -70) : null);

    static Component RunningCard() => Card(Layers(Icon("subscription-day", 204), Day().Pad(0, 0, 0, 12)).At(.5f, 1, 0, -20));

    /// <summary>Persian says the day first, and spells its number out, some in three words.</summary>
    static Component Day()
    {
        string[] number = Extentions.ToOrdinalStr(SubscriptionLogic.GetTodaysIndex() + 1).Split(' ', 2);
        var lines = Each(number, words => WhiteText(words, number.Length > 1 ? 32 : 46, Look.Normal.Outline).Wide(124));
        var day = WhiteText(LocalizationTerms.Shop.Subscription.Day, 30, Look.Normal.Outline);
        return Column(-16, TranslationUtil.IsRTL() ? [day, .. lines] : [.. lines, day]);
    }

    static Component Promises() => Column(Theme.Gap,
        Promise(LocalizationTerms.Shop.Subscription.Daily, 1),
        Promise(LocalizationTerms.Shop.Subscription.Monthly, SubscriptionLogic.Days),
        Row(Theme.Gap, Heart("+" + Digits(Config.dailyMaxHeartAdd), 104),
            Text(LocalizationTerms.Shop.Subscription.MoreHearts).Sized(38).OneLine().Grow()).Inset().Size(Half, 152));

    static Component Promise(string when, int days) =>
        Layers(Column(8, Caption(when).Sized(38), Amounts(Config.dailyCoins * days, Config.dailyInfHeart * days, 70, isOnSky: false))).Inset().Size(Half, 186);

    Component PurchaseRow() => Row(Theme.Gap,
        Speech(LocalizationTerms.Shop.Subscription.NoRenewal).Sized(30).Coloured(Theme.SoftInk).Wide(Half),
        Config.shopItemModel is { } card ? Prices.Button(card.MarketSku, card.price, () => Purchase(card)).Wide(Half) : null);

    Component ClaimButton() => SubscriptionLogic.CanGetDailyReward()
        ? Button(LocalizationTerms.Shop.Subscription.Claim, Claim).Wide(560).Named("go on") : ShopItemSubscriptionClaim.Resting(Rebuild).Wide(560);

    void Claim()
    {
        if (SubscriptionLogic.ClaimDailyRewards() is not { } gift)
        {
            CloseSelf();
            return;
        }
        AnalyticsWrapper.SendSubscriptionClaimDailyReward();
        HideSelf();
        GiftUnpackerPopup.Show(gift, CloseNow);
    }

    void Purchase(ShopItemModel card)
    {
        // An earlier payment may have been settled while this dialog stood open.
        if (!SubscriptionLogic.CanBePurchased()) Rebuild();
        else SubscriptionSeller.Buy(card, sale =>
        {
            HideSelf();
            OnClose += CloseShop;
            Checkout.ShowGift(sale, CloseNow);
        });
    }
}
