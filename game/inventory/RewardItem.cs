using System.Text.Json.Serialization;

namespace Wemble.Inventory;

/// <summary>One reward. The short names are those of configurations and of the server.</summary>
/// <param name="Value">A count; minutes for the infinite kinds.</param>
public sealed record RewardItem([property: JsonPropertyName("t")] RewardType Type, [property: JsonPropertyName("v")] int Value)
{
    /// <summary>Of a cosmetic reward: the task of the story that puts it into the garden.</summary>
    [JsonIgnore] public IStoryTask? TaskModel { get; init; }

    /// <summary>The same task by its id, as files and the ledger name it.</summary>
    [JsonPropertyName("m"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? TaskId { get => TaskModel?.Id ?? field; init; }

    /// <summary>The kinds that the player's stock can hold. The others are their feature's business.</summary>
    [JsonIgnore] public bool IsStock => Type is >= RewardType.Coin and <= RewardType.InfinitePinwheel or RewardType.Star;

    /// <summary>Its value counts minutes.</summary>
    [JsonIgnore] public bool IsForAWhile => Type is >= RewardType.InfiniteHeart and <= RewardType.InfinitePinwheel;

    public override string ToString() => $"({Type}:{Value})";
}
