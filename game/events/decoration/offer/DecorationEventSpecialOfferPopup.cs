using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The packages of blossoms under the fair's awning.</summary>
public sealed class DecorationEventSpecialOfferPopup : BasePopup
{
    public const string Path = "popups/decoration-offer";

    const float Width = 1180, CardWidth = 306;
    const int Pictures = 3;

    static DecorationEventSpecialOfferChecker Offer => DecorationEventContainer.Current.Offer;

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build() => FairParts.Stall(LocalizationTerms.Meta.Popup.DecorationEvent.OfferTitle, Width, CloseSelf,
            Heading(LocalizationTerms.Meta.Popup.DecorationEvent.OfferText),
            Row(34, Each(Offer.Config.rewardShopModel.Index(), package => Card(package.Item, package.Index))),
            Space(height: 12))
        .Holding(FairParts.Timer(() => Offer.TimeLeft).At(.5f, 1, 0, 26));

    /// <summary>The store may confirm a payment after this dialog has given up on it: the map then hands the blossoms over.</summary>
    protected override void Frame()
    {
        if (!Offer.IsActive && !IsClosing && MainContainer.PopupManager.Top == this) CloseSelf();
    }

    Component Card(ShopItemModel_V2 package, int place) => Column(Theme.Gap,
        Column(4, Icon($"fair-blossoms-{Math.Min(place + 1, Pictures)}"), Text(Amount(package)).Sized(60).OneLine()).Inset().Wide(CardWidth),
        Prices.Button(package.MarketSku, package.price, () => Buy(package)).Size(CardWidth, 112).Named($"buy {place + 1}"));

    static string Amount(ShopItemModel_V2 package) => Digits(DecorationEventSpecialOfferConfig.CurrencyIn(package));

    static void Buy(ShopItemModel_V2 package)
    {
        var order = Offer.OrderOf(package);
        Checkout.Buy(order, sale => GiveRewards(sale, package), error =>
        {
            EventSaleReports.Failed(order);
            Checkout.ShowFailure(error);
        });
    }

    static void GiveRewards(Sale sale, ShopItemModel_V2 package) =>
        MainContainer.PopupManager.ShowDialog<RewardControllerPopup>(RewardControllerPopup.Path).ConfigPopup(
            new() { Title = $"+ {Amount(package)}", Picture = MainContainer.CurrencyInfoModel.Sprite!.Name, PostRewardCallback = sale.Debt.CreditAll }, sale.Debt);
}
