using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>
/// The boards of one game, step by step, as a certain seed makes them. Level designers write games down in this format; the game itself
/// doesn't read it.
/// </summary>
public sealed record SeedAllocationLevelData(string SeedName, int LevelNumber, LevelModel LevelModel, List<SeedStepData> SeedStepDatas);

public sealed record SeedStepData(List<SeedRow> Rows);

public sealed record SeedRow(List<SeedCell> Cells);

public sealed record SeedCell(int X, int Y, ContentType ContentType, ContentColor ContentColor, CoverType CoverType);
