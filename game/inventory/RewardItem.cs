using System.Text.Json.Serialization;

namespace Wemble.Inventory;

/// <summary>One reward. Configurations and the server use the short names.</summary>
/// <param name="Value">How many the player gets. For infinite hearts and boosters: for how many minutes.</param>
public sealed record RewardItem([property: JsonPropertyName("t")] RewardType Type, [property: JsonPropertyName("v")] int Value)
{
    /// <summary>Only for decorations of the garden: the story task in which the decoration appears.</summary>
    [JsonIgnore] public IStoryTask? TaskModel { get; init; }

    /// <summary>The id of <see cref="TaskModel"/>. Files and saves hold only the id.</summary>
    [JsonPropertyName("m"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public int? TaskId { get => TaskModel?.Id ?? field; init; }

    /// <summary>Whether this reward goes to the player's stock. Other rewards are handled by the feature that gives them.</summary>
    [JsonIgnore] public bool GoesToStock => Type is >= RewardType.Coin and <= RewardType.InfinitePinwheel or RewardType.Star;

    /// <summary>Whether this reward makes hearts or a booster infinite for some minutes.</summary>
    [JsonIgnore] public bool IsInfiniteForMinutes => Type is >= RewardType.InfiniteHeart and <= RewardType.InfinitePinwheel;

    public override string ToString() => $"({Type}:{Value})";
}
