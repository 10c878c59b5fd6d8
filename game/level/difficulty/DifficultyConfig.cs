using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>
/// When levels become easier or harder for a player. Read from content/data/DifficultyConfig.json, unless the server sends its own.
/// SAVE: don't change the JSON names.
/// </summary>
public sealed class DifficultyConfig
{
    [JsonPropertyName("is_active")] public bool IsActive { get; set; }

    /// <summary>How many wins in a row make the next level harder.</summary>
    [JsonPropertyName("win_count")] public int WinCount { get; set; }

    /// <summary>How many losses make a level easier, for each range of levels.</summary>
    [JsonPropertyName("level_info")] public List<DifficultyLevelInfo> LevelInfos { get; set; } = [];

    // The same two settings for levels during a hot streak, and for levels of a tournament.
    [JsonPropertyName("hot_streak_win")] public int HotStreakWin { get; set; }
    [JsonPropertyName("hot_streak")] public List<DifficultyLevelInfo> HotStreak { get; set; } = [];
    [JsonPropertyName("tournament_win")] public int TournamentWin { get; set; }
    [JsonPropertyName("tournament")] public List<DifficultyLevelInfo> Tournament { get; set; } = [];

    public static DifficultyConfig Current =>
        ABTestRepository.DDAConfig.Read<DifficultyConfig>() ?? Run.Current.Get<Assets>().Load<DifficultyConfig>("data/DifficultyConfig")!;

    /// <summary>The text to put into a cohort's configuration on the server, so that its players get these settings.</summary>
    public string GenerateJson() => $"\"core_dda\":{StoredJson.Write(this)}";

    /// <summary>Finds how many losses make this level easier. The usual numbers count where a hot streak or tournament has none.</summary>
    public DifficultyLevelInfo? FindDifficultyForLevel(int level, bool isHotStreakActive, bool isTournament)
    {
        DifficultyLevelInfo? found = null;
        if (isHotStreakActive) found = FindRange(HotStreak, level);
        if (found == null && isTournament) found = FindRange(Tournament, level);
        return found ?? FindRange(LevelInfos, level);
    }

    static DifficultyLevelInfo? FindRange(List<DifficultyLevelInfo> ranges, int level) =>
        ranges.Find(range => range.minLevel <= level && level <= range.maxLevel);

    /// <summary>How many wins in a row make the next level harder.</summary>
    public int GetPropareWinCount(bool isHotStreakActive, bool isTournament)
    {
        if (isHotStreakActive) return HotStreakWin;
        return isTournament ? TournamentWin : WinCount;
    }
}

/// <summary>The settings for a range of levels. The first and the last level belong to the range.</summary>
public sealed class DifficultyLevelInfo
{
    [JsonPropertyName("minl")] public int minLevel { get; set; }
    [JsonPropertyName("maxl")] public int maxLevel { get; set; }
    [JsonPropertyName("difT")] public List<DiffType> DiffTypes { get; set; } = [];

    public DiffType? FindDifficultyType(DifficultyLevel difficulty) => DiffTypes.Find(type => type.DifficultyLevel == difficulty);
}

/// <summary>
/// How often the player must lose a level of this difficulty before it becomes easier. The number is drawn between the minimum and the
/// maximum, without the maximum itself. Round 1 is the first time that the level becomes easier, round 2 every later time.
/// </summary>
public sealed class DiffType
{
    [JsonPropertyName("difL")] public DifficultyLevel DifficultyLevel { get; set; }
    [JsonPropertyName("minr1")] public int minRound1 { get; set; } = 1;
    [JsonPropertyName("maxr1")] public int maxRound1 { get; set; } = 1;
    [JsonPropertyName("minr2")] public int minRound2 { get; set; } = 1;
    [JsonPropertyName("maxr2")] public int maxRound2 { get; set; } = 1;

    /// <summary>While the player has infinite hearts, all four numbers are multiplied by this.</summary>
    [JsonPropertyName("mul")] public float multiplier { get; set; } = 1;
}
