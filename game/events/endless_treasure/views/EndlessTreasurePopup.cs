using System.Numerics;
using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The next three cards of the chain, out of the jar. It keeps the chain that it opened with, also when the period ends meanwhile.</summary>
public sealed class EndlessTreasurePopup : BasePopup
{
    public const string Path = "popups/endless-treasure";

    const int InSight = 3;
    const float FrontAt = -630, Apart = 440, JarAt = 700, RowDown = 90;

    readonly List<EndlessTreasureCard> cards = [];
    Component finishedText = null!, rays = null!, jar = null!, cross = null!;
    bool canBack = true, hasArrived;

    static EndlessTreasureLogic Logic => EndlessTreasureLogic.Current;
    static Vector2 Slot(int place) => new(FrontAt + place * Apart, 0);

    public override bool CanHandleBackButton() => canBack;

    public override void CloseSelf()
    {
        if (!canBack || IsClosing) return;
        PlindoAudio.Play(AudioLibrary.CLOSE_POPUP);
        base.CloseSelf();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        PlindoAudio.Play(AudioLibrary.OPEN_POPUP);
        Logic.Seen();
    }

    protected override Component Build()
    {
        cards.AddRange(Logic.GetTreasures().Select(treasure => Part($"card {treasure.Index + 1}", new EndlessTreasureCard(treasure, Take)).At(.5f, .5f, 0, RowDown)));
        finishedText = Bubble(Speech(LocalizationTerms.Meta.Popup.EndlessTreasure.FinishedText).Sized(52).Wide(760), Tail.End).At(.5f, .5f, -140, RowDown);
        rays = Rays(1150, alpha: .55f).At(.5f, .5f, FrontAt, RowDown);
        foreach (var part in cards.Append(finishedText).Append(rays)) part.Object.Active = false;
        var ends = Clock.Utc + Logic.TimeLeft;
        return Layers(
            rays,
            Part("leaves", new EndlessTreasureLeafManager()).Fill(),
            Branch(0), Branch(1),
            Layers([.. Enumerable.Reverse(cards)]).Fill(),
            jar = Icon("treasure-jar", 580).At(.5f, .5f, JarAt, 190),
            finishedText,
            Column(14,
                Ribbon(LocalizationTerms.Meta.Popup.EndlessTreasure.Title, 800, "ribbon-turquoise").Holding(cross = CloseButton(CloseSelf).At(1, 0, 20, -26)),
                Counter(Icon("clock", 74), Countdown(() => ends - Clock.Utc, format: TimeUtil.PresentTimeWithDayOrTime)).Wide(270)).At(.5f, 0, 0, 44)).Fill();
    }

    /// <summary>It is drawn for the left corner.</summary>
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
        foreach (var (place, card) in cards.Take(InSight).Index().ToArray())
        {
            card.Appear(place, new(JarAt, 0), scale: .3f);
            card.Slide(Slot(place), .4).With(Ease.OutBack);
            card.Object.ScaleTo(1, .4);
            jar.Object.Punch(new(.05f, -.05f, 0), .28, swings: 2);
            PlindoAudio.Play(AudioLibrary.REMOVING);
            yield return Wait.Seconds(.3);
        }
        hasArrived = rays.Object.Active = true;
    }

    void ShowFinished()
    {
        (finishedText.Object.Active, finishedText.Object.Scale, rays.Object.Active) = (true, new(.1f), false);
        finishedText.Object.ScaleTo(1, 1).With(Ease.OutBack);
    }

    /// <summary>A card that was paid for after all must not stay on sale.</summary>
    protected override void Frame()
    {
        cross.Object.Active = canBack;
        if (!canBack || !hasArrived || IsClosing || cards.Count == 0 || MainContainer.PopupManager.Top != this) return;
        if (TreasureTaking.TakeLateSale(cards[0].Treasure) is { } sale) PurchaseSuccess(sale);
    }

    void Take(EndlessTreasureCard card)
    {
        if (!canBack || !hasArrived) return;
        if (card != cards[0]) card.RattleLock();
        else if (card.Treasure.IsFree) GiveRewards(TreasureTaking.TakeFree(card.Treasure));
        else Buy(TreasureTaking.OrderOf(card.Treasure));
    }

    void Buy(PurchaseModel order) => Checkout.Buy(order, PurchaseSuccess, error => TreasureTaking.Failed(order, error));

    void PurchaseSuccess(Sale sale)
    {
        canBack = false;
        cards[0].Debt = sale.Debt;
        Checkout.ShowMessage("treasure-jar", LocalizationTerms.General.Purchase.Success, () => GiveRewards(sale.Debt));
    }

    void GiveRewards(Debt debt)
    {
        canBack = false;
        cards[0].Debt = debt;
        cards[0].GiveCardRewards();
        Object.Later(.5, AnimateCardsMoveNext);
    }

    /// <summary>Only the show: the chain has moved on already.</summary>
    void AnimateCardsMoveNext()
    {
        cards[0].Leave();
        cards.ElementAtOrDefault(1)?.Unlock(Inside);
        cards.ElementAtOrDefault(2)?.TakeColour(1, .6).After(1.8);
        var show = Object.Sequence();
        if (cards.Count == 1) show.At(2.8, ShowFinished);
        if (cards.Count > 1) show.At(3, cards[1].Slide(Slot(0), 2).With(Ease.OutBack));
        if (cards.Count > 2) show.At(3.2, cards[2].Slide(Slot(1), 2).With(Ease.OutBack));
        if (cards.Count > InSight) show.At(5.2, () => Add(cards[InSight]));
        show.At(6.2, Commit);
    }

    void Add(EndlessTreasureCard card)
    {
        card.Appear(InSight - 1, Slot(InSight - 1), scale: .01f);
        card.Object.ScaleTo(1, 1).With(Ease.OutBack);
        jar.Object.Punch(new(.05f, -.05f, 0), .4, swings: 3);
        PlindoAudio.Play(AudioLibrary.REMOVING);
    }

    void Commit()
    {
        cards[0].Object.Destroy();
        cards.RemoveAt(0);
        cards.FirstOrDefault()?.Shine();
        canBack = true;
    }
}
