namespace Wemble.LocalServices;

/// <summary>
/// Chooses the residents (computer players) of a contest, and calculates their scores. Nothing is stored: the same contest always gives
/// the same residents, and their scores only go up.
/// </summary>
static class ContestResidents
{
    /// <summary>Picks the residents against whom the players compete in a ranking.</summary>
    /// <param name="rankingNumber">The number of the ranking. Each ranking gets its own random selection.</param>
    /// <param name="quickCount">How many of them win levels faster than a usual player. The others are slower.</param>
    public static List<Resident> Pick(World world, long rankingNumber, int count, int quickCount)
    {
        var plans = ContestPlans.Of(world);
        var shuffled = world.Residents.All.OrderBy(resident => world.SeededRandom(rankingNumber, resident.Number)).ToList();
        IEnumerable<Resident> WithPace(PaceRange range) =>
            shuffled.Where(resident => range.Least <= resident.WinsPerDay && resident.WinsPerDay < range.Most);
        var quickOnes = WithPace(plans.Quick).Take(quickCount);
        var slowOnes = WithPace(plans.Slow);
        return [.. quickOnes.Concat(slowOnes).Take(count)];
    }

    /// <summary>Adds up the points for all levels that the resident has won in the contest so far.</summary>
    /// <param name="pointsPerWin">Returns the points for one win, given a random number from 0 to 1.</param>
    public static ResidentStanding Score(World world, Resident resident, DateTimeOffset start, DateTimeOffset end,
        Func<double, double> pointsPerWin)
    {
        var until = world.Now < end ? world.Now : end;
        var wins = world.Residents.WinTimes(resident, start, until).ToList();
        double score = wins.Sum(win => pointsPerWin(world.SeededRandom(resident.Number, win.ToUnixTimeSeconds())));
        return new(resident, (int)score, ScoredAt: wins.LastOrDefault(start));
    }

    /// <summary>Returns a function that turns a random number from 0 to 1 into the items of one win: 50 to 150 % of the mean.</summary>
    public static Func<double, double> ItemsPerWin(ItemYield itemYield) => chance => itemYield.Mean * (.5 + chance);

    /// <summary>
    /// Returns the cups for one win. Most levels are won at the first attempt, for 10 cups. One level in ten is difficult and gives twice
    /// as many.
    /// </summary>
    /// <param name="random">Each win has one random number, from 0 to 1.</param>
    public static double CupsPerWin(double random)
    {
        int cups = random switch
        {
            < .6 => 10,  // won at the first attempt
            < .84 => 7,  // at the second
            < .94 => 5,  // at the third
            _ => 3,
        };
        double otherRandom = random * 10 % 1;  // the same number without its first decimal: 0.372 becomes 0.72
        bool isDifficultLevel = otherRandom < .1;
        return isDifficultLevel ? 2 * cups : cups;
    }
}

/// <summary>A resident's score in a contest, and when they reached it.</summary>
sealed record ResidentStanding(Resident Resident, int Score, DateTimeOffset ScoredAt);
