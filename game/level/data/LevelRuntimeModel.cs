namespace Wemble.Level;

/// <summary>A level in the form that the running game uses. Made from a <see cref="LevelModel"/> each time a level starts.</summary>
public sealed class LevelRuntimeModel
{
    public DifficultyLevel Difficulty { get; set; }

    /// <summary>The difficulty that the player sees. A tournament can change it.</summary>
    public DifficultyUi DifficultyUi { get; set; }

    /// <summary>The difficulty in the level file. The medals of the passes depend on it, also in a tournament.</summary>
    public DifficultyUi BoardDifficulty { get; init; }
    public int NumOfMoves { get; set; }
    public int Row { get; set; }
    public int Col { get; set; }
    public int BaseCoinCount { get; set; } = 20;
    public int BaseCoinPerExteraMove { get; set; } = 1;
    public int StarCount { get; set; } = 1;
    public List<LevelTargetModel> LevelTargets { get; } = [];

    /// <summary>The level's own list for the start. Use <see cref="GetInitSpawnInfo"/>, because the server can replace it.</summary>
    public List<SpawnItemModel> SpawnItemTileInfos { get; set; } = [];

    /// <summary>The level's own list for items that fall in later. Use <see cref="GetRuntimeSpawnInfo"/>.</summary>
    public List<SpawnItemModel> RuntimeSpawnItem { get; set; } = [];
    public RocketType RocketType { get; set; }

    /// <summary>How many of the new rockets are horizontal, in percent.</summary>
    public int HorizontalRocketChance { get; set; } = 50;

    /// <summary>
    /// All cells, column by column: the cell in column x and row y has the index x * <see cref="Row"/> + y. Row 0 is at the top.
    /// </summary>
    public List<RuntimeCellInfo> CellDatas { get; } = [];
    public bool HasTutorial { get; set; }
    public List<CoreTutorialStep> TutorialSteps { get; set; } = [];
    public int LevelNumber { get; set; }
    public string? LevelStartStepId { get; set; }
    public string? LevelStartStepName { get; set; }
    public string? LevelComplateStepId { get; set; }
    public string? LevelComplateStepName { get; set; }

    /// <summary>Whether the dynamic difficulty (DDA) may make this level easier or harder.</summary>
    public bool isDDaActive { get; set; } = true;
    public bool HasDDAEasyRound1 { get; set; }
    public SpwanDataModel? SpawnModelEasyRound1 { get; set; }
    public bool HasDDAEasyRound2 { get; set; }
    public SpwanDataModel? SpawnModelEasyRound2 { get; set; }
    public bool HasDDAHardLevel { get; set; }
    public SpwanDataModel? SpawnModelHard { get; set; }
    public int TournamentMoveChangeValue { get; set; }
    public int MaxTagCount { get; set; }

    /// <returns>Null if the position is outside the board.</returns>
    public RuntimeCellInfo? CellAt(int x, int y)
    {
        bool isInside = x >= 0 && x < Col && y >= 0 && y < Row;
        return isInside ? CellDatas[x * Row + y] : null;
    }

    /// <summary>
    /// How many moves the player gets, without <see cref="TournamentMoveChangeValue"/>. Outside tournaments, the server can set it.
    /// </summary>
    public int GetLevelMove(LevelManager level)
    {
        if (level.IsTournamentMode()) return NumOfMoves;
        int? movesFromServer = ABTestRepository.LevelMove.Get<int?>(LevelNumber);
        return movesFromServer > 0 ? movesFromServer.Value : NumOfMoves;
    }

    /// <summary>The spawn list for the start of the level. A list from the server is used only if it has plain tiles.</summary>
    public List<SpawnItemModel> GetInitSpawnInfo(LevelManager level)
    {
        var fromServer = SpawnListsFromServer(level);
        if (fromServer is not { HasInitItem: true }) return SpawnItemTileInfos;
        bool hasPlainTiles = fromServer.InitSpawnItemModels.Exists(CoreTypeHelper.IsSpwnTypeSolidColor);
        return hasPlainTiles ? fromServer.InitSpawnItemModels : SpawnItemTileInfos;
    }

    /// <summary>The spawn list for items that fall in during play: the server's, the level's, or else the list for the start.</summary>
    public List<SpawnItemModel> GetRuntimeSpawnInfo(LevelManager level)
    {
        var fromServer = SpawnListsFromServer(level);
        if (fromServer is { HasRuntimeItem: true, RuntimeSpawnItems.Count: > 0 }) return fromServer.RuntimeSpawnItems;
        return RuntimeSpawnItem.Count > 0 ? RuntimeSpawnItem : GetInitSpawnInfo(level);
    }

    /// <returns>Null in tournaments, and if the server has sent nothing for this level.</returns>
    RemoteSpawnLists? SpawnListsFromServer(LevelManager level) =>
        level.IsTournamentMode() ? null : ABTestRepository.LevelDifficulty.Get<RemoteSpawnLists>(LevelNumber);

    // Whether the dynamic difficulty may use the easier or harder spawn lists of this level.
    public bool GetDDAEasyRound1(LevelManager level) => DynamicDifficultyFromServer(level)?.HasDDAEasy1 ?? HasDDAEasyRound1;
    public bool GetDDAEasyRound2(LevelManager level) => DynamicDifficultyFromServer(level)?.HasDDAEasy2 ?? HasDDAEasyRound2;
    public bool GetDDAHardLevel(LevelManager level) => DynamicDifficultyFromServer(level)?.HasDDAHardLevel ?? HasDDAHardLevel;

    /// <returns>Null in tournaments, and if the server has sent nothing for this level.</returns>
    RemoteDynamicDifficulty? DynamicDifficultyFromServer(LevelManager level) =>
        level.IsTournamentMode() ? null : ABTestRepository.LevelDDA.Get<RemoteDynamicDifficulty>(LevelNumber);
}
