using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Gifts;

/// <summary>The rewards of a gift code. The short names are those of the server.</summary>
public sealed record GiftCodeModel(
    [property: JsonPropertyName("go")] int Gold = 0,
    [property: JsonPropertyName("ro")] int Rockets = 0,
    [property: JsonPropertyName("bo")] int Bombs = 0,
    [property: JsonPropertyName("tr")] int Trowels = 0,
    [property: JsonPropertyName("ra")] int Rakes = 0,
    [property: JsonPropertyName("wp")] int WaterPipes = 0,
    [property: JsonPropertyName("ih")] int InfiniteHeartHours = 0,
    [property: JsonPropertyName("ir")] int InfiniteRocketMinutes = 0,
    [property: JsonPropertyName("ib")] int InfiniteBombMinutes = 0,
    [property: JsonPropertyName("ip")] int InfinitePinwheelMinutes = 0,
    [property: JsonPropertyName("to_r")] int TournamentReward = 0,
    [property: JsonPropertyName("co")] string? Code = null)
{
    /// <summary>The rewards that go into the player's stock. Tournament points aren't among them.</summary>
    public IEnumerable<RewardItem> Rewards() => ((RewardItem[])
    [
        new(RewardType.Coin, Gold), new(RewardType.InfiniteHeart, InfiniteHeartHours * 60), new(RewardType.Bomb, Bombs),
        new(RewardType.Rake, Rakes), new(RewardType.Rocket, Rockets), new(RewardType.Trowel, Trowels),
        new(RewardType.WaterPipe, WaterPipes),
        new(RewardType.InfiniteRocket, InfiniteRocketMinutes), new(RewardType.InfiniteBomb, InfiniteBombMinutes),
        new(RewardType.InfinitePinwheel, InfinitePinwheelMinutes),
    ]).Where(reward => reward.Value > 0);
}
