namespace Wemble.Level;

/// <summary>Draws whether new rockets are horizontal or vertical, so that long streaks of one direction are rare.</summary>
sealed class RocketDirections(Random random)
{
    const int LongStreak = 3;
    int horizontalInARow, verticalInARow;

    /// <param name="percent">The chance of a horizontal rocket.</param>
    public bool DrawIsHorizontal(int percent)
    {
        // After three rockets of one direction, the given chance doesn't count, and the other direction is more likely.
        if (horizontalInARow >= LongStreak) percent = 25;
        else if (verticalInARow >= LongStreak) percent = 75;

        bool isHorizontal = random.NextDouble() * 100 < percent;
        horizontalInARow = isHorizontal ? horizontalInARow + 1 : 0;
        verticalInARow = isHorizontal ? 0 : verticalInARow + 1;
        return isHorizontal;
    }
}
