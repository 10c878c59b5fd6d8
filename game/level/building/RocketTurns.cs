namespace Wemble.Level;

/// <summary>Lays new rockets across or upright by chance, but breaks long rows of the same.</summary>
sealed class RocketTurns(Random chance)
{
    const int LongestStreak = 3;
    int across, upright;

    public bool NextIsHorizontal(int percent)
    {
        if (across >= LongestStreak) percent = 25;
        else if (upright >= LongestStreak) percent = 75;
        bool horizontal = chance.NextDouble() * 100 < percent;
        (across, upright) = horizontal ? (across + 1, 0) : (0, upright + 1);
        return horizontal;
    }
}
