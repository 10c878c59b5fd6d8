using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Shows the cards of the progressive offer, and the peacock that the player gets after the last one.</summary>
public sealed class ProgressiveOfferActivePopup : BasePopup
{
    public const string Path = "popups/progressive-offer";

    const double DelayAfterGift = .3, DelayBeforeClosing = 1.8;

    readonly ProgressiveOfferContainer offer = Run.Current.Get<ProgressiveOfferContainer>();

    /// <summary>
    /// The progress in the offer that the dialog shows. It is kept here, because the offer may end while the dialog is open.
    /// </summary>
    ProgressiveOfferPersistentData progress = null!;

    /// <summary>
    /// The state in which each card is shown, by the cards' keys, and how many are shown as taken. When the player takes a card, this only
    /// changes after they have seen its gift.
    /// </summary>
    Dictionary<string, ProgressiveOfferPersistentCardData> shownCards = [];
    int shownTakenCount;

    ProgressiveOfferAssetModel Looks => offer.AssetModel;

    public static void Open()
    {
        bool isActive = Run.Current.Get<ProgressiveOfferContainer>().ActivationState == EventState.Active;
        if (isActive) MainContainer.PopupManager.ShowDialog<ProgressiveOfferActivePopup>(Path);
    }

    protected override bool HidesUnderOtherDialogs => true;

    // No greeting may open while this dialog is open. Otherwise one could cover it after the first gift.
    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        offer.Controller.OpenCards();
        progress = offer.StoredOffer;
        ShowCardsAsStored();
    }

    void ShowCardsAsStored()
    {
        shownCards = new(progress.CardsData);
        shownTakenCount = CountTaken();
    }

    int CountTaken()
    {
        int count = 0;
        foreach (var card in Looks.CardModels)
            if (!card.IsSpecial && progress.IsTaken(card.Key)) count++;
        return count;
    }

    protected override Component Build()
    {
        var ordinaryCards = Looks.CardModels.Where(card => !card.IsSpecial).ToList();
        var specialCards = Looks.CardModels.Where(card => card.IsSpecial);
        var infoAndCards = Column(44, Speech(TranslationUtil.Get(Looks.InfoText)).Sized(38), Row(OfferCard.Gap, Each(ordinaryCards, Card)))
            .AtBottom();
        return Framed(Looks, CloseSelf, Row(40, [infoAndCards, .. Each(specialCards, card => Prize(card, ordinaryCards.Count))]));
    }

    /// <summary>A panel with the offer's ribbon above it.</summary>
    internal static Component Framed(ProgressiveOfferAssetModel looks, Action close, Component inside) => Layers(Layers(
        Icon(looks.RibbonBackSprite, 680).At(.5f, 0, 0, -216),
        Layers(inside).Pad(48, 100, 48, 60).On("panel"),
        Ribbon(TranslationUtil.Get(looks.RibbonText), 860, looks.RibbonSprite).At(.5f, 0, 0, -64),
        CloseButton(close).At(1, 0, 18, -30))).Pad(0, 170, 0, 0);

    Component Card(ProgressiveOfferCardAssetModel card)
    {
        var data = offer.PersistentDataModel.ActiveCardsData.GetValueOrDefault(card.Key) ?? new();
        return Part(card.Key, new OfferCard(card.CardSprite, card.MainSprite, data.RewardItems,
            getState: () => StateOf(card.Key), take: () => offer.Controller.Buy(card.Key, debt => GiftUnpackerPopup.Show(debt)))
        {
            Sku = data.Sku,
            Price = data.IsFree ? 0 : data.Price,
            Discount = data.Discount == 0 ? "" : $"{data.Discount}%",
            FormatAmount = PassCell.SpacedAmount,
        });
    }

    /// <summary>Each card has a state of its own, because a late payment can take a card out of its order.</summary>
    CellState StateOf(string key) => shownCards.GetValueOrDefault(key) switch
    {
        { IsBought: true } => CellState.Taken,
        { CanBuy: true } => CellState.Claimable,
        _ => CellState.Locked,
    };

    Component Prize(ProgressiveOfferCardAssetModel card, int cardsBefore) =>
        Part(card.Key, new OfferPrizeCard(
            card.CardSprite, () => Figure(card.MainSprite, 350, "idle"), cardsBefore, getTakenCount: () => shownTakenCount, TimeLeft,
            preview: ShowPreviewTask)
        {
            HasLocks = true,
            PointsAtPreview = !progress.SeenTutorial,
        });

    string TimeLeft()
    {
        if (offer.ActivationState == EventState.NotActive) return LocalizationTerms.Meta.Offer.Finished;
        return TimeUtil.GetTimeStringWithDayOrTime(offer.RemainingTimeToNextState);
    }

    protected override void Started() => Begin(UpdateCards());

    /// <summary>
    /// Shows a card as taken when the dialog with its gift is closed and the player sees the cards again. After the last card, this dialog
    /// closes by itself. Then the map gives the player the special card, a peacock for the garden: see <see cref="GardenPrize"/>.
    /// </summary>
    IEnumerator<Wait> UpdateCards()
    {
        // The last card must be shown as taken too before the dialog closes.
        while (!IsFinished() || shownTakenCount < CountTaken())
        {
            yield return Wait.Until(() => MainContainer.PopupManager.Top == this && CountTaken() > shownTakenCount);
            yield return Wait.Seconds(DelayAfterGift);
            ShowCardsAsStored();
        }
        yield return Wait.Seconds(DelayBeforeClosing);
        CloseSelf();
    }

    bool IsFinished() => offer.Controller.IsGardenPrizeDue() || progress.Completed;

    void ShowPreviewTask()
    {
        if (offer.Controller.IsGardenPrizeDue()) return;  // a player who has earned the prize needs no preview
        progress.SeenTutorial = true;  // the arrow that points at the preview's button isn't shown again
        offer.Save();
        OnClose += () => GardenPrize.Preview(Looks.PreviewTask, text: null, Open);
        CloseSelf();
    }
}
