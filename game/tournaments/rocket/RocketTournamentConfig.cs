using System.Text.Json.Serialization;
using Wemble.Board;
using Wemble.Inventory;
using Wemble.LiveOps;

namespace Wemble.Tournaments;

/// <summary>
/// The configuration of a race, from content/data/RocketTournament or from the server. The server defines the short names.
/// </summary>
public sealed class RocketTournamentConfig
{
    [JsonPropertyName("is_active")] public bool IsActive;
    [JsonPropertyName("create_info")] public TournamentGeneratorInfo GeneratorInfo = null!;
    [JsonPropertyName("collection_info")] public CollectItemInfo CollectInfo = null!;

    /// <summary>The score at which the gift bar is full.</summary>
    [JsonPropertyName("ms")] public float MaxScore;
    [JsonPropertyName("gift")] public List<RocketTournamentGiftConfig> GiftConfigs = [];
    [JsonPropertyName("ld")] public LeagueInfo Default = new();
    [JsonPropertyName("li")] public List<LeagueInfo> LeagueInfos = [];

    internal bool IsComplete => GeneratorInfo != null && CollectInfo != null;

    /// <summary>The item that players collect. Only the first one in the list counts.</summary>
    internal ItemType Item => CollectInfo.ItemMustCollect.FirstOrDefault();

    public LeagueInfo FindLeagueInfo(int number) => LeagueInfos.Find(league => league.CategoryNumber == number) ?? Default;

    /// <summary>Returns this configuration as JSON. It can be pasted into the server's configuration for a cohort.</summary>
    public string GenerateJson() => $"\"rt_config\":{StoredJson.Write(this)}";

    internal ProgressGifts Gifts() =>
        new(RocketTournamentPref.GiftsKey, MaxScore, [.. GiftConfigs.Select(gift => (gift.ScoreAmount, gift.Data))]);
}

/// <summary>The race's times, and the settings with which the server creates its groups.</summary>
public sealed class TournamentGeneratorInfo
{
    /// <summary>Players must be past this level to take part.</summary>
    [JsonPropertyName("sl")] public int StartLevel;
    [JsonPropertyName("tag")] public string TournamentNameTag = "";
    [JsonPropertyName("n")] public int TournamentNumber;

    /// <summary>
    /// Times in seconds since 1970: the start, the end for players, and until when the server keeps the ranking for late claims.
    /// </summary>
    [JsonPropertyName("st")] public long StartTime;
    [JsonPropertyName("etl")] public long EndTimeLocal;
    [JsonPropertyName("ets")] public long EndTimeServer;

    /// <summary>The game doesn't use these durations. It uses the three times above.</summary>
    [JsonPropertyName("loc_du")] public int LocalDuration;
    [JsonPropertyName("min_local_du")] public int MinLocalDuration;
    [JsonPropertyName("ser_du")] public int ServerDuration;
    [JsonPropertyName("mx")] public int MaxUser;

    /// <summary>How often a player may send their score. Our own server doesn't count a score of 0.</summary>
    [JsonPropertyName("usc")] public int MaxScore;
    [JsonPropertyName("msuca")] public int MaxUserSize;
    [JsonPropertyName("lmt")] public int Limit = 100;
    [JsonPropertyName("reset")] public string Reset = "* * * * *";
    [JsonPropertyName("op")] public string Operator = "incr";
    [JsonPropertyName("so")] public string Sort = "desc";
    [JsonPropertyName("jr")] public bool JoinRequired = true;
}

/// <summary>Which items players collect in levels, for the ticket and for the race.</summary>
public sealed class CollectItemInfo
{
    /// <summary>The game doesn't use this: players always need a ticket.</summary>
    [JsonPropertyName("hr")] public bool HasPreRequirment;

    /// <summary>How many items fill the ticket.</summary>
    [JsonPropertyName("prc")] public int PreRequirmentCount;
    [JsonPropertyName("it")] public List<ItemType> ItemMustCollect = [];
}

/// <summary>A gift on the progress bar, which the player gets when they reach a score.</summary>
public sealed class RocketTournamentGiftConfig
{
    [JsonPropertyName("s")] public int ScoreAmount;
    [JsonPropertyName("pd")] public RewardProgressData Data = new();
}

public sealed class LeagueInfo
{
    [JsonPropertyName("name")] public string? Name;
    [JsonPropertyName("desc")] public string? Desc;
    [JsonPropertyName("tag")] public string? TagName;
    [JsonPropertyName("title")] public string Title = "";
    [JsonPropertyName("title_fa")] public string TitleFa = "";
    [JsonPropertyName("cat")] public int CategoryNumber;

    /// <summary>
    /// Nobody moves up in a group with fewer players than this. In groups with more players than this, the ranking also highlights the
    /// players who move up.
    /// </summary>
    [JsonPropertyName("uc")] public int UserCountToShowMoveToUpperLeague;
    [JsonPropertyName("mu")] public int CountOfOpponentMovedToUpperLeage;

    /// <summary>In a full group, the player on the last rank moves down, and so do this many players above them.</summary>
    [JsonPropertyName("md")] public int CountOFOpponentMoveToLowerLeage;
    [JsonPropertyName("r")] public List<RewardData> reward = [];

    public sealed class RewardData : RewardInfo
    {
        [JsonPropertyName("icon")] public int SpriteIndex;
    }
}
