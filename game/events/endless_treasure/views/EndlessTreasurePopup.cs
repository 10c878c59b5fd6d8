using System.Numerics;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>
/// The treasure's dialog. Cards come out of a jar; the next three are visible, and the player can take the first one. If the period ends
/// while the dialog is open, it still shows the cards of that period.
/// </summary>
public sealed class EndlessTreasurePopup : BasePopup
{
    public const string Path = "popups/endless-treasure";

    const int VisibleCards = 3;
    const float FirstCardX = -630, DistanceBetweenCards = 440, JarX = 700, RowY = 90;

    /// <summary>The cards that the player hasn't taken yet.</summary>
    readonly List<EndlessTreasureCard> cards = [];
    Component finishedText = null!, rays = null!, jar = null!, closeButton = null!;

    /// <summary>True while a card is being taken. The player can then neither take another one nor close the dialog.</summary>
    bool isTakingCard;

    /// <summary>Whether the first cards have come out of the jar. Only then can the player take one.</summary>
    bool haveCardsArrived;

    static EndlessTreasureLogic Logic => EndlessTreasureLogic.Current;
    static Vector2 OffsetOf(int place) => new(FirstCardX + place * DistanceBetweenCards, 0);

    public override bool CanHandleBackButton() => !isTakingCard;
    protected override bool ClosesSilently => true;  // CloseSelf plays a sound of its own

    public override void CloseSelf()
    {
        if (isTakingCard || IsClosing) return;
        PlindoAudio.Play(AudioLibrary.CLOSE_POPUP);
        base.CloseSelf();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        PlindoAudio.Play(AudioLibrary.OPEN_POPUP);
        Logic.MarkAsSeen();
    }

    protected override Component Build()
    {
        foreach (var treasure in Logic.GetTreasures())
            cards.Add(Part($"card {treasure.Index + 1}", new EndlessTreasureCard(treasure, OnCardTapped)).At(.5f, .5f, 0, RowY));
        finishedText = Bubble(Speech(LocalizationTerms.Meta.Popup.EndlessTreasure.FinishedText).Sized(52).Wide(760), Tail.End)
            .At(.5f, .5f, -140, RowY);
        rays = Rays(1150, alpha: .55f).At(.5f, .5f, FirstCardX, RowY);
        foreach (var part in cards.Append(finishedText).Append(rays)) part.Object.Active = false;
        var periodEnd = Clock.Utc + Logic.TimeLeft;
        return Layers(
            rays,
            Part("leaves", new EndlessTreasureLeafManager()).Fill(),
            Branch(0), Branch(1),
            Layers([.. Enumerable.Reverse(cards)]).Fill(),  // the first card lies on top
            jar = Icon("treasure-jar", 580).At(.5f, .5f, JarX, 190),
            finishedText,
            Column(14,
                Ribbon(LocalizationTerms.Meta.Popup.EndlessTreasure.Title, 800, "ribbon-turquoise")
                    .Holding(closeButton = CloseButton(CloseSelf).At(1, 0, 20, -26)),
                Counter(Icon("clock", 74), Countdown(() => periodEnd - Clock.Utc, format: TimeUtil.PresentTimeWithDayOrTime)).Wide(270))
                .At(.5f, 0, 0, 44)).Fill();
    }

    /// <summary>A branch in an upper corner. Its picture fits into the left corner, so it is mirrored in the right one.</summary>
    /// <param name="side">0 where reading begins, 1 on the opposite side.</param>
    Component Branch(float side)
    {
        var branch = Icon("treasure-branch", 700);
        if (side > 0 != Run.Get<Reading>().RightToLeft) branch.Object.Scale = new(-1, 1, 1);
        return branch.At(side, 0, (side * 2 - 1) * 20, -16);
    }

    protected override void Started()
    {
        base.Started();
        if (cards.Count == 0) ShowFinished();
        else Begin(AnimateCardsComing());
    }

    IEnumerator<Wait> AnimateCardsComing()
    {
        yield return Wait.Seconds(.5);
        foreach (var (place, card) in cards.Take(VisibleCards).Index())
        {
            card.Appear(place, new(JarX, 0), scale: .3f);
            card.Slide(OffsetOf(place), .4).With(Ease.OutBack);
            card.Object.ScaleTo(1, .4);
            jar.Object.Punch(new(.05f, -.05f, 0), .28, swings: 2);
            PlindoAudio.Play(AudioLibrary.REMOVING);
            yield return Wait.Seconds(.3);
        }
        rays.Object.Active = true;
        haveCardsArrived = true;
    }

    void ShowFinished()
    {
        finishedText.Object.Active = true;
        finishedText.Object.Scale = new(.1f);
        rays.Object.Active = false;
        finishedText.Object.ScaleTo(1, 1).With(Ease.OutBack);
    }

    protected override void Frame()
    {
        closeButton.Object.Active = !isTakingCard;
        if (isTakingCard || !haveCardsArrived || IsClosing || cards.Count == 0) return;
        if (MainContainer.PopupManager.Top != this) return;

        // The store may confirm the payment for the first card late. Give the card at once then, so that the player can't buy it again.
        var unseenSale = TreasureTaking.TakeUnseenSale(cards[0].Treasure);
        if (unseenSale != null) PurchaseSuccess(unseenSale);
    }

    void OnCardTapped(EndlessTreasureCard card)
    {
        if (isTakingCard || !haveCardsArrived) return;
        if (card != cards[0]) card.RattleLock();
        else if (card.Treasure.IsFree) GiveRewards(TreasureTaking.TakeFree(card.Treasure));
        else Buy(TreasureTaking.OrderOf(card.Treasure));
    }

    void Buy(PurchaseModel order) => Checkout.Buy(order, PurchaseSuccess, error => TreasureTaking.ReportAndShowFailure(order, error));

    /// <summary>Called when the store has confirmed the payment for the first card.</summary>
    void PurchaseSuccess(Sale sale)
    {
        isTakingCard = true;
        cards[0].Debt = sale.OwedGoods;  // credited by the card if the dialog disappears before the message is closed
        Checkout.ShowMessage("treasure-jar", LocalizationTerms.General.Purchase.Success, () => GiveRewards(sale.OwedGoods));
    }

    void GiveRewards(Debt debt)
    {
        isTakingCard = true;
        cards[0].Debt = debt;
        cards[0].GiveCardRewards();
        Object.Later(.5, AnimateCardsMoveNext);
    }

    /// <summary>
    /// Shows how the first card disappears, the others move up by one place, and a new card comes out of the jar. This is only the
    /// animation: the game has already saved that the player has taken the first card.
    /// </summary>
    void AnimateCardsMoveNext()
    {
        var firstCard = cards[0];
        var secondCard = cards.ElementAtOrDefault(1);
        var thirdCard = cards.ElementAtOrDefault(2);

        // Each place in the row has its own colour, so a card changes its colour when it moves up. Unlock does that for the second card.
        firstCard.Leave();  // takes 3 seconds
        secondCard?.Unlock(screen: Inside);  // its padlock falls down the screen
        thirdCard?.ChangeColour(newPlace: 1, seconds: .6).After(1.8);

        // The first number of each step says after how many seconds it starts.
        var animation = Object.Sequence();
        if (secondCard == null) animation.At(2.8, ShowFinished);
        else animation.At(3, secondCard.Slide(OffsetOf(0), 2).With(Ease.OutBack));
        if (thirdCard != null) animation.At(3.2, thirdCard.Slide(OffsetOf(1), 2).With(Ease.OutBack));
        if (cards.Count > VisibleCards) animation.At(5.2, () => ShowNewCard(cards[VisibleCards]));
        animation.At(6.2, RemoveTakenCard);
    }

    void ShowNewCard(EndlessTreasureCard card)
    {
        card.Appear(VisibleCards - 1, OffsetOf(VisibleCards - 1), scale: .01f);
        card.Object.ScaleTo(1, 1).With(Ease.OutBack);
        jar.Object.Punch(new(.05f, -.05f, 0), .4, swings: 3);
        PlindoAudio.Play(AudioLibrary.REMOVING);
    }

    void RemoveTakenCard()
    {
        cards[0].Object.Destroy();
        cards.RemoveAt(0);
        cards.FirstOrDefault()?.ShowAsUnlocked();
        isTakingCard = false;
    }
}
