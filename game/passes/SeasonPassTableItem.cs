namespace Wemble.Passes;

public enum SeasonPassTries { One = 0, MoreThanOne = 1, Custom = 2 }

/// <summary>
/// A row of a pass's table of medals: how many medals a level of this difficulty gives if it is won within <see cref="maxTry"/> tries.
/// SAVE: don't rename, because the server uses these names.
/// </summary>
public sealed class SeasonPassTableItem
{
    public const int AnyTry = 100000;

    public DifficultyUi levelDifficulty;
    public SeasonPassTries tries;  // in the season's table, SeasonPassConfig.Init sets maxTry from this
    public int maxTry = 1;
    public int medalCount;

    /// <summary>
    /// How many medals a win gives. Of all rows that fit, the one with the lowest maxTry counts. A win always gives at least 1 medal.
    /// </summary>
    public static int GetPointRewardFromTable(IEnumerable<SeasonPassTableItem> table, int tries, DifficultyUi difficulty)
    {
        var fittingRows = table.Where(row => row.levelDifficulty == difficulty && row.maxTry >= tries);
        var best = fittingRows.MinBy(row => row.maxTry);
        return Math.Max(1, best?.medalCount ?? 1);
    }
}
