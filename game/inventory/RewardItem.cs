namespace Wemble.Inventory;

/// <summary>One reward.</summary>
/// <param name="Value">A count; minutes for the infinite kinds.</param>
public sealed record RewardItem(RewardType Type, int Value)
{
    /// <summary>The kinds that the player's stock can hold. The others are their feature's business.</summary>
    public bool IsStock => Type is >= RewardType.Coin and <= RewardType.InfinitePinwheel or RewardType.Star;

    /// <summary>Its value counts minutes.</summary>
    public bool IsForAWhile => Type is >= RewardType.InfiniteHeart and <= RewardType.InfinitePinwheel;
}
