using System.Text.Json.Serialization;
using Wemble.Foundation;

namespace Wemble.Inventory;

/// <summary>One reward.</summary>
/// <param name="Value">A count; minutes for the infinite kinds.</param>
public sealed record RewardItem(RewardType Type, int Value)
{
    /// <summary>Of a cosmetic reward: the task of the story that puts it into the garden.</summary>
    [JsonIgnore] public IStoryTask? TaskModel { get; init; }

    /// <summary>The kinds that the player's stock can hold. The others are their feature's business.</summary>
    public bool IsStock => Type is >= RewardType.Coin and <= RewardType.InfinitePinwheel or RewardType.Star;

    /// <summary>Its value counts minutes.</summary>
    public bool IsForAWhile => Type is >= RewardType.InfiniteHeart and <= RewardType.InfinitePinwheel;
}
