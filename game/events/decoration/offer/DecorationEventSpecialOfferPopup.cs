using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The fair's special offer: packages of blossoms, the fair's currency, that the player can buy with money.</summary>
public sealed class DecorationEventSpecialOfferPopup : BasePopup
{
    public const string Path = "popups/decoration-offer";

    const float Width = 1180, CardWidth = 306;
    const int PictureCount = 3;

    static DecorationEventSpecialOfferChecker Offer => DecorationEventContainer.Current.Offer;

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build() => FairParts.Stall(LocalizationTerms.Meta.Popup.DecorationEvent.OfferTitle, Width, CloseSelf,
            Heading(LocalizationTerms.Meta.Popup.DecorationEvent.OfferText),
            Row(34, Each(Offer.Config.rewardShopModel.Index(), package => Card(package.Item, package.Index))),
            Space(height: 12))
        .Holding(FairParts.Timer(() => Offer.TimeLeft).At(.5f, 1, 0, 26));

    /// <summary>
    /// Closes the dialog when a purchase has ended the offer. If the store confirms the purchase late, the player gets the blossoms on the
    /// map.
    /// </summary>
    protected override void Frame()
    {
        if (!Offer.IsActive && !IsClosing && MainContainer.PopupManager.Top == this) CloseSelf();
    }

    Component Card(ShopItemModel_V2 package, int index) => Column(Theme.Gap,
        Column(4, Icon($"fair-blossoms-{Math.Min(index + 1, PictureCount)}"), Text(BlossomCount(package)).Sized(60).OneLine())
            .Inset().Wide(CardWidth),
        Prices.Button(package.MarketSku, package.price, () => Buy(package)).Size(CardWidth, 112).Named($"buy {index + 1}"));

    static string BlossomCount(ShopItemModel_V2 package) => Digits(DecorationEventSpecialOfferConfig.CurrencyIn(package));

    static void Buy(ShopItemModel_V2 package)
    {
        var order = Offer.OrderOf(package);
        Checkout.Buy(order, OnBought, OnFailed);

        void OnBought(Sale sale) => GiveRewards(sale, package);

        void OnFailed(PurchaseError error)
        {
            EventSaleReports.Failed(order);
            Checkout.ShowFailure(error);
        }
    }

    /// <summary>Shows the bought blossoms in a dialog. They are credited when it closes.</summary>
    static void GiveRewards(Sale sale, ShopItemModel_V2 package)
    {
        var dialog = MainContainer.PopupManager.ShowDialog<RewardControllerPopup>(RewardControllerPopup.Path);
        var model = new RewardControllerModel
        {
            Title = $"+ {BlossomCount(package)}",
            Picture = MainContainer.CurrencyInfoModel.Sprite!.Name,
        };
        dialog.ConfigPopup(model, sale.OwedGoods);
    }
}
