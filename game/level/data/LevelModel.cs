using System.Text.Json.Serialization;

namespace Wemble.Level;

/// <summary>
/// One level as it is stored in files and sent by servers. SAVE: don't change the short keys and the member names, not even their odd
/// spellings. Level files, the remote configuration and cached copies use them. The game doesn't use <see cref="BaseCoinCount"/>,
/// <see cref="MaxTagCount"/>, and the four members that begin with Min.
/// </summary>
public sealed class LevelModel
{
    /// <summary>A note of the level's designer. Not stored.</summary>
    [JsonIgnore] public string? LevelDesc { get; set; }
    [JsonPropertyName("ln")] public int levelNumber { get; set; }
    [JsonPropertyName("ld")] public DifficultyLevel LevelDifficulty { get; set; }
    [JsonPropertyName("ud")] public DifficultyUi UiDifficulty { get; set; }
    [JsonPropertyName("grc")] public int GridRowCount { get; set; } = 9;
    [JsonPropertyName("gcc")] public int GridColCount { get; set; } = 13;
    [JsonPropertyName("mv")] public int MoveCount { get; set; }
    [JsonPropertyName("sc")] public int StarCount { get; set; } = 1;
    [JsonPropertyName("bc")] public int BaseCoinCount { get; set; } = 50;
    [JsonPropertyName("bcm")] public int BaseCoinPerExteraMove { get; set; } = 1;
    [JsonPropertyName("max_tag_count")] public int MaxTagCount { get; set; }
    [JsonPropertyName("tm")] public TargetModel? levelTargetModel { get; set; }
    [JsonPropertyName("sm")] public SpwanDataModel? SpawnModel { get; set; }
    [JsonPropertyName("gr")] public List<RowGridModel> GridRows { get; set; } = [];
    [JsonPropertyName("ht")] public bool HasTutorial { get; set; }
    [JsonPropertyName("ts")] public List<CoreTutorialStep> TutorialSteps { get; set; } = [];
    [JsonPropertyName("mm")] public int MinMatch { get; set; }
    [JsonPropertyName("mrm")] public int MinRocketMatch { get; set; }
    [JsonPropertyName("mbm")] public int MinBombMatch { get; set; }
    [JsonPropertyName("mp")] public int MinPinwheel { get; set; }
    [JsonPropertyName("essi")] public string? LevelStartStepId { get; set; }
    [JsonPropertyName("essn")] public string? LevelStartStepName { get; set; }
    [JsonPropertyName("ecsi")] public string? LevelComplateStepId { get; set; }
    [JsonPropertyName("ecsn")] public string? LevelComplateStepName { get; set; }
    [JsonPropertyName("hdda")] public bool HasDDA { get; set; }
    [JsonPropertyName("ddaes")] public bool HasDDAEasiestLevel { get; set; }
    [JsonPropertyName("ddaesm")] public SpwanDataModel? SpawnModelEasiest { get; set; }
    [JsonPropertyName("ddae")] public bool HasDDAEasyLevel { get; set; }
    [JsonPropertyName("ddaem")] public SpwanDataModel? SpawnModelEasy { get; set; }
    [JsonPropertyName("ddah")] public bool HasDDAHardLevel { get; set; }
    [JsonPropertyName("ddahm")] public SpwanDataModel? SpawnModelHard { get; set; }
    [JsonPropertyName("tom")] public int TournamentMoveChange { get; set; }
}
