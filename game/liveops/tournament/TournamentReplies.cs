using System.Text.Json;
using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.LiveOps;

/// <summary>What came of a call to the tournament's server.</summary>
/// <param name="Failure">The server's key for its refusal; empty, or null for a table, where no reply came.</param>
public sealed record TournamentAnswer<T>(bool IsOk, T? Data, string? Failure) where T : class;

public sealed class ResponseProfile
{
    public string? username, avatar;
}

/// <summary>The player's cups and rank, after they joined or scored.</summary>
public sealed class ResponseChallengeScore
{
    [JsonPropertyName("score")] public int Score;
    [JsonPropertyName("position")] public int Position;
}

public sealed class ResponseChallengeInfo
{
    [JsonPropertyName("name")] public string Name = "";
    [JsonPropertyName("startTime")] public long StartTime;
    [JsonPropertyName("endTime")] public long FinishTime;
    [JsonPropertyName("reward")] public RewardContent RewardContent = new();

    /// <summary>Limits and counters: stored with it, and deciding nothing here.</summary>
    [JsonExtensionData] public Dictionary<string, JsonElement>? Carried { get; set; }
}

public sealed class RewardContent
{
    [JsonPropertyName("reward_config")] public ScoreReward rewardConfig = new();
    [JsonPropertyName("tournament")] public TournamentServerConfig? ServerConfig;

    /// <summary>The player's final rank, in the reply to a claim. 0: the server did not say.</summary>
    [JsonPropertyName("position")] public int Position;
}

public sealed class ScoreReward
{
    public List<RewardInfo> reward = [];
}

/// <summary>A challenge's times and prizes as their author writes them down for a server. No game reads it.</summary>
public sealed record TournamentRewardConfigModel(DateTimeOffset StartTournament, DateTimeOffset EndTournament, [property: JsonPropertyName("reward_config")] ScoreReward Reward);

/// <summary>What the ranks from the least to the most, both included, win.</summary>
public class RewardInfo
{
    [JsonPropertyName("min")] public int MinPos;
    [JsonPropertyName("max")] public int MaxPos;
    [JsonPropertyName("rewardItems")] public List<RewardItem> RewardItems = [];

    public bool Covers(int rank) => rank > 0 && MinPos <= rank && rank <= MaxPos;
}

public sealed class ResponseChallengePlayer
{
    [JsonPropertyName("notClaimed")] public List<ChallengeClaimData> NotClaimed = [];
    [JsonPropertyName("active")] public List<ChallengeClaimData> ActiveChallenge = [];
}

public sealed class ChallengeClaimData
{
    [JsonPropertyName("challengeName")] public string Name = "";
    [JsonPropertyName("score")] public int Score;
    [JsonPropertyName("endTime")] public long FinishTime;

    /// <summary>Our own server names the prizes, for a game that has forgotten the challenge.</summary>
    [JsonPropertyName("reward")] public RewardContent? RewardContent;
}

public sealed class ResponseLeaderBoard
{
    [JsonPropertyName("playerRankData")] public List<RankData> rankData = [];
    [JsonPropertyName("position")] public int Position;
}

public sealed class RankData
{
    [JsonPropertyName("globalUniqueId")] public string GlobalUniqueId = "";
    [JsonPropertyName("username")] public string Username = "";
    [JsonPropertyName("avatar")] public string Avatar = "";
    [JsonPropertyName("rank")] public int Rank;
    [JsonPropertyName("score")] public int Score;
}
