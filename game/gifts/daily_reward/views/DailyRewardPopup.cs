using System.Numerics;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>
/// The dialog of the daily reward. The player chooses one of five cards and gets its reward. The other cards are then turned over too.
/// </summary>
public sealed class DailyRewardPopup : BasePopup
{
    public const string Path = "popups/daily-reward";

    const int CardCount = 5, MiddleIndex = 2;

    /// <summary>The distance between two cards, and the angle by which each card is turned more than the one beside it.</summary>
    const float CardDistance = 288, CardDegrees = 2.5f;

    /// <summary>Vertical positions, measured from the middle of the screen.</summary>
    const float CardsY = -50, SunY = -455, PromptY = 212;
    const double DealSeconds = .4, SecondsBetweenCards = .3, FlySeconds = 1;

    enum Stage { Dealing, Choosing, Turning, Turned, Claiming, Done }

    readonly List<DailyCardItem> cards = [];
    Stage stage;

    /// <summary>What the player gets. Null until a card is chosen.</summary>
    DailyRewardResult? result;
    int chosenIndex;
    DailyBar bar = null!;
    StockBars stockBars = null!;
    Component title = null!, prompt = null!, claimButton = null!;

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build() => Layers(
        Icon("daily-cloth").At(.5f, .5f, 0, -60),
        title = Layers(Icon("daily-sun", 170).At(.5f, .5f, 0, -122), Ribbon(LocalizationTerms.Meta.Popup.DailyReward.Title, 840))
            .At(.5f, .5f, 0, -332),
        Layers(Each(Enumerable.Range(0, CardCount), Card)).Fill(),
        prompt = Strip(Text(LocalizationTerms.Meta.Popup.DailyReward.SelectItem.SelectItemText), 520, 84, size: 44)
            .At(.5f, .5f, 0, PromptY),
        claimButton = Button(LocalizationTerms.Meta.Popup.DailyReward.SelectItem.ClaimButton, CloseSelf).AtLeast(340)
            .At(.5f, .5f, 0, 218).Named("go on"),
        bar = Part("bar", new DailyBar()).Size(1600, 156).At(.5f, .5f, 0, 440),
        stockBars = Part("stock", new StockBars()).Fill()).Fill();

    Component Card(int index)
    {
        // The Enter key taps the part with the name "go on". Here it chooses the card in the middle.
        var card = Part(index == MiddleIndex ? "go on" : $"card {index + 1}", new DailyCardItem(() => ChooseCard(index)));
        cards.Add(card);
        return card.Size(250, 340).At(.5f, .5f, (index - MiddleIndex) * CardDistance, CardsY);
    }

    protected override void Started()
    {
        prompt.Object.Active = false;
        claimButton.Object.Active = false;
        foreach (var card in cards) card.Object.Scale = default;

        // If the game is closed before a card is chosen, the dialog opens again after the next start. Choosing a card removes the request.
        MetaPopupWrapper.RequestToShowPopup(PopupName.DailyReward);
        Begin(Deal());
    }

    /// <summary>The cards come out of the sun at the top, one after another.</summary>
    IEnumerator<Wait> Deal()
    {
        yield return Wait.Seconds(.4);  // until the dialog has opened
        foreach (var (index, card) in cards.Index())
        {
            int placesToMiddle = MiddleIndex - index;
            card.Layout().Offset = new(placesToMiddle * CardDistance, SunY - CardsY);  // the card starts at the sun
            card.Slide(Vector2.Zero, DealSeconds).With(Ease.OutBack);
            card.Object.ScaleTo(1, DealSeconds);

            // Offsets are mirrored in Persian. Angles aren't, so their direction is changed here.
            float degreesPerPlace = TranslationUtil.IsRTL() ? -CardDegrees : CardDegrees;
            card.Object.TurnTo(placesToMiddle * degreesPerPlace, DealSeconds);
            PlindoAudio.Play(AudioLibrary.REMOVING);
            yield return Wait.Seconds(SecondsBetweenCards);
        }
        yield return Wait.For(bar.ShowBoxes());

        // The prompt comes out of the sun, too. When it has arrived, the player can choose.
        prompt.Object.Active = true;
        prompt.Layout().Offset = new(0, SunY - PromptY);
        yield return Wait.For(prompt.Slide(Vector2.Zero, DealSeconds));
        stage = Stage.Choosing;
        cards.ForEach(card => card.CanBeChosen = true);
    }

    /// <summary>Called when the player taps a card.</summary>
    void ChooseCard(int index)
    {
        if (stage != Stage.Choosing) return;
        result = DailyRewardController.GiveReward(index);
        stage = Stage.Turning;
        chosenIndex = index;
        cards.ForEach(card => card.CanBeChosen = false);
        prompt.Object.Active = false;
        bar.AnimateToNextDay(result.Box);
        Begin(TurnCardsOver(result));
    }

    IEnumerator<Wait> TurnCardsOver(DailyRewardResult result)
    {
        Begin(cards[chosenIndex].TurnOver(result.CardRewards[chosenIndex], wasChosen: true));
        yield return Wait.Seconds(result.IsFixed ? .3 : .05);
        var otherCards = cards.Index().Where(pair => pair.Index != chosenIndex).ToList();
        foreach (var (index, card) in otherCards)
        {
            yield return Wait.Seconds(.05);
            Begin(card.TurnOver(result.CardRewards[index], wasChosen: false));
        }
        foreach (var (_, card) in otherCards) card.Dim();
        claimButton.Object.Active = true;
        claimButton.GrowIn(DealSeconds).With(Ease.OutBack);
        stage = Stage.Turned;
    }

    /// <summary>
    /// Called by the claim button and the back key. The dialog can't be closed before all cards are being turned over. Then the first call
    /// gives the reward.
    /// </summary>
    public override void CloseSelf()
    {
        if (stage == Stage.Turned) Begin(Claim(result!));
        else if (stage == Stage.Done) base.CloseSelf();
    }

    IEnumerator<Wait> Claim(DailyRewardResult result)
    {
        stage = Stage.Claiming;
        claimButton.Object.Active = false;

        // The title and the progress bar make room for the counters of the stock.
        title.Object.ScaleTo(0, DealSeconds).With(Ease.InBack);
        bar.Leave(DealSeconds);
        stockBars.SlideIn();
        yield return Wait.Seconds(.3);

        FlyChosenRewardToCounter();
        yield return Wait.Seconds(FlySeconds);
        result.ChosenReward.CreditAll();
        yield return Wait.Seconds(.2);  // time to see the counter change
        stage = Stage.Done;
        if (result.Box == null) CloseSelf();
        else GiftUnpackerPopup.Show(result.BoxRewards!, from: bar.FaceOf(result.Box));
    }

    void FlyChosenRewardToCounter()
    {
        var reward = result!.CardRewards[chosenIndex];
        var counter = stockBars.CounterFor(reward.Type);
        if (counter == null) return;
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        Flight.Send(this, reward, cards[chosenIndex].RewardPicture!.Object, counter, DailyCardItem.PictureSize, FlySeconds);
    }

    /// <summary>This dialog disappears half a second after another one has opened above it.</summary>
    public override void OnPanelShownInTop() => Object.Later(.5, () =>
    {
        if (MainContainer.PopupManager.Top != this) base.OnPanelShownInTop();
    });

    /// <summary>
    /// Called when the dialog above this one is closed. If that was the box from the progress bar, this dialog has nothing more to show.
    /// </summary>
    public override void OnTopPanelRemoved()
    {
        if (stage == Stage.Done) CloseNow();
        else base.OnTopPanelRemoved();
    }

    /// <summary>If another screen has removed the dialog before the player got the rewards, they are added to the stock now.</summary>
    protected override void Destroyed()
    {
        result?.ChosenReward.CreditAll();
        result?.BoxRewards?.CreditAll();
    }
}
