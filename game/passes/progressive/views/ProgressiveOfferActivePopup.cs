using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>The chain of cards that leads to the peacock.</summary>
public sealed class ProgressiveOfferActivePopup : BasePopup
{
    public const string Path = "popups/progressive-offer";

    const double ReturnSeconds = .3, FarewellSeconds = 1.8;

    readonly ProgressiveOfferContainer offer = Run.Current.Get<ProgressiveOfferContainer>();

    // Its own, since the run may end while the dialog is open.
    ProgressiveOfferPersistentData played = null!;
    Dictionary<string, ProgressiveOfferPersistentCardData> shown = [];
    int shownTaken;

    ProgressiveOfferAssetModel Looks => offer.AssetModel;

    public static void Open()
    {
        if (Run.Current.Get<ProgressiveOfferContainer>().ActivationState == EventState.Active) MainContainer.PopupManager.ShowDialog<ProgressiveOfferActivePopup>(Path);
    }

    protected override bool HidesUnderOtherDialogs => true;

    // It opens by itself at the entry: a greeting would come over it when its first gift closes.
    protected override void Enabled() => MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this);

    protected override void OnCreated()
    {
        base.OnCreated();
        offer.Controller.OpenCards();
        played = offer.Active;
        ShowCardsAsStored();
    }

    void ShowCardsAsStored() => (shown, shownTaken) = (new(played.CardsData), CountTaken());

    /// <summary>Each by its own mark: a late payment may have taken one out of turn.</summary>
    CellState StateOf(string key) => shown.GetValueOrDefault(key) switch
    {
        { IsBought: true } => CellState.Taken,
        { CanBuy: true } => CellState.Claimable,
        _ => CellState.Locked,
    };

    int CountTaken()
    {
        int count = 0;
        foreach (var card in Looks.CardModels) count += !card.IsSpecial && played.Card(card.Key).IsBought ? 1 : 0;
        return count;
    }

    protected override Component Build()
    {
        var cards = Looks.CardModels.Where(card => !card.IsSpecial).ToList();
        var chain = Column(44, Speech(TranslationUtil.Get(Looks.InfoText)).Sized(38), Row(OfferCard.Gap, Each(cards, Card))).Down();
        return Framed(Looks, CloseSelf, Row(40, [chain, .. Each(Looks.CardModels.Where(card => card.IsSpecial), card => Prize(card, cards.Count))]));
    }

    /// <summary>A panel under the offer's ribbon.</summary>
    internal static Component Framed(ProgressiveOfferAssetModel looks, Action close, Component inside) => Layers(Layers(
        Icon(looks.RibbonBackSprite, 680).At(.5f, 0, 0, -216),
        Layers(inside).Pad(48, 100, 48, 60).On("panel"),
        Ribbon(TranslationUtil.Get(looks.RibbonText), 860, looks.RibbonSprite).At(.5f, 0, 0, -64),
        CloseButton(close).At(1, 0, 18, -30))).Pad(0, 170, 0, 0);

    Component Card(ProgressiveOfferCardAssetModel card)
    {
        var data = offer.PersistentDataModel.ActiveCardsData.GetValueOrDefault(card.Key) ?? new();
        return Part(card.Key, new OfferCard(card.CardSprite, card.MainSprite, data.RewardItems,
            () => StateOf(card.Key), () => offer.Controller.Buy(card.Key, debt => GiftUnpackerPopup.Show(debt)))
        {
            Sku = data.Sku, Price = data.IsFree ? 0 : data.Price, Discount = data.Discount == 0 ? "" : $"{data.Discount}%",
        });
    }

    Component Prize(ProgressiveOfferCardAssetModel card, int cardsBefore) =>
        Part(card.Key, new OfferPrizeCard(card.CardSprite, () => Figure(card.MainSprite, 350, "idle"), cardsBefore, () => shownTaken, TimeLeft, ShowPreviewTask)
        {
            HasLocks = true, PointsAtPreview = !played.SeenTutorial,
        });

    string TimeLeft() => offer.ActivationState == EventState.NotActive ? LocalizationTerms.Meta.Offer.Finished : TimeUtil.GetTimeStringWithDayOrTime(offer.RemainingTimeToNextState);

    protected override void Started() => Begin(FollowTakenCards());

    /// <summary>The cards change when the player sees them again.</summary>
    IEnumerator<Wait> FollowTakenCards()
    {
        while (offer.Controller.DueRun() == null && !played.Completed || shownTaken < CountTaken())
        {
            yield return Wait.Until(() => MainContainer.PopupManager.Top == this && CountTaken() > shownTaken);
            yield return Wait.Seconds(ReturnSeconds);
            ShowCardsAsStored();
        }
        yield return Wait.Seconds(FarewellSeconds);
        CloseSelf();
    }

    protected override void OnClosing() => OnClose += offer.Controller.HandleSpecialCard;

    void ShowPreviewTask()
    {
        if (offer.Controller.DueRun() != null) return;
        played.SeenTutorial = true;
        offer.Save();
        OnClose += () => GardenPrize.Preview(Looks.PreviewTask, null, Open);
        CloseSelf();
    }
}
