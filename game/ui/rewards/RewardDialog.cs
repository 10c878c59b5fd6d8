using System.Numerics;
using Wemble.Inventory;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// Hands out rewards. A tap opens what they came in, and they line up; the next tap sends them into their counters, where each
/// is credited as it lands. They are owed from the start, so nothing is lost when the game ends in between.
/// </summary>
public abstract class RewardDialog : BasePopup
{
    const double SettleSeconds = .6, FlySeconds = 1, CardGoesSeconds = .2, CloseAfterOne = .5, CloseAfterSeveral = .2;
    const int MostInARow = 6;
    const float PictureSize = 164, CardWidth = 244, CardHeight = 280, CardGap = 22;

    // Where what stays of the wrapping and the row below it share the middle.
    const float WrappingUp = 215, WrappingShare = .78f, RowDown = 130;

    enum Stage { Wrapped, Open, Taken }

    readonly Busy hands = new("rewards on their way");
    readonly List<(RewardItem Item, Component Cell)> row = [];
    IReadOnlyList<RewardItem> rewards = [];
    Debt? debt;
    Stage stage;
    StockBars stock = null!;
    Component wrapping = null!;
    Label prompt = null!;

    /// <summary>From the opening until the first reward comes out.</summary>
    protected virtual double FirstAfter => .6;

    /// <summary>How long after one another the rewards take their places.</summary>
    protected virtual double BetweenSettling => .3;

    /// <summary>And fly.</summary>
    protected virtual double BetweenFlights => .3;

    /// <summary>From the last credit until it closes.</summary>
    protected virtual double CloseAfter => row.Count == 1 ? CloseAfterOne : CloseAfterSeveral;

    /// <summary>It stays in sight above the rewards.</summary>
    protected virtual bool WrappingStays => false;

    /// <summary>False: the rewards fly as soon as they have lined up.</summary>
    protected virtual bool NeedsSecondTap => true;

    /// <summary>Told when the dialog closes, before it is gone.</summary>
    public Action? Finished { get; set; }

    /// <summary>In the frame that earned them. Only stock gets a card.</summary>
    protected void Owe(IReadOnlyList<RewardItem> rewards, RewardSource? source) => Present(MainContainer.OwedRewards.Owe(source, rewards), rewards);

    /// <summary>What is owed already: nothing more is owed, and this debt is credited.</summary>
    protected void Present(Debt debt) => Present(debt, debt.Rewards);

    void Present(Debt debt, IEnumerable<RewardItem> shown)
    {
        this.debt = debt;
        rewards = [.. shown.Where(reward => reward.IsStock && reward.Value > 0)];
    }

    /// <summary>How most of them report what they give; null: not at all.</summary>
    protected static RewardSource? UsualSource(AnalyticsEventType type) => type switch
    {
        AnalyticsEventType.TaskDayReward => new("EndOfDay", "Default"),
        AnalyticsEventType.WelcomeBack => new("Misc", "WelcomeBack"),
        AnalyticsEventType.Tournament => new("Misc", "Tournament"),
        AnalyticsEventType.RocketTournament => new("Misc", "RocketTournament"),
        AnalyticsEventType.DailyRewardTopGift => new("MainMenu", "Default"),
        AnalyticsEventType.Progressive => new("Shop", "ProgressiveOffer"),
        AnalyticsEventType.DirectPurchase => OfLastPurchase(),
        _ => null,
    };

    /// <summary>Null when there was none.</summary>
    static RewardSource? OfLastPurchase() => LastPurchase.GetCurrentSkuBought() is var sku && string.IsNullOrWhiteSpace(sku) ? null
        : new(AnalyticsSourceSink.ItemTypeShop, AnalyticsSourceSinkPref.ItemPart1, AnalyticsSourceSinkPref.ItemPart2, sku);

    /// <summary>What the rewards came in.</summary>
    protected abstract Component Wrapping();

    /// <summary>Ends when the rewards can come out.</summary>
    protected abstract IEnumerator<Wait> Unwrap();

    protected override Component Build()
    {
        row.Clear();
        return Layers(
            Layers().Fill().Tap(CloseSelf).Named("go on"),
            Rays(1700, alpha: .6f),
            Rays(1000, turnSeconds: -45, alpha: .9f),
            wrapping = Wrapping(),
            Column(CardGap, Each(InRows(), some => Row(CardGap, Each(some, Card)))).At(.5f, .5f, 0, WrappingStays ? RowDown : 0),
            stock = Part("stock", new StockBars(rewards)).Fill(),
            prompt = Prompt().At(.5f, .5f, 0, 380)).Fill();
    }

    /// <summary>More than fit side by side stand in rows of the same length.</summary>
    IEnumerable<RewardItem[]> InRows()
    {
        int rows = (rewards.Count + MostInARow - 1) / MostInARow;
        return rows == 0 ? [] : rewards.Chunk((rewards.Count + rows - 1) / rows);
    }

    protected override void Started() => Show();

    /// <summary>Taps are worth nothing until this has ended.</summary>
    protected void WaitFor(Tween arrival) => Begin(HoldHands(arrival));

    IEnumerator<Wait> HoldHands(Tween arrival)
    {
        using (hands.Hold(this))
        {
            Show();
            yield return Wait.For(arrival);
        }
        Show();
    }

    /// <summary>After a change of stage.</summary>
    void Show()
    {
        wrapping.Object.Active = stage == Stage.Wrapped || WrappingStays;
        prompt.Object.Active = !hands.Any;
        prompt.Text = stage == Stage.Wrapped ? Invitation : LocalizationTerms.General.Popup.GiftUnpacker.TapToContinue;
    }

    string Invitation => debt?.BoughtAs is { } name
        ? LocalizationTerms.General.Popup.GiftUnpacker.OpenPurchase.Replace("{0}", name, StringComparison.Ordinal)
        : LocalizationTerms.General.Popup.GiftUnpacker.GetYourReward;

    Component Card(RewardItem item)
    {
        var cell = Column(4, InventoryReward.Picture(item, PictureSize).Size(PictureSize, PictureSize), InventoryReward.AmountLabel(item, 52).Wide(CardWidth - 44))
            .Pad(0, 12, 0, 14).Size(CardWidth, CardHeight).On("reward-card");
        cell.Object.Scale = stage == Stage.Open ? Vector3.One : default;
        row.Add((item, cell));
        return cell;
    }

    static Label Prompt()
    {
        var words = WhiteText("", 56, ButtonLook.Gold.Outline);
        words.Object.ScaleTo(1.06f, .7).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return words;
    }

    /// <summary>A tap or the back key goes on. While something moves, neither does anything.</summary>
    public override void CloseSelf()
    {
        if (IsClosing || hands.Any) return;
        if (stage == Stage.Taken) Leave();
        else Begin(stage == Stage.Wrapped ? Open() : Take());
    }

    protected virtual void Leave() => base.CloseSelf();

    IEnumerator<Wait> Open()
    {
        using (hands.Hold(this))
        {
            Show();
            yield return Wait.For(Unwrap());
            stage = rewards.Count > 0 ? Stage.Open : Stage.Taken;
            if (rewards.Count > 0) yield return Wait.For(LineUp());
        }
        if (stage == Stage.Taken || !NeedsSecondTap) CloseSelf();
        else Show();
    }

    IEnumerator<Wait> LineUp()
    {
        yield return Wait.Seconds(FirstAfter);
        if (WrappingStays) wrapping.Slide(new(0, -WrappingUp), SettleSeconds).With(Ease.OutCubic);
        wrapping.Object.ScaleTo(WrappingStays ? WrappingShare : 0, WrappingStays ? SettleSeconds : SettleSeconds / 2).With(WrappingStays ? Ease.OutCubic : Ease.InBack);
        foreach (var (_, cell) in row)
        {
            Settle(cell);
            yield return Wait.Seconds(BetweenSettling);
        }
        yield return Wait.Seconds(SettleSeconds - BetweenSettling);
    }

    /// <summary>Out of the middle to its place in the row.</summary>
    void Settle(Component cell)
    {
        cell.Seat().Offset = WayFrom(wrapping.Object.WorldPosition, cell);
        cell.Slide(Vector2.Zero, SettleSeconds).With(Ease.OutBack);
        cell.Object.ScaleTo(1, SettleSeconds).With(Ease.OutBack);
        PlindoAudio.Play(AudioLibrary.REMOVING);
    }

    /// <summary>As an offset of the part from its place.</summary>
    protected static Vector2 WayFrom(Vector3 worldPlace, Component part)
    {
        var way = part.Object.Parent!.ToLocal(worldPlace) - part.Object.Position;
        return new(part.Run.Get<Reading>().RightToLeft ? -way.X : way.X, -way.Y);
    }

    IEnumerator<Wait> Take()
    {
        using (hands.Hold(this))
        {
            Show();
            yield return Wait.For(stock.SlideIn());
            foreach (var (item, cell) in row)
            {
                Begin(Fly(item, cell));
                yield return Wait.Seconds(BetweenFlights);
            }
            stage = Stage.Taken;
        }
        yield return Wait.Until(() => !hands.Any);
        yield return Wait.Seconds(CloseAfter);
        CloseSelf();
    }

    IEnumerator<Wait> Fly(RewardItem item, Component cell)
    {
        using var hold = hands.Hold(this);
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
        cell.Object.ScaleTo(0, CardGoesSeconds).With(Ease.InQuad);
        cell.Object.FindBelow<Sprite>()!.Alpha = 0;
        Flight.Send(this, item, cell.Object, stock.CounterFor(item.Type)!, PictureSize, FlySeconds);
        yield return Wait.Seconds(FlySeconds);
        debt!.Credit(item);
    }

    protected override void OnClosing() => Finished?.Invoke();

    /// <summary>Another screen has swept the dialog away: what has not flown yet is the player's all the same.</summary>
    protected override void Destroyed() => debt?.CreditAll();
}
