using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>Sells the golden ticket, on the map or in a level. It stays open if the purchase fails.</summary>
public sealed class SeasonPassVipPopup : BasePopup
{
    public const string Path = "popups/golden-ticket";
    const float TileWidth = 210, TileHeight = 230;

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;
    static SeasonPassVipPopupConfig Totals => Pass.SeasonPassConfig.SeasonPassVipPopupConfig;
    static ShopItemModel_V2 Product => Pass.SeasonPassConfig.SeasonPassPurchaseModel;

    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>Does nothing if the season's time is up.</summary>
    public static void Open()
    {
        if (!Pass.IsOver) MainContainer.PopupManager.ShowDialog<SeasonPassVipPopup>(Path);
    }

    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override Component Build() => Layers(Panel(Look.Super, Words.GoldenTicket, CloseSelf,
            Row(56, Guests().AtTop(), Goods().AtTop()),
            SeasonWords.Timer(),  // the golden ticket ends with the season
            Prices.Button(Product.MarketSku, Product.price, BuyVip).Size(460, 116)).Wide(1400)
        .Holding(InfoButton(() => Explain<SeasonPassInfo>(SeasonPassInfo.Path)).At(0, 0, -14, -24))).Pad(0, 60, 0, 0);

    static Component Guests() => Column(Theme.Inner,
        Column(0,
            Layers(Rays(440, alpha: .7f).At(.5f, .5f), Ticket()).High(270),
            Row(-14, Each(Pass.GuestPictures, guest => Icon(guest, 184).AtBottom()))).Inset(Look.Super).Pad(10, 12)
                .Size(560, 2 * TileHeight + Theme.Inner),
        Caption(ServerWords.TranslateIfTerm(Totals.specialRewardText)).OneLine().High(90)).Wide(560);

    static Component Ticket()
    {
        var ticket = Icon("golden-ticket", 370);
        ticket.Object.Animate(3, 8, 1.6, angle => ticket.Object.Angle = (float)angle).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return ticket;
    }

    Component Goods() => Column(Theme.Inner,
        Row(Theme.Inner, Tile("coin", Totals.totalCoins), Tile("rocket", Totals.totalBoosters), Tile("pass-chest-gold", Totals.totalGifts)),
        Row(Theme.Inner, Tile("star", Totals.totalStars),
            Totals.totalInfiniteBoostersTime <= 0 ? null
                : Tile(Icon("bomb-infinite", 128),
                    InventoryReward.AmountLabel(new RewardItem(RewardType.InfiniteBomb, Totals.totalInfiniteBoostersTime), 42)),
            Tile(PassCell.FiveMoves(136), Text(Words.Ticket.EveryTwoDays).OneLine()).Holding(Icon("info", 48).At(1, 0, 8, -8))
                .Tap(() => Explain<SeasonPassFiveExtraMoveInfo>(SeasonPassFiveExtraMoveInfo.Path)).Named("five moves")),
        Row(Theme.Inner, Icon("pass-hearts", 96), MaxHeartViewSetter.Fill(Caption(Words.Ticket.Hearts), FeaturesType.SeasonPass).OneLine())
            .High(90));

    static Component Tile(string picture, int count) => Tile(Icon(picture, 128), Text(Times(count)).Sized(42).OneLine());

    static Component Tile(Component picture, Label text) =>
        Column(0, Layers(picture).High(140), Layers(text).High(70)).Inset(Look.Super).Pad(12, 10).Size(TileWidth, TileHeight);

    /// <summary>
    /// Opens a dialog that explains the pass. When the player has closed it and then this dialog, the pass's screen opens on the map.
    /// </summary>
    void Explain<T>(string path) where T : BasePopup
    {
        OnClose = SeasonPassMainPopup.Open;
        MainContainer.PopupManager.ShowDialog<T>(path);
    }

    void BuyVip()
    {
        // While this dialog was open, a late payment may have been confirmed, or the season may have ended.
        if (Pass.IsPremiumPurchased || Pass.IsOver) CloseSelf();
        else Checkout.Buy(GoldenTicket.Order(), _ => OnPurchaseSuccess(), OnPurchaseFailed);
    }

    void OnPurchaseSuccess()
    {
        PurchaseFeedback.Show(PurchaseFeedback.Success, SuccessText(), OnClose);
        OnClose = null;  // the dialog above calls it
        CloseNow();
    }

    static string SuccessText()
    {
        // The season has ended during the payment.
        if (!Pass.IsPremiumPurchased) return Words.Ticket.ForNextSeason;
        return LocalizationTerms.Fixed.SeasonPass.TicketBought.Replace("{0}", SeasonWords.Name);
    }

    static void OnPurchaseFailed(PurchaseError error)
    {
        SeasonPassAnalytics.PurchaseFailed(error);
        PurchaseFeedback.ShowFailure(error switch
        {
            PurchaseError.VerificationFailed => LocalizationTerms.Fixed.SeasonPass.TicketUnconfirmed,
            PurchaseError.PurchaseFailed => Checkout.WithAdvice(LocalizationTerms.Fixed.SeasonPass.TicketFailed),
            _ => LocalizationTerms.Fixed.SeasonPass.TicketFailedForNow,
        });
    }
}
