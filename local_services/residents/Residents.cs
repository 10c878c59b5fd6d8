namespace Wemble.LocalServices;

/// <summary>The roster that all features share, and when its people win. Nothing of it is stored: it follows from the world's seed.</summary>
sealed class Residents(World world)
{
    public const int Count = 300;

    /// <summary>Before all that a resident says: <see cref="PlayersWords"/> never have it.</summary>
    public const char Mark = '\uE000';
    const int LowestLevel = 33, HighLevel = 60, Sittings = 3, FirstHour = 8, HoursApart = 5, MinutesAWin = 4;

    static readonly (string Who, int Avatar)[] story =
    [
        ("Toranj", 1), ("Pashmak", 2), ("AghaJoon", 3), ("Nana", 4), ("Uncle", 5), ("Niloo", 6), ("Hazelnut", 8), ("Baker", 9), ("Mahmonir", 10),
        ("Ruler", 11), ("Teaglass", 12), ("Notatall", 13), ("Stamp", 14), ("Firuz", 15), ("Mum", 16), ("Barbari", 17), ("Harir", 18), ("Boots", 24),
    ];

    static readonly int[] animals = [7, 19, 20, 21, 22, 23];

    /// <summary>The story's people first, then townsfolk.</summary>
    public IReadOnlyList<Resident> All => field ??= [.. Enumerable.Range(0, Count).Select(Make)];

    public Resident Named(string who) => All.First(resident => resident.Who == who);

    /// <summary>A name or line of a resident: the game shows the term in the player's language.</summary>
    public static string Says(string term) => Mark + term;

    Resident Make(int number)
    {
        // Steps of an irrational length spread levels and paces evenly, and apart from each other.
        double share = number * .7548776662 % 1, pace = 2 * Math.Pow(10, (number * .6180339887 + .5) % 1);
        bool isHigh = number < story.Length || number / 2 % 15 < 7;
        int level = isHigh ? HighLevel + (int)(share * (world.Content.LastLevel + 1 - HighLevel)) : LowestLevel + (int)(share * (HighLevel - LowestLevel));
        if (number >= story.Length) return new(number, null, $"Residents/Folk/N{number}", $"{FaceOfTownsfolk(number)}", level, pace);
        var (who, avatar) = story[number];
        return new(number, who, who == "Boots" ? "Residents/YellowBoots" : $"Residents/Name/{who}", $"{avatar}", level, pace);
    }

    /// <summary>Even numbers bear women's names, odd ones men's.</summary>
    static int FaceOfTownsfolk(int number) =>
        number % 5 == 0 ? animals[number / 5 % animals.Length] : number % 2 == 0 ? 25 + number / 2 % 7 : 32 + number / 14 % 5;

    /// <summary>The moments of the wins from <paramref name="from"/> until before <paramref name="to"/>, in order. They add up however often one asks.</summary>
    public IEnumerable<DateTimeOffset> Wins(Resident who, DateTimeOffset from, DateTimeOffset to)
    {
        for (int day = world.Calendar.Day(from), last = world.Calendar.Day(to); day <= last; day++)
            for (int sitting = 0; sitting < Sittings; sitting++)
            {
                double Chance(int of) => world.Chance(who.Number, day, sitting, of);
                var start = world.Calendar.Midnight(day).AddHours(FirstHour + sitting * HoursApart).AddSeconds((int)(Chance(0) * (HoursApart - 1) * 3600));
                int wins = (int)(who.Pace / Sittings * (.5 + Chance(1)) + Chance(2));
                for (int win = 1; win <= wins; win++)
                    if (start.AddMinutes(win * MinutesAWin) is var moment && from <= moment && moment < to) yield return moment;
            }
    }

    /// <summary>One level a win since the world began, up to the content's last.</summary>
    public int Level(Resident who, DateTimeOffset at) => who.StartingLevel + Wins(who, world.Began, at).Take(world.Content.LastLevel - who.StartingLevel).Count();
}
