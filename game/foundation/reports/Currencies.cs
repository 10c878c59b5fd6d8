namespace Wemble.Foundation;

/// <summary>The names of the player's goods in reports.</summary>
public static class Currencies
{
    public const string Heart = "heart", Coin = "coin", Star = "star", Rocket = "rocket", Bomb = "bomb", Pinwheel = "pinwheel",
        Trowel = "trowel", Rake = "rake", WaterPipe = "waterpipe",
        InfiniteHeart = "infiniteheart", InfiniteRocket = "infiniterocket", InfiniteBomb = "infinitebomb",
        InfinitePinWheel = "infinitepinwheel";

    public static string Of(RewardType type) => type switch
    {
        RewardType.Coin => Coin,
        RewardType.Star => Star,
        RewardType.Trowel => Trowel,
        RewardType.Rake => Rake,
        RewardType.WaterPipe => WaterPipe,
        RewardType.Rocket => Rocket,
        RewardType.Bomb => Bomb,
        RewardType.Pinwheel => Pinwheel,
        RewardType.InfiniteHeart => InfiniteHeart,
        RewardType.InfiniteRocket => InfiniteRocket,
        RewardType.InfiniteBomb => InfiniteBomb,
        RewardType.InfinitePinwheel => InfinitePinWheel,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "No goods of the player's stock."),
    };
}
