using System.Text.Json.Serialization;
using Wemble.Board;
using Wemble.Inventory;
using Wemble.LiveOps;

namespace Wemble.Tournaments;

/// <summary>One race: content/data/RocketTournament, or the server's. The short names are the server's.</summary>
public sealed class RocketTournamentConfig
{
    [JsonPropertyName("is_active")] public bool IsActive;
    [JsonPropertyName("create_info")] public TournamentGeneratorInfo GeneratorInfo = null!;
    [JsonPropertyName("collection_info")] public CollectItemInfo CollectInfo = null!;

    /// <summary>So much fills the bar of the gifts.</summary>
    [JsonPropertyName("ms")] public float MaxScore;
    [JsonPropertyName("gift")] public List<RocketTournamentGiftConfig> GiftConfigs = [];
    [JsonPropertyName("ld")] public LeagueInfo Default = new();
    [JsonPropertyName("li")] public List<LeagueInfo> LeagueInfos = [];

    internal bool IsWhole => GeneratorInfo != null && CollectInfo != null;

    /// <summary>Levels count the first kind only.</summary>
    internal ItemType Item => CollectInfo.ItemMustCollect.FirstOrDefault();

    public LeagueInfo FindLeagueInfo(int cat) => LeagueInfos.Find(league => league.CategoryNumber == cat) ?? Default;

    /// <summary>What to write into the configuration of a group of players, so that they get this one.</summary>
    public string GenerateJson() => $"\"rt_config\":{StoredJson.Write(this)}";

    internal ProgressGifts Gifts() => new(RocketTournamentPref.GiftsKey, MaxScore, [.. GiftConfigs.Select(gift => (gift.ScoreAmount, gift.Data))]);
}

public sealed class TournamentGeneratorInfo
{
    /// <summary>The race is for who is beyond it.</summary>
    [JsonPropertyName("sl")] public int StartLevel;
    [JsonPropertyName("tag")] public string TournamentNameTag = "";
    [JsonPropertyName("n")] public int TournamentNumber;

    /// <summary>Unix seconds: the start, the end for the player, and how long the server keeps the table for late claims.</summary>
    [JsonPropertyName("st")] public long StartTime;
    [JsonPropertyName("etl")] public long EndTimeLocal;
    [JsonPropertyName("ets")] public long EndTimeServer;

    /// <summary>Passed on; the three times above decide.</summary>
    [JsonPropertyName("loc_du")] public int LocalDuration;
    [JsonPropertyName("min_local_du")] public int MinLocalDuration;
    [JsonPropertyName("ser_du")] public int ServerDuration;
    [JsonPropertyName("mx")] public int MaxUser;

    /// <summary>How often a player may write their score; a write of 0 counts too.</summary>
    [JsonPropertyName("usc")] public int MaxScore;
    [JsonPropertyName("msuca")] public int MaxUserSize;
    [JsonPropertyName("lmt")] public int Limit = 100;
    [JsonPropertyName("reset")] public string Reset = "* * * * *";
    [JsonPropertyName("op")] public string Operator = "incr";
    [JsonPropertyName("so")] public string Sort = "desc";
    [JsonPropertyName("jr")] public bool JoinRequired = true;
}

public sealed class CollectItemInfo
{
    /// <summary>Passed on: there is always a ticket.</summary>
    [JsonPropertyName("hr")] public bool HasPreRequirment;

    /// <summary>So many make the ticket.</summary>
    [JsonPropertyName("prc")] public int PreRequirmentCount;
    [JsonPropertyName("it")] public List<ItemType> ItemMustCollect = [];
}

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

    /// <summary>In a smaller group nobody rises.</summary>
    [JsonPropertyName("uc")] public int UserCountToShowMoveToUpperLeague;
    [JsonPropertyName("mu")] public int CountOfOpponentMovedToUpperLeage;

    /// <summary>The rank so far above the last of a full group is the first that falls.</summary>
    [JsonPropertyName("md")] public int CountOFOpponentMoveToLowerLeage;
    [JsonPropertyName("r")] public List<RewardData> reward = [];

    public sealed class RewardData : RewardInfo
    {
        [JsonPropertyName("icon")] public int SpriteIndex;
    }
}
