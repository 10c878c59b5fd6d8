using System.Text.Json;
using System.Text.Json.Serialization;
using Wemble.Inventory;

namespace Wemble.LiveOps;

/// <summary>The result of a request to the tournament's server.</summary>
/// <param name="Failure">
/// Why the request failed, for example <see cref="TournamentApi.Banned"/>. Null after a success, and also if the server didn't answer a
/// request for a leaderboard.
/// </param>
public sealed record TournamentAnswer<T>(bool IsOk, T? Data, string? Failure) where T : class;

public sealed class ResponseProfile
{
    public string? username, avatar;
}

/// <summary>The player's score and rank, as the server sends them when the player joins or scores.</summary>
public sealed class ResponseChallengeScore
{
    [JsonPropertyName("score")] public int Score;
    [JsonPropertyName("position")] public int Position;
}

/// <summary>A contest that the player can join or has joined. Its times are Unix seconds.</summary>
public sealed class ResponseChallengeInfo
{
    [JsonPropertyName("name")] public string Name = "";
    [JsonPropertyName("startTime")] public long StartTime;
    [JsonPropertyName("endTime")] public long FinishTime;
    [JsonPropertyName("reward")] public RewardContent RewardContent = new();

    /// <summary>Other members of the reply. The game doesn't use them, but stores them with the rest.</summary>
    [JsonExtensionData] public Dictionary<string, JsonElement>? OtherMembers { get; set; }
}

public sealed class RewardContent
{
    [JsonPropertyName("reward_config")] public ScoreReward rewardConfig = new();
    [JsonPropertyName("tournament")] public TournamentServerConfig? ServerConfig;

    /// <summary>The player's final rank, in the reply to a claim. 0 if the server didn't send it.</summary>
    [JsonPropertyName("position")] public int Position;
}

public sealed class ScoreReward
{
    public List<RewardInfo> reward = [];
}

/// <summary>
/// The dates and prizes of a challenge, in the form in which somebody writes them for a server. The game itself doesn't read it.
/// </summary>
public sealed record TournamentRewardConfigModel(
    DateTimeOffset StartTournament,
    DateTimeOffset EndTournament,
    [property: JsonPropertyName("reward_config")] ScoreReward Reward);

/// <summary>The prize of all ranks from <see cref="MinPos"/> to <see cref="MaxPos"/>, both included.</summary>
public class RewardInfo
{
    [JsonPropertyName("min")] public int MinPos;
    [JsonPropertyName("max")] public int MaxPos;
    [JsonPropertyName("rewardItems")] public List<RewardItem> RewardItems = [];

    public bool Covers(int rank) => rank > 0 && MinPos <= rank && rank <= MaxPos;
}

/// <summary>The contests that the player has joined: ended ones with an unclaimed prize, and running ones.</summary>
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

    /// <summary>The prizes. Only our own server sends them, for games that no longer know the challenge.</summary>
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
