namespace Wemble.LocalServices;

/// <summary>A resident's score, and since when it stands.</summary>
sealed record RivalScore(Resident Who, int Score, DateTimeOffset Since);

/// <summary>Residents in contests: who takes part, and what their wins have brought. Nothing is stored, and no score ever falls.</summary>
static class Rivals
{
    /// <param name="table">Tells one table's draw from another's.</param>
    /// <param name="quick">So many of them are quicker than the usual player, the rest slower.</param>
    public static List<Resident> Pick(World world, long table, int count, int quick)
    {
        var plans = ContestPlans.Of(world);
        var drawn = world.Residents.All.OrderBy(resident => world.Chance(table, resident.Number)).ToList();
        IEnumerable<Resident> At(Paces paces) => drawn.Where(resident => paces.Least <= resident.Pace && resident.Pace < paces.Most);
        return [.. At(plans.Quick).Take(quick).Concat(At(plans.Slow)).Take(count)];
    }

    /// <param name="points">What one win brings, from a chance of 0 to below 1.</param>
    public static RivalScore Score(World world, Resident who, DateTimeOffset start, DateTimeOffset end, Func<double, double> points)
    {
        var wins = world.Residents.Wins(who, start, world.Now < end ? world.Now : end).ToList();
        return new(who, (int)wins.Sum(win => points(world.Chance(who.Number, win.ToUnixTimeSeconds()))), wins.LastOrDefault(start));
    }

    public static Func<double, double> Items(Haul haul) => chance => haul.Mean * (.5 + chance);

    /// <summary>Most wins come at the first try; one level in ten counts double.</summary>
    public static double Cups(double chance) => (chance * 10 % 1 < .1 ? 2 : 1) * chance switch { < .6 => 10, < .84 => 7, < .94 => 5, _ => 3 };
}
