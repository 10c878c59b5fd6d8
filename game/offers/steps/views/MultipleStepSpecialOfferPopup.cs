using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>Three cards under a winter sky; a bought one shows its back.</summary>
public sealed class MultipleStepSpecialOfferPopup : BasePopup
{
    public const string Path = "SpecialOffers/Prefabs/MultipleStepPackage/MultipleStepPackagePopUp";

    const float CardWidth = 416, CardHeight = 664, Words = 376;

    static PopupManager Popups => MainContainer.PopupManager;

    public static void Request() => Popups.RequestDialog<MultipleStepSpecialOfferPopup>(Path);

    protected override void OnCreated()
    {
        base.OnCreated();
        OfferReports.Opened();
        MultipleStepSpecialOfferLogic.CheckBuyPurchase();
    }

    /// <summary>An order that was paid earlier may have been settled meanwhile.</summary>
    public override void OnTopPanelRemoved() => Rebuild();

    protected override Component Build() => Layers(
        Icon("steps-night").At(.5f, 1),
        Ribbon(LocalizationTerms.Shop.Steps.Title, 740).At(.5f, 0),
        ClockStrip(Countdown(MultipleStepSpecialOfferLogic.TimeLeft), 250, 64).At(.5f, 0, 0, 164),
        Row(40, Each(MultipleStepSpecialOfferLogic.Steps.Index(), step => Card(step.Item, step.Index + 1))).At(.5f, 1, 0, -66),
        CloseButton(CloseSelf).At(1, 0, 6, 170)).Size(1640, 1030);

    Component Card(SOModel step, int number) => (MultipleStepSpecialOfferPref.IsPurchased(step.marketSku) ? Back() : Front(step, number)).Size(CardWidth, CardHeight);

    static Component Back() =>
        Layers(Icon("steps-back", CardHeight), WhiteText(LocalizationTerms.Shop.Steps.Taken, 60, ButtonLook.Danger.Outline).Wide(300).At(.5f, 1, 0, -104)).Named("taken");

    Component Front(SOModel step, int number) => Layers(
        Icon($"steps-{number}", 340).At(.5f, 0, 0, -56),
        Text(Product.Words(step.name)).Sized(38).Coloured(Theme.SoftInk).OneLine().Size(Words, 52).At(.5f, 0, 0, 212),
        step.gold > 0 ? Row(14, Icon("coin", 54), Text(Digits(step.gold)).Sized(52).OneLine()).High(66).At(.5f, 0, 0, 260) : null,
        Things(step).Size(Words, 200).At(.5f, 0, 0, 332),
        Prices.Button(step.marketSku, (int)step.finalPrice, () => Buy(step)).Pad(20, 0).Size(Words - 16, 92).At(.5f, 1, 0, -28).Named(step.marketSku),
        DiscountSeal.Make(Percent(step.discount), 120).At(1, 0, 30, -36)).On("shop-card-gold");

    static Component Things(SOModel step)
    {
        var things = step.GoodsExceptCoins();
        int above = things.Length / 2;
        float size = above == 0 ? 110 : 60;
        return Layers(Column(2, Row(20, Each(things[..above], thing => ShopItem_V2.Reward(thing, size))), Row(20, Each(things[above..], thing => ShopItem_V2.Reward(thing, size)))))
            .On("panel-inset");
    }

    void Buy(SOModel step)
    {
        if (BuildInfo.GetDefault().marketType != MarketType.Google) Purchase(step);
        else Popups.ShowDialog<MarketPaymentSelect>(MarketPaymentSelect.Path).SetOnSelected(() => BuyItem(step));
    }

    static void BuyItem(SOModel step)
    {
        if (step.price > 0) Purchase(step);
        else ShowReward(MultipleStepSpecialOfferLogic.TakeForFree(step));
    }

    static void Purchase(SOModel step) => Checkout.Buy(MultipleStepSpecialOfferLogic.PurchaseOf(step), ShowReward, error =>
    {
        OfferReports.Failed(step, step.price, error);
        Checkout.ShowFailure(error);
    });

    static void ShowReward(Sale sale)
    {
        Popups.RemoveAllDialogs();
        Popups.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(sale.Debt, shouldNotShowTaskPopup: false);
    }
}
