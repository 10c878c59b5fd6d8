using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>The three packs and the van.</summary>
public sealed class ProgressiveOfferPopup : BasePopup
{
    public const string Path = "popups/three-packs";

    const double BeforeTickSeconds = 2, ZoomSeconds = .7;

    static readonly string[] gifts = ["gift-green-1", "gift-blue-2", "gift-purple-3"];

    readonly ProgressiveOfferModel model = ProgressiveOfferModel.Current;
    OfferPrizeCard prize = null!;
    Component firstCard = null!;

    // What is stored at once is shown after the gift, and ticked later still.
    int stage = ProgressiveOfferPrefData.CurrentStage, ticked = ProgressiveOfferPrefData.CurrentStage, underWay;

    public static void Open() => MainContainer.PopupManager.ShowDialog<ProgressiveOfferPopup>(Path);

    public override bool CanHandleBackButton() => underWay == 0;

    public override void CloseSelf()
    {
        if (underWay == 0) base.CloseSelf();
    }

    protected override Component Build()
    {
        if (model.progressiveOfferCardModels.Count == 0) model.SetEventPowerUpsConfigs();
        var cards = Each(model.progressiveOfferCardModels, Card);
        firstCard = cards[0]!;
        prize = Part("van", new OfferPrizeCard("offer-card-special", () => Icon("offer-van", 380), cards.Length, () => ticked + 1, ProgressiveOfferButton.TimeLeft, ShowPreview)
            { PrizeTapped = ZoomIcon });
        return Panel(Look.Normal, LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.Head_Title, CloseSelf, Row(50,
            Column(50, Speech(LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.InfoText).Sized(38).Wide(880), Row(OfferCard.Gap, cards)).Down(), prize).Pad(0, 0, 0, 16)).Wide(1520);
    }

    Component Card(ProgressiveOfferCardConfig card)
    {
        int slot = card.packageValue;
        return Part($"pack {slot}", new OfferCard(card.finalPrice == 0 ? "offer-card-gift" : "offer-card", gifts[slot], card.Goods(),
            () => slot <= stage ? CellState.Taken : slot == stage + 1 ? CellState.Claimable : CellState.Locked, () => OnItemClick(card))
        {
            Sku = card.MarketSku,
            Price = card.finalPrice,
            Discount = card.discount switch
            {
                0 => "",
                100 => LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.FullDiscountText,
                _ => $"{card.discount}%\n{LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.DiscountTagText}",
            },
            LockedWords = slot == 1 ? LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.BuyPreviousText02 : LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.BuyPreviousText03,
        });
    }

    protected override void Started()
    {
        if (ProgressiveOfferPrefData.TutorialSeen) return;
        ProgressiveOfferPrefData.TutorialSeen = true;
        Spotlight.Show(this, LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.TutorialText).Light(() => firstCard).HasHand = true;
    }

    protected override void Frame()
    {
        if (IsClosing || underWay > 0 || MainContainer.PopupManager.Top != this) return;
        // A payment may come late, while the dialog is open.
        if (ProgressiveOfferPrefData.CurrentStage > stage) Begin(Advance());
        else if (Clock.Now >= model.endDate || ProgressiveOfferLogic.IsPrizeDue) CloseSelf();
    }

    void OnItemClick(ProgressiveOfferCardConfig card)
    {
        if (card.packageValue != ProgressiveOfferPrefData.CurrentStage + 1) return;
        var purchase = ProgressiveOfferLogic.ToPurchase(card);
        if (card.finalPrice == 0) Thank(ProgressiveOfferLogic.TakeFree(card));
        else Checkout.Buy(purchase, Thank, error =>
        {
            OlderOfferReports.Failed(purchase, error);
            Checkout.ShowFailure(error);
        });

        void Thank(Sale sale) => Checkout.ShowSuccess(sale, gifts[card.packageValue], () => Begin(Advance()));
    }

    IEnumerator<Wait> Advance()
    {
        if (stage == ProgressiveOfferPrefData.CurrentStage) yield break;
        int reached = stage = ProgressiveOfferPrefData.CurrentStage;
        underWay++;
        yield return Wait.Seconds(BeforeTickSeconds);
        ticked = reached;
        yield return Wait.Seconds(OfferPrizeCard.TickSeconds);
        if (reached == ProgressiveOfferPrefData.LastPack)
        {
            prize.RemoveTimer();
            yield return Wait.Seconds(OfferPrizeCard.TickSeconds);
        }
        underWay--;
    }

    protected override void OnClosing()
    {
        if (ProgressiveOfferLogic.IsPrizeDue) OnClose += ProgressiveOfferLogic.GivePrize;
    }

    void ShowPreview()
    {
        if (underWay > 0) return;
        OnClose += () => GardenPrize.Preview(model.Scenes.PreviewTaskModel, TranslationUtil.Get(model.Scenes.PreviewDescription), Open);
        CloseSelf();
    }

    void ZoomIcon() => Spotlight.Show(this).Content = () =>
    {
        var van = Icon("offer-van", 720);
        van.Object.Scale = new(.5f, .5f, 1);
        van.Object.ScaleTo(1, ZoomSeconds).With(Ease.OutBack);
        return van;
    };
}
