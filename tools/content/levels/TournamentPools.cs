namespace Wemble.ContentBuilder;

/// <summary>
/// Checks that the tournament has enough levels. Players who have finished all levels play it. It draws easy, medium and hard levels from
/// three pools; if a pool is too small, the same levels come again and again.
/// </summary>
static class TournamentPools
{
    /// <summary>The first level that the tournament can draw.</summary>
    public const int FirstLevel = 49;

    const int MinLevelsPerPool = 8;

    /// <summary>The names of the pools, as the reported mistakes show them. Authors mark easy levels with <c>easy=yes</c>.</summary>
    const string Easy = "easy (easy=yes)", Medium = "medium", Hard = "hard";

    /// <returns>The name of the pool to which a level belongs.</returns>
    public static string PoolOf(LevelDraft level)
    {
        if (level.ShownDifficulty is ShownDifficulty.Difficult or ShownDifficulty.Super) return Hard;
        return level.IsEasy ? Easy : Medium;
    }

    /// <summary>Reports pools with too few levels.</summary>
    /// <param name="pools">The pool of each level, from <see cref="FirstLevel"/> on.</param>
    public static IEnumerable<string> Faults(int lastLevel, IReadOnlyList<string> pools)
    {
        if (lastLevel < FirstLevel) yield break;
        foreach (string pool in (string[])[Easy, Medium, Hard])
        {
            int count = pools.Count(poolOfLevel => poolOfLevel == pool);
            if (count < MinLevelsPerPool)
                yield return $"the tournament needs {MinLevelsPerPool} {pool} levels from level {FirstLevel} on, and there are {count}";
        }
    }
}
