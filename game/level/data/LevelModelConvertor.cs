using Wemble.Board;

namespace Wemble.Level;

/// <summary>Turns a level's description into what the running game uses.</summary>
public static class LevelModelConvertor
{
    /// <summary>From text with the members' full names, as an editor writes it.</summary>
    public static LevelRuntimeModel LoadAndConvertLevelFromJson(string json) => ConvertLevelModel(LevelJson.ReadFullNames(json));

    /// <summary>The same for a level that somebody is to win.</summary>
    /// <exception cref="BrokenLevelException">It has no board, or a try would only cost a heart.</exception>
    public static LevelRuntimeModel ConvertPlayable(LevelModel level)
    {
        var made = ConvertLevelModel(level);
        if (made.NumOfMoves == 0) throw new BrokenLevelException("The level has no moves: write \"mv\": 20.");
        if (made.NumOfMoves + made.TournamentMoveChangeValue <= 0) throw new BrokenLevelException($"The contest takes {-made.TournamentMoveChangeValue} of {made.NumOfMoves} moves: let it take fewer.");
        if (made.LevelTargets.Count == 0 || made.LevelTargets.Exists(target => target.Count <= 0))
            throw new BrokenLevelException("The level needs targets, each with a count \"c\" of 1 or more.");
        if (!made.CellDatas.Exists(cell => cell is { IsCellExist: true, IsSpawnPoint: true })) throw new BrokenLevelException("Nothing ever falls in: write \"is\": true in the top cells.");
        return made;
    }

    /// <exception cref="BrokenLevelException">The level lacks what the board needs, or contradicts itself.</exception>
    public static LevelRuntimeModel ConvertLevelModel(LevelModel level)
    {
        if (level.levelTargetModel is not { } targets) throw new BrokenLevelException("The level has no targets.");
        if (level.SpawnModel is not { } spawn) throw new BrokenLevelException("The level has no spawn lists.");
        if (level.MoveCount < 0) throw new BrokenLevelException("The level has fewer than no moves.");
        if (level.GridColCount < 1 || level.GridRowCount < 1) throw new BrokenLevelException($"No board is {level.GridColCount} by {level.GridRowCount} cells.");
        var made = new LevelRuntimeModel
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
            HorizontalRocketChance = HorizontalChance(spawn),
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
        if (!spawn.SpawnItemModels.Exists(CoreTypeHelper.IsSpwnTypeSolidColor))
            throw new BrokenLevelException("The first-fill list has no plain colour.");
        made.LevelTargets.AddRange(targets.TargetItems.Select(Convert));
        for (int x = 0; x < level.GridColCount; x++)
            for (int y = 0; y < level.GridRowCount; y++)
                made.CellDatas.Add(Convert(CellAt(level, x, y), x, y));
        LargeItems.MakeRoom(made);
        Portals.Check(made);
        return made;
    }

    /// <summary>Anything but Horizontal speaks of upright rockets, Ignore too; the builder then leaves its rockets to chance.</summary>
    static int HorizontalChance(SpwanDataModel spawn) =>
        Math.Clamp(spawn.RocketType == RocketType.Horizontal ? spawn.RocketChance : 100 - spawn.RocketChance, 0, 100);

    static LevelTargetModel Convert(TargetItem target)
    {
        if (CoreTypeHelper.IsSolidColorType(target.Type)) target.Color = (MatchType)(target.Type - ItemType.SolidColorYellow);
        if (target.Type == ItemType.None || !Enum.IsDefined(target.Type) || !Enum.IsDefined(target.Color))
            throw new BrokenLevelException($"Nothing on a board counts for the target {target.Type} {target.Color}.");
        if (target.Color != MatchType.None && !CoreTypeHelper.IsSolidColorType(target.Type) && Pieces.ForTarget(target.Type)?.Coloured == null)
            throw new BrokenLevelException($"The target {target.Type} has no colours: leave out \"mc\".");
        return new(target.Type, target.Color, target.Count);
    }

    static GridCellModel CellAt(LevelModel level, int x, int y)
    {
        if (y >= level.GridRows.Count) throw new BrokenLevelException($"Row {y} is missing: the level says it has {level.GridRowCount} rows.");
        var cells = level.GridRows[y].Cells;
        if (x >= cells.Count) throw new BrokenLevelException($"Row {y} has {cells.Count} cells instead of {level.GridColCount}.");
        return cells[x];
    }

    static RuntimeCellInfo Convert(GridCellModel cell, int x, int y)
    {
        var made = new RuntimeCellInfo
        {
            IsCellExist = cell.HasContent,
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
        if (cell.HasContent) AddContent(made, cell, x, y);
        return made;
    }

    static void AddContent(RuntimeCellInfo made, GridCellModel cell, int x, int y)
    {
        made.HasContent = true;
        made.TileType = CoreTypeHelper.GetLevelTileType(cell.Content)
            ?? throw new BrokenLevelException($"No item can be made of Content {cell.Content} in column {x}, row {y}.");
        made.TileColor = CoreTypeHelper.GetTileColor(cell.ContentColor);
        made.IsContentRandomColor = cell.ContentColor == ContentColor.All;
        made.IsBaseTile = cell.IsBaseTile;
        made.LayerCount = cell.CotentLayer;
        if (cell.HasBaseTile)
        {
            made.HasBaseTile = true;
            made.BaseTileIndexX = cell.BaseTileX;
            made.BaseTileIndexY = cell.BaseTileY;
        }
        if (cell.IsTwoBaseTile)
        {
            made.IsTwoTileBase = true;
            made.DrinkDirection = cell.Direction;
            made.DrinkItemType = cell.CollecteItemType;
            made.DrinkTotalItemCollect = cell.TotalItemCount;
            made.DrinkOrder = cell.ItemOrder;
        }
        made.ContentColors.AddRange(cell.ContentColors.Select(CoreTypeHelper.GetTileColor));
    }
}
