namespace Wemble.Passes;

public enum SeasonPassTries { One = 0, MoreThanOne = 1, Custom = 2 }

/// <summary>A row of a pass's table of medals. SAVE: the names are the server's.</summary>
public sealed class SeasonPassTableItem
{
    public const int AnyTry = 100000;

    public DifficultyUi levelDifficulty;
    public SeasonPassTries tries;
    public int maxTry = 1;
    public int medalCount;

    /// <summary>The narrowest row that fits counts. A win never brings nothing.</summary>
    public static int GetPointRewardFromTable(IEnumerable<SeasonPassTableItem> table, int tries, DifficultyUi difficulty) =>
        table.Where(row => row.levelDifficulty == difficulty && row.maxTry >= tries).MinBy(row => row.maxTry) is { medalCount: > 0 } row ? row.medalCount : 1;
}
