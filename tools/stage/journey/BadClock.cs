namespace Wemble.Stage;

/// <summary>
/// A computer's clock that is wrong again and again: for some sittings it is ahead or behind, by ten minutes to two years, then it is right
/// for some.
/// </summary>
sealed class BadClock(int seed)
{
    readonly Random chance = new(seed);

    /// <summary>For how many more sittings <see cref="aheadBy"/> stays as it is. At first, the clock is right.</summary>
    int sittingsLeft = 6;

    TimeSpan aheadBy;

    /// <returns>How far the clock is ahead in the next sitting. Negative if it is behind.</returns>
    public TimeSpan NextError()
    {
        if (sittingsLeft-- > 0) return aheadBy;
        bool isRight = chance.Next(2) == 0;
        sittingsLeft = chance.Next(isRight ? 4 : 6);
        aheadBy = isRight ? default : DrawError();
        return aheadBy;
    }

    /// <summary>Ahead or behind by 10 to 1,000,000 minutes. Small and large errors are equally frequent.</summary>
    TimeSpan DrawError()
    {
        int sign = chance.Next(2) * 2 - 1;
        return TimeSpan.FromMinutes(sign * Math.Pow(10, 1 + 5 * chance.NextDouble()));
    }
}
