using System.Text.Json.Serialization;

namespace Wemble.Inventory;

/// <summary>A gift that waits along a bar. The short names are those under which the server sends it.</summary>
public sealed class RewardProgressData
{
    /// <summary>Where along the bar it waits. Also its key: no two gifts of one bar share it.</summary>
    [JsonPropertyName("p")] public int Percent;

    /// <summary>The name of its picture. Without one it is the day gift of <see cref="IconSpriteIndex"/>.</summary>
    [JsonIgnore] public string? Icon;
    [JsonPropertyName("is")] public int IconSpriteIndex;

    /// <summary>The gift box that opens, by its key in the table of pictures.</summary>
    [JsonPropertyName("sk")] public string SpriteKey = "";
    [JsonPropertyName("v")] public float Scale = 1;
    [JsonPropertyName("reward")] public List<RewardItem> RewardItems = [];
}

/// <summary>A reward as the progressive offer's configuration writes it.</summary>
public sealed record ProgressiveOfferRewardItem(RewardType POType, int POValue)
{
    public RewardItem ToRewardItem() => new(POType, POValue);
}
