using Wemble.Inventory;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// Two bars with counters of what the player has: stars, hearts and coins at the upper edge of the screen, boosters and tools at the lower
/// edge. They slide in when rewards fly to them.
/// </summary>
/// <param name="rewards">
/// The rewards that will fly. Boosters and tools that the player doesn't have get a counter only if they are among these, because new
/// players don't know all of them. Null: all of them get a counter.
/// </param>
sealed class StockBars(IReadOnlyList<RewardItem>? rewards = null) : View
{
    const float HiddenOffset = 170;
    const double SlideSeconds = .6;

    readonly Dictionary<RewardType, Counter> counters = [];
    Component top = null!, bottom = null!;

    /// <summary>The counter to which a reward flies. Null if there is none for its type.</summary>
    public Counter? CounterFor(RewardType type) => counters.GetValueOrDefault(WithoutInfinite(type));

    /// <summary>Boosters that are free for a while have the same counter as the usual ones.</summary>
    static RewardType WithoutInfinite(RewardType type) => type switch
    {
        RewardType.InfiniteRocket => RewardType.Rocket,
        RewardType.InfiniteBomb => RewardType.Bomb,
        RewardType.InfinitePinwheel => RewardType.Pinwheel,
        _ => type,
    };

    static MetaInventory Stock => MainContainer.MetaInventory;

    protected override Component Build() => Layers(
        top = Row(Theme.Gap * 1.5f,
            AddCounter(RewardType.Star, "star", () => Stock.CurrentStar),
            counters[RewardType.InfiniteHeart] = Counter(Icon("heart", 74), Text("").Shows(() => GameHeartController.CounterText)),
            AddCounter(RewardType.Coin, "coin", () => Stock.CurrentCoin)).At(.5f, 0, 0, Theme.Margin),
        bottom = Row(Theme.Gap * 1.5f,
            AddCounterIfNeeded(RewardType.Rocket, "rocket", () => Stock.Rocket),
            AddCounterIfNeeded(RewardType.Bomb, "bomb", () => Stock.Bomb),
            AddCounterIfNeeded(RewardType.Pinwheel, "pinwheel-neutral", () => Stock.Disco),
            AddCounterIfNeeded(RewardType.Rake, "tool-rake", () => Stock.Rake),
            AddCounterIfNeeded(RewardType.Trowel, "tool-trowel", () => Stock.Trowel),
            AddCounterIfNeeded(RewardType.WaterPipe, "tool-pipe", () => Stock.WaterPipe)).At(.5f, 1, 0, -Theme.Margin)).Fill();

    Counter? AddCounterIfNeeded(RewardType type, string picture, Func<int> value)
    {
        bool isShown = rewards == null || value() > 0 || rewards.Any(reward => WithoutInfinite(reward.Type) == type);
        return isShown ? AddCounter(type, picture, value) : null;
    }

    Counter AddCounter(RewardType type, string picture, Func<int> value)
    {
        var climbing = Object.Add(new ClimbingNumber(value));
        var counter = Counter(picture, () => climbing.ShownValue);
        counters[type] = counter;
        return counter;
    }

    protected override void Started() => SetOffset(HiddenOffset);

    /// <summary>Moves both bars out of the screen by this distance.</summary>
    void SetOffset(float distance)
    {
        top.Layout().Offset = new(0, -distance);
        bottom.Layout().Offset = new(0, distance);
    }

    public Tween SlideIn() =>
        Object.Animate(HiddenOffset, 0, SlideSeconds, distance => SetOffset((float)distance)).With(Ease.OutBack);
}
