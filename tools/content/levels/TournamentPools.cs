namespace Wemble.ContentBuilder;

/// <summary>
/// Checks that the tournament has enough levels. Players who have finished all levels play it. It draws easy, medium and hard levels from
/// three pools; if a pool is too small, the same levels come again and again.
/// </summary>
static class TournamentPools
{
    /// <summary>Earlier levels aren't played in the tournament.</summary>
    public const int FirstLevel = 49;

    const int MinLevels = 8;
    const string Easy = "easy (easy=yes)", Medium = "medium", Hard = "hard";

    /// <returns>The name of the pool to which a level belongs.</returns>
    public static string PoolOf(LevelDraft level)
    {
        if (level.ShownDifficulty is ShownDifficulty.Difficult or ShownDifficulty.Super) return Hard;
        return level.IsEasy ? Easy : Medium;
    }

    /// <summary>The tournament takes its levels from three pools: easy, medium and hard ones. Reports pools with too few levels.</summary>
    /// <param name="pools">The pool of each level, from <see cref="FirstLevel"/> on.</param>
    public static IEnumerable<string> Faults(int lastLevel, IReadOnlyList<string> pools)
    {
        if (lastLevel < FirstLevel) yield break;
        foreach (string pool in (string[])[Easy, Medium, Hard])
        {
            int count = pools.Count(poolOfLevel => poolOfLevel == pool);
            if (count < MinLevels)
                yield return $"the tournament needs {MinLevels} {pool} levels from level {FirstLevel} on, and there are {count}";
        }
    }
}
