using System.Numerics;
using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>Five cards on a cloth. The player turns one, sees what the others held, and takes it.</summary>
public sealed class DailyRewardPopup : BasePopup
{
    public const string Path = "popups/daily-reward";

    const int CardCount = 5, Middle = 2;
    const float Apart = 288, Fan = 2.5f, CardsAt = -50, SunAt = -455;
    const double DealSeconds = .4, BetweenCards = .14, FlySeconds = 1;

    enum Stage { Dealing, Choosing, Turning, Turned, Claiming, Done }

    readonly List<DailyCardItem> cards = [];
    Stage stage;
    DailyTurn? turn;
    int chosen;
    DailyBar bar = null!;
    StockBars stock = null!;
    Component title = null!, prompt = null!, claim = null!;

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build() => Layers(
        Icon("daily-cloth").At(.5f, .5f, 0, -60),
        title = Layers(Icon("daily-sun", 170).At(.5f, .5f, 0, -122), Ribbon(LocalizationTerms.Meta.Popup.DailyReward.Title, 840)).At(.5f, .5f, 0, -332),
        Layers(Each(Enumerable.Range(0, CardCount), Card)).Fill(),
        prompt = Strip(Text(LocalizationTerms.Meta.Popup.DailyReward.SelectItem.SelectItemText), 520, 84, size: 44).At(.5f, .5f, 0, 212),
        claim = Button(LocalizationTerms.Meta.Popup.DailyReward.SelectItem.ClaimButton, CloseSelf).AtLeast(340).At(.5f, .5f, 0, 218).Named("go on"),
        bar = Part("bar", new DailyBar()).Size(1600, 156).At(.5f, .5f, 0, 440),
        stock = Part("stock", new StockBars()).Fill()).Fill();

    Component Card(int index)
    {
        var card = Part(index == Middle ? "go on" : $"card {index + 1}", new DailyCardItem(() => SelectedCard(index)));
        cards.Add(card);
        return card.Size(250, 340).At(.5f, .5f, (index - Middle) * Apart, CardsAt);
    }

    protected override void Started()
    {
        prompt.Object.Active = claim.Object.Active = false;
        foreach (var card in cards) card.Object.Scale = default;
        MetaPopupWrapper.RequestToShowPopup(PopupName.DailyReward);  // until a card is turned
        Begin(Deal());
    }

    /// <summary>Out of the sun.</summary>
    IEnumerator<Wait> Deal()
    {
        yield return Wait.Seconds(DealSeconds);
        foreach (var (index, card) in cards.Index())
        {
            if (index > 0) yield return Wait.Seconds(BetweenCards);
            card.Seat().Offset = new((Middle - index) * Apart, SunAt - CardsAt);
            card.Slide(Vector2.Zero, DealSeconds).With(Ease.OutBack);
            card.Object.ScaleTo(1, DealSeconds);
            card.Object.TurnTo((Middle - index) * (TranslationUtil.IsRTL() ? -Fan : Fan), DealSeconds);
            PlindoAudio.Play(AudioLibrary.REMOVING);
        }
        // The prompt is there when the last card has landed, so the cards never lie ready without hearing a tap.
        yield return Wait.For(PopIn(prompt));
        stage = Stage.Choosing;
        cards.ForEach(card => card.CanBeChosen = true);
    }

    static Tween PopIn(Component part)
    {
        (part.Object.Active, part.Object.Scale) = (true, default);
        return part.Object.ScaleTo(1, DealSeconds).With(Ease.OutBack);
    }

    void SelectedCard(int index)
    {
        if (stage != Stage.Choosing) return;
        (stage, chosen, turn) = (Stage.Turning, index, DailyRewardController.Turn(index));
        cards.ForEach(card => card.CanBeChosen = false);
        prompt.Object.Active = false;
        bar.MoveOn(turn.Box);
        Begin(Reveal(turn));
    }

    IEnumerator<Wait> Reveal(DailyTurn turned)
    {
        yield return Wait.For(cards[chosen].TurnOver(turned.Cards[chosen], wasChosen: true));
        PlindoAudio.Play(AudioLibrary.STAR);
        var others = cards.Index().Where(card => card.Index != chosen).ToList();
        foreach (var (index, card) in others)
        {
            Begin(card.TurnOver(turned.Cards[index], wasChosen: false));
            yield return Wait.Seconds(.05);
        }
        yield return Wait.Seconds(.6);
        others.ForEach(card => card.Item.Dim());
        PopIn(claim);
        stage = Stage.Turned;
    }

    /// <summary>The back key claims, once the cards have turned; before, it does nothing.</summary>
    public override void CloseSelf()
    {
        if (stage == Stage.Turned) Begin(Claim(turn!));
        else if (stage == Stage.Done) base.CloseSelf();
    }

    IEnumerator<Wait> Claim(DailyTurn turned)
    {
        stage = Stage.Claiming;
        claim.Object.Active = false;
        title.Object.ScaleTo(0, DealSeconds).With(Ease.InBack);
        yield return Wait.For(bar.Slide(new(0, 400), DealSeconds).With(Ease.InBack));  // the counters take their places
        yield return Wait.For(stock.SlideIn());
        Fly(turned.Cards[chosen]);
        yield return Wait.Seconds(FlySeconds);
        turned.Prize.CreditAll();
        yield return Wait.Seconds(.6);
        stage = Stage.Done;
        if (turned.Box == null) CloseSelf();
        else GiftUnpackerPopup.Show(turned.BoxPrize!, from: bar.FaceOf(turned.Box));
    }

    void Fly(RewardItem prize)
    {
        if (stock.CounterFor(prize.Type) is not { } counter) return;
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        Flight.Send(this, prize, cards[chosen].Prize!.Object, counter, DailyCardItem.PrizeSize, FlySeconds);
    }

    public override void OnTopPanelRemoved()
    {
        if (stage == Stage.Done) CloseNow();
        else base.OnTopPanelRemoved();
    }

    /// <summary>Another screen may have swept it away.</summary>
    protected override void Destroyed()
    {
        turn?.Prize.CreditAll();
        turn?.BoxPrize?.CreditAll();
    }
}
