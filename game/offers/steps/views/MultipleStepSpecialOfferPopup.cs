using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>The dialog of the offer in three steps, with a card for each package. The card of a bought package shows its back.</summary>
public sealed class MultipleStepSpecialOfferPopup : BasePopup
{
    public const string Path = "SpecialOffers/Prefabs/MultipleStepPackage/MultipleStepPackagePopUp";

    const float CardWidth = 416, CardHeight = 664, TextWidth = 376;

    static PopupManager Popups => MainContainer.PopupManager;

    public static void Request() => Popups.RequestDialog<MultipleStepSpecialOfferPopup>(Path);

    protected override void OnCreated()
    {
        base.OnCreated();
        OfferReports.Opened();
        MultipleStepSpecialOfferLogic.EndIfAllSold();
    }

    /// <summary>Updates the cards, because an earlier order may have been settled while another dialog was open.</summary>
    public override void OnTopPanelRemoved() => Rebuild();

    protected override Component Build() => Layers(
        Icon("steps-night").At(.5f, 1),
        Ribbon(LocalizationTerms.Shop.Steps.Title, 740).At(.5f, 0),
        ClockStrip(Countdown(MultipleStepSpecialOfferLogic.TimeLeft), 250, 64).At(.5f, 0, 0, 164),
        Row(40, Each(MultipleStepSpecialOfferLogic.Steps.Index(), step => Card(step.Item, step.Index + 1))).At(.5f, 1, 0, -66),
        CloseButton(CloseSelf).At(1, 0, 6, 170)).Size(1640, 1030);

    Component Card(SOModel step, int number)
    {
        var side = MultipleStepSpecialOfferPref.IsPurchased(step.marketSku) ? Back() : Front(step, number);
        return side.Size(CardWidth, CardHeight);
    }

    static Component Back() => Layers(
        Icon("steps-back", CardHeight),
        WhiteText(LocalizationTerms.Shop.Steps.Taken, 60, ButtonLook.Danger.Outline).Wide(300).At(.5f, 1, 0, -104)).Named("taken");

    Component Front(SOModel step, int number) => Layers(
        Icon($"steps-{number}", 340).At(.5f, 0, 0, -56),
        Text(Product.Translate(step.name)).Sized(38).Coloured(Theme.SoftInk).OneLine().Size(TextWidth, 52).At(.5f, 0, 0, 212),
        step.gold > 0 ? Row(14, Icon("coin", 54), Text(Digits(step.gold)).Sized(52).OneLine()).High(66).At(.5f, 0, 0, 260) : null,
        Rewards(step).Size(TextWidth, 200).At(.5f, 0, 0, 332),
        Prices.Button(step.marketSku, (int)step.finalPrice, () => OnPriceTapped(step))
            .Pad(20, 0).Size(TextWidth - 16, 92).At(.5f, 1, 0, -28).Named(step.marketSku),
        DiscountSeal.Make($"%{step.discount}", 120).At(1, 0, 30, -36)).On("shop-card-gold");

    /// <summary>Shows the rewards in two rows. If there is only one reward, it is larger.</summary>
    static Component Rewards(SOModel step)
    {
        var rewards = step.GoodsExceptCoins();
        int upperCount = rewards.Length / 2;
        float size = upperCount == 0 ? 110 : 60;
        return Layers(Column(2,
            Row(20, Each(rewards[..upperCount], reward => ShopItem_V2.Reward(reward, size, times: "X"))),
            Row(20, Each(rewards[upperCount..], reward => ShopItem_V2.Reward(reward, size, times: "X")))))
            .On("panel-inset");
    }

    /// <summary>Buys the package. In builds for the Google store, the player is first asked how to pay.</summary>
    void OnPriceTapped(SOModel step)
    {
        bool isGoogleBuild = BuildInfo.GetDefault().marketType == MarketType.Google;
        Popups.PausePopupQueue(this);  // otherwise another offer could open when the player has chosen how to pay
        if (isGoogleBuild) Popups.ShowDialog<MarketPaymentSelect>(MarketPaymentSelect.Path).SetOnSelected(() => BuyItem(step));
        else Purchase(step);
    }

    /// <summary>Called in builds for the Google store, when the player has chosen how to pay. Only there can a package be free.</summary>
    static void BuyItem(SOModel step)
    {
        if (step.price > 0) Purchase(step);
        else ShowReward(MultipleStepSpecialOfferLogic.TakeForFree(step));
    }

    static void Purchase(SOModel step)
    {
        Checkout.Buy(MultipleStepSpecialOfferLogic.PurchaseOf(step), ShowReward, OnFailed);

        void OnFailed(PurchaseError error)
        {
            OfferReports.ReportFailure(step, step.price, error);
            Checkout.ShowFailure(error);
        }
    }

    static void ShowReward(Sale sale)
    {
        Popups.RemoveAllDialogs();
        Popups.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(sale.OwedGoods, shouldNotShowTaskPopup: false);
    }
}
