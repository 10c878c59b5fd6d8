using System.Text.Json.Serialization;

namespace Wemble.Inventory;

/// <summary>A gift that the player gets at a certain point of a progress bar. The server uses the short names.</summary>
public sealed class RewardProgressData
{
    /// <summary>
    /// The point of the bar where the player gets the gift. Each gift of a bar has another point, so the point also identifies the gift.
    /// </summary>
    [JsonPropertyName("p")] public int Percent;

    /// <summary>
    /// The name of the gift's picture. Null: use the picture of the day gift with the number <see cref="IconSpriteIndex"/>.
    /// </summary>
    [JsonIgnore] public string? Icon;
    [JsonPropertyName("is")] public int IconSpriteIndex;

    /// <summary>The gift box from which the reward comes, as its key in the table of pictures.</summary>
    [JsonPropertyName("sk")] public string SpriteKey = "";
    [JsonPropertyName("v")] public float Scale = 1;
    [JsonPropertyName("reward")] public List<RewardItem> RewardItems = [];
}

/// <summary>A reward as the progressive offer's configuration writes it.</summary>
public sealed record ProgressiveOfferRewardItem(RewardType POType, int POValue)
{
    public RewardItem ToRewardItem() => new(POType, POValue);
}
