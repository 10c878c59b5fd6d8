using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.Gifts;

/// <summary>What a code gives, in the server's short names.</summary>
public sealed record GiftCodeModel(
    [property: JsonPropertyName("go")] int Gold,
    [property: JsonPropertyName("ro")] int Rockets,
    [property: JsonPropertyName("bo")] int Bombs,
    [property: JsonPropertyName("tr")] int Trowels,
    [property: JsonPropertyName("ra")] int Rakes,
    [property: JsonPropertyName("wp")] int WaterPipes,
    [property: JsonPropertyName("ih")] int InfiniteHeartHours,
    [property: JsonPropertyName("ir")] int InfiniteRocketMinutes,
    [property: JsonPropertyName("ib")] int InfiniteBombMinutes,
    [property: JsonPropertyName("ip")] int InfinitePinwheelMinutes,
    [property: JsonPropertyName("to_r")] int TournamentReward,
    [property: JsonPropertyName("co")] string? Code)
{
    public IEnumerable<RewardItem> Rewards() => ((RewardItem[])
    [
        new(RewardType.Coin, Gold), new(RewardType.InfiniteHeart, InfiniteHeartHours * 60), new(RewardType.Bomb, Bombs), new(RewardType.Rake, Rakes),
        new(RewardType.Rocket, Rockets), new(RewardType.Trowel, Trowels), new(RewardType.WaterPipe, WaterPipes),
        new(RewardType.InfiniteRocket, InfiniteRocketMinutes), new(RewardType.InfiniteBomb, InfiniteBombMinutes), new(RewardType.InfinitePinwheel, InfinitePinwheelMinutes),
    ]).Where(reward => reward.Value > 0);
}
