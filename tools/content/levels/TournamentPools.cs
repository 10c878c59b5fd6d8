namespace Wemble.ContentBuilder;

/// <summary>The contest after the last level draws its boards from three pools. With too few in one, the same boards come all the time.</summary>
static class TournamentPools
{
    public const int FirstLevel = 49;
    const int Least = 8;
    const string Easy = "easy (easy=yes)", Medium = "medium", Hard = "hard";

    public static string Of(LevelDraft level) => level.Looks is Looks.Difficult or Looks.Super ? Hard : level.IsEasy ? Easy : Medium;

    /// <param name="pools">Of each level from <see cref="FirstLevel"/> on.</param>
    public static IEnumerable<string> Faults(int lastLevel, IReadOnlyList<string> pools) =>
        from pool in lastLevel < FirstLevel ? [] : (string[])[Easy, Medium, Hard]
        let count = pools.Count(pool.Equals)
        where count < Least
        select $"the tournament needs {Least} {pool} levels from level {FirstLevel} on, and there are {count}";
}
