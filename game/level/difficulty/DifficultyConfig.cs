using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>When levels get easier or harder: content/data/DifficultyConfig.json, or what the server says. SAVE: the member names.</summary>
public sealed class DifficultyConfig
{
    [JsonPropertyName("is_active")] public bool IsActive { get; set; }

    /// <summary>Wins in a row that make the next level hard.</summary>
    [JsonPropertyName("win_count")] public int WinCount { get; set; }
    [JsonPropertyName("level_info")] public List<DifficultyLevelInfo> LevelInfos { get; set; } = [];
    [JsonPropertyName("hot_streak_win")] public int HotStreakWin { get; set; }
    [JsonPropertyName("hot_streak")] public List<DifficultyLevelInfo> HotStreak { get; set; } = [];
    [JsonPropertyName("tournament_win")] public int TournamentWin { get; set; }
    [JsonPropertyName("tournament")] public List<DifficultyLevelInfo> Tournament { get; set; } = [];

    public static DifficultyConfig Current =>
        ABTestRepository.DDAConfig.Read<DifficultyConfig>() ?? Run.Current.Get<Assets>().Load<DifficultyConfig>("data/DifficultyConfig")!;

    /// <summary>What to write into the configuration of a group of players, so that they get this one.</summary>
    public string GenerateJson() => $"\"core_dda\":{StoredJson.Write(this)}";

    public DifficultyLevelInfo? FindDifficultyForLevel(int level, bool isHotStreakActive, bool isTournament) =>
        (isHotStreakActive ? Find(HotStreak, level) : null) ?? (isTournament ? Find(Tournament, level) : null) ?? Find(LevelInfos, level);

    static DifficultyLevelInfo? Find(List<DifficultyLevelInfo> ranges, int level) => ranges.Find(range => range.minLevel <= level && level <= range.maxLevel);

    public int GetPropareWinCount(bool isHotStreakActive, bool isTournament) => isHotStreakActive ? HotStreakWin : isTournament ? TournamentWin : WinCount;
}

/// <summary>A range of levels, both ends counted in.</summary>
public sealed class DifficultyLevelInfo
{
    [JsonPropertyName("minl")] public int minLevel { get; set; }
    [JsonPropertyName("maxl")] public int maxLevel { get; set; }
    [JsonPropertyName("difT")] public List<DiffType> DiffTypes { get; set; } = [];

    public DiffType? FindDifficultyType(DifficultyLevel difficulty) => DiffTypes.Find(type => type.DifficultyLevel == difficulty);
}

/// <summary>How many losses a level of this kind needs before it gets easier. A bound above is never drawn itself.</summary>
public sealed class DiffType
{
    [JsonPropertyName("difL")] public DifficultyLevel DifficultyLevel { get; set; }
    [JsonPropertyName("minr1")] public int minRound1 { get; set; } = 1;
    [JsonPropertyName("maxr1")] public int maxRound1 { get; set; } = 1;
    [JsonPropertyName("minr2")] public int minRound2 { get; set; } = 1;
    [JsonPropertyName("maxr2")] public int maxRound2 { get; set; } = 1;

    /// <summary>On the bounds while hearts are endless.</summary>
    [JsonPropertyName("mul")] public float multiplier { get; set; } = 1;
}
