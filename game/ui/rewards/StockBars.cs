using Wemble.Inventory;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Counters of the player's stock, in a bar at each edge of the screen. They come when rewards fly.</summary>
/// <param name="coming">Boosters and tools have a counter if they are owned or among these: a beginner doesn't know the others. Null: all have one.</param>
sealed class StockBars(IReadOnlyList<RewardItem>? coming = null) : View
{
    const float Beyond = 170;
    const double SlideSeconds = .6;

    readonly Dictionary<RewardType, Counter> counters = [];
    Component top = null!, bottom = null!;

    /// <summary>Where a reward flies; null for what is no stock.</summary>
    public Counter? CounterFor(RewardType type) => counters.GetValueOrDefault(KindOf(type));

    static RewardType KindOf(RewardType type) => type switch
    {
        RewardType.InfiniteRocket => RewardType.Rocket,
        RewardType.InfiniteBomb => RewardType.Bomb,
        RewardType.InfinitePinwheel => RewardType.Pinwheel,
        _ => type,
    };

    static MetaInventory Stock => MainContainer.MetaInventory;

    protected override Component Build() => Layers(
        top = Row(Theme.Gap * 1.5f,
            Count(RewardType.Star, "star", () => Stock.CurrentStar),
            counters[RewardType.InfiniteHeart] = Counter(Icon("heart", 74), Text("").Shows(() => GameHeartController.CounterText)),
            Count(RewardType.Coin, "coin", () => Stock.CurrentCoin)).At(.5f, 0, 0, Theme.Margin),
        bottom = Row(Theme.Gap * 1.5f,
            Booster(RewardType.Rocket, "rocket", () => Stock.Rocket),
            Booster(RewardType.Bomb, "bomb", () => Stock.Bomb),
            Booster(RewardType.Pinwheel, "pinwheel-neutral", () => Stock.Disco),
            Booster(RewardType.Rake, "tool-rake", () => Stock.Rake),
            Booster(RewardType.Trowel, "tool-trowel", () => Stock.Trowel),
            Booster(RewardType.WaterPipe, "tool-pipe", () => Stock.WaterPipe)).At(.5f, 1, 0, -Theme.Margin)).Fill();

    Counter? Booster(RewardType type, string picture, Func<int> value) =>
        coming == null || value() > 0 || coming.Any(reward => KindOf(reward.Type) == type) ? Count(type, picture, value) : null;

    Counter Count(RewardType type, string picture, Func<int> value)
    {
        var climbing = Object.Add(new ClimbingNumber(value));
        return counters[type] = Counter(picture, () => climbing.Now);
    }

    protected override void Started() => Put(Beyond);

    void Put(float beyond)
    {
        top.Seat().Offset = new(0, -beyond);
        bottom.Seat().Offset = new(0, beyond);
    }

    public Tween SlideIn() => Object.Value(Beyond, 0, SlideSeconds, beyond => Put((float)beyond)).With(Ease.OutBack);
}
