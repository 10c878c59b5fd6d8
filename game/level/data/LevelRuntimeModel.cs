namespace Wemble.Level;

/// <summary>A level as the running game uses it, made from a <see cref="LevelModel"/> at each start.</summary>
public sealed class LevelRuntimeModel
{
    public DifficultyLevel Difficulty { get; set; }

    /// <summary>As the player sees it: a contest has its own.</summary>
    public DifficultyUi DifficultyUi { get; set; }

    /// <summary>By which the passes give their medals.</summary>
    public DifficultyUi BoardDifficulty { get; init; }
    public int NumOfMoves { get; set; }
    public int Row { get; set; }
    public int Col { get; set; }
    public int BaseCoinCount { get; set; } = 20;
    public int BaseCoinPerExteraMove { get; set; } = 1;
    public int StarCount { get; set; } = 1;
    public List<LevelTargetModel> LevelTargets { get; } = [];
    public List<SpawnItemModel> SpawnItemTileInfos { get; set; } = [];
    public List<SpawnItemModel> RuntimeSpawnItem { get; set; } = [];
    public RocketType RocketType { get; set; }

    /// <summary>Percent.</summary>
    public int HorizontalRocketChance { get; set; } = 50;

    /// <summary>Column by column: column x, row y is at x * <see cref="Row"/> + y. Row 0 is the top one.</summary>
    public List<RuntimeCellInfo> CellDatas { get; } = [];
    public bool HasTutorial { get; set; }
    public List<CoreTutorialStep> TutorialSteps { get; set; } = [];
    public int LevelNumber { get; set; }
    public string? LevelStartStepId { get; set; }
    public string? LevelStartStepName { get; set; }
    public string? LevelComplateStepId { get; set; }
    public string? LevelComplateStepName { get; set; }
    public bool isDDaActive { get; set; } = true;
    public bool HasDDAEasyRound1 { get; set; }
    public SpwanDataModel? SpawnModelEasyRound1 { get; set; }
    public bool HasDDAEasyRound2 { get; set; }
    public SpwanDataModel? SpawnModelEasyRound2 { get; set; }
    public bool HasDDAHardLevel { get; set; }
    public SpwanDataModel? SpawnModelHard { get; set; }
    public int TournamentMoveChangeValue { get; set; }
    public int MaxTagCount { get; set; }

    /// <summary>Null outside the board.</summary>
    public RuntimeCellInfo? CellAt(int x, int y) => x >= 0 && x < Col && y >= 0 && y < Row ? CellDatas[x * Row + y] : null;

    /// <summary>The move budget, everywhere in the level. The server's own numbers don't count in tournaments.</summary>
    public int GetLevelMove(LevelManager level) =>
        !level.IsTournamentMode() && ABTestRepository.LevelMove.Get<int?>(LevelNumber) is int moves and > 0 ? moves : NumOfMoves;

    public List<SpawnItemModel> GetInitSpawnInfo(LevelManager level) =>
        FromServer(level) is { HasInitItem: true, InitSpawnItemModels: var list } && list.Exists(CoreTypeHelper.IsSpwnTypeSolidColor) ? list : SpawnItemTileInfos;

    public List<SpawnItemModel> GetRuntimeSpawnInfo(LevelManager level) =>
        FromServer(level) is { HasRuntimeItem: true, RuntimeSpawnItems: { Count: > 0 } list } ? list
        : RuntimeSpawnItem.Count > 0 ? RuntimeSpawnItem
        : GetInitSpawnInfo(level);

    RemoteDifficulty? FromServer(LevelManager level) =>
        level.IsTournamentMode() ? null : ABTestRepository.LevelDifficulty.Get<RemoteDifficulty>(LevelNumber);

    public bool GetDDAEasyRound1(LevelManager level) => EasingFromServer(level)?.HasDDAEasy1 ?? HasDDAEasyRound1;
    public bool GetDDAEasyRound2(LevelManager level) => EasingFromServer(level)?.HasDDAEasy2 ?? HasDDAEasyRound2;
    public bool GetDDAHardLevel(LevelManager level) => EasingFromServer(level)?.HasDDAHardLevel ?? HasDDAHardLevel;

    RemoteEasing? EasingFromServer(LevelManager level) =>
        level.IsTournamentMode() ? null : ABTestRepository.LevelDDA.Get<RemoteEasing>(LevelNumber);
}
