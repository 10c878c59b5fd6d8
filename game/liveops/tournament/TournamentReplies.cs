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

/// <summary>The player's cups and rank, after he joined or scored.</summary>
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
}

public sealed class RewardContent
{
    [JsonPropertyName("reward_config")] public ScoreReward rewardConfig = new();
    [JsonPropertyName("tournament")] public TournamentServerConfig? ServerConfig;
}

public sealed class ScoreReward
{
    public List<RewardInfo> reward = [];
}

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
