using Wemble.Board;

namespace Wemble.Level;

/// <summary>Converts a level from the form of level files to the form that the running game uses, and checks it.</summary>
public static class LevelModelConvertor
{
    /// <param name="json">A level with the full names of the members, as level editors write it.</param>
    public static LevelRuntimeModel LoadAndConvertLevelFromJson(string json) => ConvertLevelModel(LevelJson.ReadFullNames(json));

    /// <summary>Converts a level for players. Also checks that the level can be won.</summary>
    /// <exception cref="BrokenLevelException">The level can't be built, or it can't be won.</exception>
    public static LevelRuntimeModel ConvertPlayable(LevelModel level)
    {
        var result = ConvertLevelModel(level);
        if (result.NumOfMoves == 0) throw new BrokenLevelException("The level has no moves: write \"mv\": 20.");

        int movesInTournament = result.NumOfMoves + result.TournamentMoveChangeValue;
        if (movesInTournament <= 0)
            throw new BrokenLevelException(
                $"The contest takes {-result.TournamentMoveChangeValue} of {result.NumOfMoves} moves: let it take fewer.");

        if (result.LevelTargets.Count == 0 || result.LevelTargets.Exists(target => target.Count <= 0))
            throw new BrokenLevelException("The level needs targets, each with a count \"c\" of 1 or more.");

        if (!result.CellDatas.Exists(cell => cell is { IsCellExist: true, IsSpawnPoint: true }))
            throw new BrokenLevelException("Nothing ever falls in: write \"is\": true in the top cells.");
        return result;
    }

    /// <exception cref="BrokenLevelException">The level can't be built, because something is missing or contradictory.</exception>
    public static LevelRuntimeModel ConvertLevelModel(LevelModel level)
    {
        var targets = level.levelTargetModel;
        if (targets == null) throw new BrokenLevelException("The level has no targets.");
        var spawn = level.SpawnModel;
        if (spawn == null) throw new BrokenLevelException("The level has no spawn lists.");
        if (level.MoveCount < 0) throw new BrokenLevelException("The level has fewer than no moves.");
        if (level.GridColCount < 0 || level.GridRowCount < 0)
            throw new BrokenLevelException($"No board is {level.GridColCount} by {level.GridRowCount} cells.");
        if (!spawn.SpawnItemModels.Exists(CoreTypeHelper.IsSpwnTypeSolidColor))
            throw new BrokenLevelException("The first-fill list has no plain colour.");

        var result = new LevelRuntimeModel
        {
            StarCount = level.StarCount,
            Difficulty = level.LevelDifficulty,
            DifficultyUi = level.UiDifficulty,
            BoardDifficulty = level.UiDifficulty,
            LevelNumber = level.levelNumber,
            NumOfMoves = level.MoveCount,
            Row = level.GridRowCount,
            Col = level.GridColCount,
            MaxTagCount = level.MaxTagCount,
            BaseCoinCount = level.BaseCoinCount,
            BaseCoinPerExteraMove = level.BaseCoinPerExteraMove,
            SpawnItemTileInfos = spawn.SpawnItemModels,
            RuntimeSpawnItem = spawn.RuntimeSpawnItems,
            RocketType = spawn.RocketType,
            HorizontalRocketChance = HorizontalRocketChance(spawn),
            HasTutorial = level.HasTutorial,
            TutorialSteps = level.TutorialSteps,
            LevelComplateStepId = level.LevelComplateStepId,
            LevelComplateStepName = level.LevelComplateStepName,
            LevelStartStepId = level.LevelStartStepId,
            LevelStartStepName = level.LevelStartStepName,
            isDDaActive = level.HasDDA,
            HasDDAEasyRound1 = level.HasDDAEasiestLevel,
            SpawnModelEasyRound1 = level.SpawnModelEasiest,
            HasDDAEasyRound2 = level.HasDDAEasyLevel,
            SpawnModelEasyRound2 = level.SpawnModelEasy,
            HasDDAHardLevel = level.HasDDAHardLevel,
            SpawnModelHard = level.SpawnModelHard,
            TournamentMoveChangeValue = level.TournamentMoveChange,
        };
        result.LevelTargets.AddRange(targets.TargetItems.Select(ConvertTarget));
        for (int x = 0; x < level.GridColCount; x++)
            for (int y = 0; y < level.GridRowCount; y++)
                result.CellDatas.Add(ConvertCell(CellAt(level, x, y), x, y));
        LargeItems.MakeRoom(result);
        Portals.Check(result);
        return result;
    }

    /// <summary>
    /// Returns how many of the new rockets are horizontal, in percent. Level files store the percentage for the direction in
    /// <see cref="RocketType"/>. If that is Ignore, the result isn't used.
    /// </summary>
    static int HorizontalRocketChance(SpwanDataModel spawn)
    {
        int chance = spawn.RocketType == RocketType.Horizontal ? spawn.RocketChance : 100 - spawn.RocketChance;
        return Math.Clamp(chance, 0, 100);
    }

    static LevelTargetModel ConvertTarget(TargetItem target)
    {
        bool isPlainTile = CoreTypeHelper.IsSolidColorType(target.Type);
        if (isPlainTile) target.Color = CoreTypeHelper.ColourOfPlainTile(target.Type);

        if (target.Type == ItemType.None || !Enum.IsDefined(target.Type) || !Enum.IsDefined(target.Color))
            throw new BrokenLevelException($"Nothing on a board counts for the target {target.Type} {target.Color}.");

        const string colourInLevelFile = "mc";
        bool canHaveColour = isPlainTile || Pieces.ForTarget(target.Type)?.Coloured != null;
        if (target.Color != MatchType.None && !canHaveColour)
            throw new BrokenLevelException($"The target {target.Type} has no colours: leave out \"{colourInLevelFile}\".");
        return new(target.Type, target.Color, target.Count);
    }

    static GridCellModel CellAt(LevelModel level, int x, int y)
    {
        if (y >= level.GridRows.Count)
            throw new BrokenLevelException($"Row {y} is missing: the level says it has {level.GridRowCount} rows.");
        var cells = level.GridRows[y].Cells;
        if (x >= cells.Count) throw new BrokenLevelException($"Row {y} has {cells.Count} cells instead of {level.GridColCount}.");
        return cells[x];
    }

    static RuntimeCellInfo ConvertCell(GridCellModel cell, int x, int y)
    {
        var result = new RuntimeCellInfo
        {
            IsCellExist = cell.HasContent,  // in level files, a cell without content is a hole in the board
            IsSpawnPoint = cell.IsSpawner,
            HasCustomSpawData = cell.HasCustomSpawnData,
            SpawnData = cell.SpawnItemModels,
            SpawnHintType = cell.SpawnHintType,
            HasSpawnHint = cell.HasSpawnHint,
            IsExitPoint = cell.IsExitPoint,
            HasGroup = cell.HasGroupId,
            GroupId = cell.GroupId,
            IsPortalExitPoint = cell.IsPortalExitPoint,
            PortalEnterX = cell.PortalEntryPointX,
            PortalEnterY = cell.PortalEntryPointY,
            HasCover = cell.CoverType != CoverType.None,
            CoverType = cell.CoverType,
        };
        if (cell.HasContent) AddContent(result, cell, x, y);
        return result;
    }

    static void AddContent(RuntimeCellInfo result, GridCellModel cell, int x, int y)
    {
        result.HasContent = true;
        result.TileType = CoreTypeHelper.GetLevelTileType(cell.Content)
            ?? throw new BrokenLevelException($"No item can be made of Content {cell.Content} in column {x}, row {y}.");
        result.TileColor = CoreTypeHelper.GetTileColor(cell.ContentColor);
        result.IsContentRandomColor = cell.ContentColor == ContentColor.All;
        result.LayerCount = cell.CotentLayer;
        AddBaseTile(result, cell);
        bool isBottle = cell.IsTwoBaseTile;
        if (isBottle) AddBottle(result, cell);
        result.ContentColors.AddRange(cell.ContentColors.Select(CoreTypeHelper.GetTileColor));  // the balls in a basket of yarn
    }

    /// <summary>A large item covers several cells. One of them, the base tile, describes it. The others say where that one is.</summary>
    static void AddBaseTile(RuntimeCellInfo result, GridCellModel cell)
    {
        result.IsBaseTile = cell.IsBaseTile;
        if (!cell.HasBaseTile) return;
        result.HasBaseTile = true;
        result.BaseTileIndexX = cell.BaseTileX;
        result.BaseTileIndexY = cell.BaseTileY;
    }

    static void AddBottle(RuntimeCellInfo result, GridCellModel cell)
    {
        result.IsTwoTileBase = true;  // a bottle covers two cells
        result.DrinkDirection = cell.Direction;
        result.DrinkItemType = cell.CollecteItemType;
        result.DrinkTotalItemCollect = cell.TotalItemCount;
        result.DrinkOrder = cell.ItemOrder;
    }
}
