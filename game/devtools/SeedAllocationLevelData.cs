using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>A level as one seed deals it, step by step: the form in which designers write down a game. Nothing plays it back.</summary>
public sealed record SeedAllocationLevelData(string SeedName, int LevelNumber, LevelModel LevelModel, List<SeedStepData> SeedStepDatas);

public sealed record SeedStepData(List<SeedRow> Rows);

public sealed record SeedRow(List<SeedCell> Cells);

public sealed record SeedCell(int X, int Y, ContentType ContentType, ContentColor ContentColor, CoverType CoverType);
