using System.Numerics;
using Wemble.Inventory;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// The base of all dialogs that give rewards. The first tap opens the wrapping, such as a gift box, and the rewards come out as a row of
/// cards. The next tap sends them to their counters. Each reward is credited when it arrives there. From the start the rewards are saved as
/// a debt, so the player doesn't lose them if the game ends in between.
/// </summary>
public abstract class RewardDialog : BasePopup
{
    const double SettleSeconds = .6, FlySeconds = 1, CardShrinkSeconds = .2, CloseAfterOneReward = .5, CloseAfterSeveralRewards = .2;
    const double PulseSeconds = .5;
    const int MaxCardsInRow = 6;
    const float PictureSize = 164, CardWidth = 244, CardHeight = 280, CardGap = 22;

    // If the wrapping stays visible, it gets smaller and moves up, and the row of rewards stands below the middle of the screen.
    const float WrappingMovesUp = 215, WrappingScale = .78f, RowBelowMiddle = 130;

    /// <summary>The rewards are still wrapped, stand in a row, or have flown to their counters.</summary>
    enum Stage { Wrapped, Open, Taken }

    /// <summary>Held while something moves. Taps are ignored in that time.</summary>
    readonly Busy tapLocks = new("rewards on their way");
    readonly List<(RewardItem Item, Component Card)> cards = [];
    IReadOnlyList<RewardItem> rewards = [];
    Debt? debt;
    Stage stage;
    StockBars stockBars = null!;
    Component wrapping = null!;
    Label prompt = null!;

    /// <summary>The seconds between the opening of the wrapping and the first reward.</summary>
    protected virtual double SecondsBeforeFirstReward => .6;

    /// <summary>The seconds between two rewards that come out.</summary>
    protected virtual double SecondsBetweenRewards => .3;

    /// <summary>The seconds between two rewards that fly to their counters.</summary>
    protected virtual double SecondsBetweenFlights => .3;

    /// <summary>The seconds between the arrival of the last reward and the end of the dialog.</summary>
    protected virtual double SecondsBeforeClosing => cards.Count == 1 ? CloseAfterOneReward : CloseAfterSeveralRewards;

    /// <summary>Whether the wrapping stays visible above the rewards, if there is room for it.</summary>
    protected virtual bool WrappingStays => false;

    /// <summary>Two rows of rewards leave no room above them.</summary>
    bool HasWrappingAbove => WrappingStays && rewards.Count <= MaxCardsInRow;

    /// <summary>If false, the rewards fly to their counters without a second tap.</summary>
    protected virtual bool NeedsSecondTap => true;

    /// <summary>Called when the dialog begins to close.</summary>
    public Action? Finished { get; set; }

    /// <summary>
    /// Saves the rewards as a debt and shows them. Call it in the frame in which the player has earned them. Rewards that don't belong to
    /// the player's stock, such as cosmetics, are saved too but not shown as cards.
    /// </summary>
    protected void SaveAndShow(IReadOnlyList<RewardItem> rewards, RewardSource? source) =>
        SetDebt(MainContainer.OwedRewards.Owe(source, rewards), rewards);

    /// <summary>Shows rewards that are already saved as a debt.</summary>
    protected void SetDebt(Debt debt) => SetDebt(debt, debt.Rewards);

    void SetDebt(Debt debt, IEnumerable<RewardItem> shownRewards)
    {
        this.debt = debt;
        rewards = [.. shownRewards.Where(reward => reward.GoesToStock && reward.Value > 0)];
    }

    /// <summary>How most of these dialogs report their rewards. Null: the rewards aren't reported.</summary>
    protected static RewardSource? UsualSource(AnalyticsEventType type) => type switch
    {
        AnalyticsEventType.TaskDayReward => new("EndOfDay", "Default"),
        AnalyticsEventType.WelcomeBack => new("Misc", "WelcomeBack"),
        AnalyticsEventType.Tournament => new("Misc", "Tournament"),
        AnalyticsEventType.RocketTournament => new("Misc", "RocketTournament"),
        AnalyticsEventType.DailyRewardTopGift => new("MainMenu", "Default"),
        AnalyticsEventType.Progressive => new("Shop", "ProgressiveOffer"),
        AnalyticsEventType.DirectPurchase => SourceOfLastPurchase(),
        _ => null,
    };

    /// <returns>Null if the player hasn't bought anything.</returns>
    static RewardSource? SourceOfLastPurchase()
    {
        string? productId = LastPurchase.GetCurrentSkuBought();
        if (string.IsNullOrWhiteSpace(productId)) return null;
        return new(AnalyticsSourceSink.ItemTypeShop, AnalyticsSourceSinkPref.ItemPart1, AnalyticsSourceSinkPref.ItemPart2, productId);
    }

    /// <summary>Makes the wrapping of the rewards, such as a gift box or a chest.</summary>
    protected abstract Component Wrapping();

    /// <summary>Plays the opening of the wrapping. The rewards come out when these steps have ended.</summary>
    protected abstract IEnumerator<Wait> Unwrap();

    protected override Component Build()
    {
        cards.Clear();
        return Layers(
            Layers().Fill().Tap(CloseSelf).Named("go on"),
            Rays(1700, alpha: .6f),
            PulsingRays(),
            wrapping = Wrapping(),
            Column(CardGap, Each(InRows(), row => Row(CardGap, Each(row, Card)))).At(.5f, .5f, 0, HasWrappingAbove ? RowBelowMiddle : 0),
            stockBars = Part("stock", new StockBars(rewards)).Fill(),
            prompt = Prompt().At(.5f, .5f, 0, 380)).Fill();
    }

    static Sprite PulsingRays()
    {
        var rays = Rays(1000, turnSeconds: -45);
        rays.Object.Animate(0, 1, PulseSeconds, alpha => rays.Alpha = (float)alpha).Loop(-1, yoyo: true);
        return rays;
    }

    /// <summary>Splits the rewards into as few rows as possible. All rows have about the same length.</summary>
    IEnumerable<RewardItem[]> InRows()
    {
        int rowCount = (rewards.Count + MaxCardsInRow - 1) / MaxCardsInRow;
        if (rowCount == 0) return [];
        int cardsPerRow = (rewards.Count + rowCount - 1) / rowCount;
        return rewards.Chunk(cardsPerRow);
    }

    protected override void Started() => UpdateWrappingAndPrompt();

    /// <summary>Ignores taps until an animation has ended, such as the fall of a chest.</summary>
    protected void IgnoreTapsDuring(Tween animation) => Begin(IgnoreTapsUntilEndOf(animation));

    IEnumerator<Wait> IgnoreTapsUntilEndOf(Tween animation)
    {
        using (tapLocks.Hold(this))
        {
            UpdateWrappingAndPrompt();  // hides the prompt while taps are locked
            yield return Wait.For(animation);
        }
        UpdateWrappingAndPrompt();
    }

    /// <summary>Shows or hides the wrapping and the text below it, as the present stage needs it.</summary>
    void UpdateWrappingAndPrompt()
    {
        wrapping.Object.Active = stage == Stage.Wrapped || HasWrappingAbove;
        if (tapLocks.Any) prompt.Object.Active = false;
        else ShowPrompt();
    }

    void ShowPrompt()
    {
        prompt.Object.Active = true;
        prompt.Text = stage == Stage.Wrapped ? OpeningPrompt : LocalizationTerms.General.Popup.GiftUnpacker.TapToContinue;
    }

    string OpeningPrompt => debt?.BoughtAs is { } productName
        ? LocalizationTerms.General.Popup.GiftUnpacker.OpenPurchase.Replace("{0}", productName, StringComparison.Ordinal)
        : LocalizationTerms.General.Popup.GiftUnpacker.GetYourReward;

    /// <summary>Makes the card of a reward. It is invisible until the wrapping has been opened.</summary>
    Component Card(RewardItem item)
    {
        var picture = InventoryReward.Picture(item, PictureSize).Size(PictureSize, PictureSize);
        var amount = InventoryReward.AmountLabel(item, 52);
        if (amount.LineCount > 1) amount.Sized(30);  // hours and minutes, whose second line would lie on the card's edge
        var card = Column(4, picture, amount.Wide(CardWidth - 44))
            .Pad(0, 12, 0, 14).Size(CardWidth, CardHeight).On("reward-card");
        card.Object.Scale = stage == Stage.Open ? Vector3.One : default;
        cards.Add((item, card));
        return card;
    }

    static Label Prompt()
    {
        var words = WhiteText("", 56, ButtonLook.Gold.Outline);
        words.Object.ScaleTo(1.06f, .7).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return words;
    }

    /// <summary>Called by a tap or the back key. They don't close the dialog before the player has received the rewards.</summary>
    public override void CloseSelf() => StartNextStage();

    /// <summary>Opens the wrapping, then sends the rewards to their counters, and at last closes the dialog.</summary>
    void StartNextStage()
    {
        if (IsClosing || tapLocks.Any) return;
        if (stage == Stage.Taken) Leave();
        else Begin(stage == Stage.Wrapped ? Open() : SendToCounters());
    }

    /// <summary>Closes the dialog without an animation.</summary>
    protected virtual void Leave()
    {
        IsClosing = true;
        PlayCloseSFX();
        OnClosing();
        CloseAtOnce();
    }

    IEnumerator<Wait> Open()
    {
        using (tapLocks.Hold(this))
        {
            UpdateWrappingAndPrompt();  // hides the prompt while taps are locked
            yield return Wait.For(Unwrap());
            stage = rewards.Count > 0 ? Stage.Open : Stage.Taken;
            if (rewards.Count > 0) yield return Wait.For(LineUpCards());
        }
        if (stage == Stage.Open && NeedsSecondTap) UpdateWrappingAndPrompt();  // shows the prompt for the second tap
        else StartNextStage();  // sends the rewards to their counters, or closes the dialog if there are no rewards
    }

    /// <summary>Moves the wrapping up or lets it disappear, and then lets the cards come out one after another.</summary>
    IEnumerator<Wait> LineUpCards()
    {
        yield return Wait.Seconds(SecondsBeforeFirstReward);
        if (HasWrappingAbove)
        {
            wrapping.Slide(new(0, -WrappingMovesUp), SettleSeconds).With(Ease.OutCubic);
            wrapping.Object.ScaleTo(WrappingScale, SettleSeconds).With(Ease.OutCubic);
        }
        else wrapping.Object.ScaleTo(0, SettleSeconds / 2).With(Ease.InBack);
        foreach (var (_, card) in cards)
        {
            MoveToRow(card);
            yield return Wait.Seconds(SecondsBetweenRewards);
        }
        if (NeedsSecondTap) ShowPrompt();
        yield return Wait.Seconds(SettleSeconds - SecondsBetweenRewards);  // until the last card has arrived
    }

    /// <summary>Moves a card from the wrapping to its place in the row.</summary>
    void MoveToRow(Component card)
    {
        card.Layout().Offset = OffsetTo(wrapping.Object.WorldPosition, card);
        card.Slide(Vector2.Zero, SettleSeconds).With(Ease.OutBack);
        card.Object.ScaleTo(1, SettleSeconds).With(Ease.OutBack);
        PlindoAudio.Play(AudioLibrary.REMOVING);
    }

    /// <summary>The offset that moves a part from its place in the layout to a position in the world.</summary>
    protected static Vector2 OffsetTo(Vector3 worldPosition, Component part)
    {
        var distance = part.Object.Parent!.ToLocal(worldPosition) - part.Object.Position;
        return new(part.Run.Get<Reading>().Unmirrored(distance.X), -distance.Y);
    }

    IEnumerator<Wait> SendToCounters()
    {
        using (tapLocks.Hold(this))
        {
            UpdateWrappingAndPrompt();  // hides the prompt while taps are locked
            yield return Wait.For(stockBars.SlideIn());
            foreach (var (item, card) in cards)
            {
                Begin(SendToCounter(item, card));
                yield return Wait.Seconds(SecondsBetweenFlights);
            }
            stage = Stage.Taken;
        }
        yield return Wait.Until(() => !tapLocks.Any);  // each SendToCounter holds a lock until its reward has arrived
        yield return Wait.Seconds(SecondsBeforeClosing);
        StartNextStage();
    }

    /// <summary>Lets a reward fly to its counter, and credits it when it arrives.</summary>
    IEnumerator<Wait> SendToCounter(RewardItem item, Component card)
    {
        using var hold = tapLocks.Hold(this);
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        card.Object.ScaleTo(0, CardShrinkSeconds).With(Ease.InQuad);
        card.Object.FindBelow<Sprite>()!.Alpha = 0;  // a copy of the card's picture flies in its place
        Flight.Send(this, item, card.Object, stockBars.CounterFor(item.Type)!, PictureSize, FlySeconds);
        yield return Wait.Seconds(FlySeconds);
        debt!.Credit(item);
    }

    protected override void OnClosing() => Finished?.Invoke();

    /// <summary>Credits all rewards that haven't arrived yet, for example because another screen has removed the dialog.</summary>
    protected override void Destroyed() => debt?.CreditAll();
}
