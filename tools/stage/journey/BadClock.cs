namespace Wemble.Stage;

/// <summary>It is off again and again, for some sittings, by minutes to two years. In between it is right.</summary>
sealed class BadClock(int seed)
{
    readonly Random chance = new(seed);
    int sittingsLeft = 6;
    TimeSpan aheadBy;

    /// <returns>How far it is ahead in the next sitting.</returns>
    public TimeSpan Next()
    {
        if (sittingsLeft-- > 0) return aheadBy;
        bool isRight = chance.Next(2) == 0;
        sittingsLeft = chance.Next(isRight ? 4 : 6);
        return aheadBy = isRight ? default : TimeSpan.FromMinutes((chance.Next(2) * 2 - 1) * Math.Pow(10, 1 + 5 * chance.NextDouble()));
    }
}
