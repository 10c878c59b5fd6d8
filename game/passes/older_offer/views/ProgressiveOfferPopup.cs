using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Sells the three packs, and shows the van that the player gets after the third one.</summary>
public sealed class ProgressiveOfferPopup : BasePopup
{
    public const string Path = "popups/three-packs";

    const double DelayBeforeTick = 2, ZoomSeconds = .7;

    static readonly string[] packPictures = ["gift-green-1", "gift-blue-2", "gift-purple-3"];

    readonly ProgressiveOfferModel model = ProgressiveOfferModel.Current;
    OfferPrizeCard prize = null!;
    Component firstCard = null!;

    /// <summary>
    /// The last pack whose card is shown as taken. When the player takes a pack, its card only changes after they have seen the gift.
    /// </summary>
    int shownStage = ProgressiveOfferPrefData.CurrentStage;

    /// <summary>The last pack that has a tick on the van's card. The tick comes a moment after the card has changed.</summary>
    int tickedStage = ProgressiveOfferPrefData.CurrentStage;

    /// <summary>How many animations of taken packs are running. The player can't close the dialog meanwhile.</summary>
    int runningAnimations;

    public static void Open() => MainContainer.PopupManager.ShowDialog<ProgressiveOfferPopup>(Path);

    public override bool CanHandleBackButton() => runningAnimations == 0;

    public override void CloseSelf()
    {
        if (runningAnimations == 0) base.CloseSelf();
    }

    protected override Component Build()
    {
        if (model.progressiveOfferCardModels.Count == 0) model.SetEventPowerUpsConfigs();
        var cards = Each(model.progressiveOfferCardModels, Card);
        firstCard = cards[0]!;
        prize = Part("van", new OfferPrizeCard("offer-card-special", () => Icon("offer-van", 380), cards.Length,
            getTakenCount: () => tickedStage + 1, ProgressiveOfferButton.TimeLeft, ShowPreview) { PrizeTapped = ZoomIcon });
        return Panel(Look.Normal, LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.Head_Title, CloseSelf,
            Row(50,
                    Column(50, Speech(LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.InfoText).Sized(38)
                        .Wide(880), Row(OfferCard.Gap, cards)).AtBottom(),
                    prize)
                .Pad(0, 0, 0, 16)).Wide(1520);
    }

    Component Card(ProgressiveOfferCardConfig pack)
    {
        int packNumber = pack.packageValue;
        string cardPicture = pack.finalPrice == 0 ? "offer-card-gift" : "offer-card";
        return Part($"pack {packNumber}", new OfferCard(
            cardPicture, packPictures[packNumber], pack.Goods(), getState: () => StateOf(packNumber), take: () => OnItemClick(pack))
        {
            Sku = pack.MarketSku,
            Price = pack.finalPrice,
            Discount = pack.discount switch
            {
                0 => "",
                100 => LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.FullDiscountText,
                _ => $"{pack.discount}%\n{LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.DiscountTagText}",
            },
            LockedText = packNumber == 1
                ? LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.BuyPreviousText02
                : LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.BuyPreviousText03,
        });
    }

    CellState StateOf(int packNumber)
    {
        if (packNumber <= shownStage) return CellState.Taken;
        return packNumber == shownStage + 1 ? CellState.Claimable : CellState.Locked;
    }

    protected override void Started()
    {
        if (ProgressiveOfferPrefData.TutorialSeen) return;
        ProgressiveOfferPrefData.TutorialSeen = true;
        Spotlight.Show(this, LocalizationTerms.Meta.Popup.ProgressiveOffer.Car.TutorialText).Light(() => firstCard).HasHand = true;
    }

    protected override void Frame()
    {
        if (IsClosing || runningAnimations > 0 || MainContainer.PopupManager.Top != this) return;
        // A late payment can be confirmed while the dialog is open.
        if (ProgressiveOfferPrefData.CurrentStage > shownStage) Begin(ShowTakenPack());
        else if (Clock.Now >= model.endDate || ProgressiveOfferLogic.IsPrizeDue) CloseSelf();
    }

    void OnItemClick(ProgressiveOfferCardConfig pack)
    {
        int packNumber = pack.packageValue;
        bool isNext = packNumber == ProgressiveOfferPrefData.CurrentStage + 1;  // CurrentStage is the number of the last taken pack
        if (!isNext) return;
        if (pack.finalPrice == 0)
        {
            ShowGift(ProgressiveOfferLogic.TakeFree(pack));
            return;
        }
        var order = ProgressiveOfferLogic.OrderOf(pack);
        Checkout.Buy(order, ShowGift, error =>
        {
            OlderOfferReports.ReportFailure(order, error);
            Checkout.ShowFailure(error);
        });

        void ShowGift(Sale sale) => Checkout.ShowSuccess(sale, packPictures[packNumber], () => Begin(ShowTakenPack()));
    }

    /// <summary>
    /// Shows that the player has taken a pack: first on the pack's card, then with a tick on the card of the main prize. The cards redraw
    /// themselves when <see cref="shownStage"/> and <see cref="tickedStage"/> change.
    /// </summary>
    IEnumerator<Wait> ShowTakenPack()
    {
        int stage = ProgressiveOfferPrefData.CurrentStage;
        if (shownStage == stage) yield break;  // Frame may have shown it already
        shownStage = stage;
        runningAnimations++;  // the player can't close the dialog meanwhile
        yield return Wait.Seconds(DelayBeforeTick);
        tickedStage = stage;
        yield return Wait.Seconds(OfferPrizeCard.TickSeconds);
        if (stage == ProgressiveOfferPrefData.AllPacksTaken)
        {
            prize.ShrinkTimer();  // the player has earned the main prize, so the remaining time doesn't matter any more
            yield return Wait.Seconds(OfferPrizeCard.TickSeconds);
        }
        runningAnimations--;
    }

    void ShowPreview()
    {
        if (runningAnimations > 0) return;
        OnClose += () => GardenPrize.Preview(model.Scenes.PreviewTaskModel, TranslationUtil.Get(model.Scenes.PreviewDescription), Open);
        CloseSelf();
    }

    /// <summary>Shows a large picture of the van.</summary>
    void ZoomIcon() => Spotlight.Show(this).Content = () =>
    {
        var van = Icon("offer-van", 720);
        van.Object.Scale = new(.5f, .5f, 1);
        van.Object.ScaleTo(1, ZoomSeconds).With(Ease.OutBack);
        return van;
    };
}
