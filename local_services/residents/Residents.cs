namespace Wemble.LocalServices;

/// <summary>
/// The residents of the town, who play in contests and teams, and the moments at which they win levels. Nothing of this is stored:
/// everything is calculated from the server's seed, and is always the same.
/// </summary>
sealed class Residents(World world)
{
    public const int Count = 300;

    /// <summary>Texts by residents begin with this character. It is removed from all texts by players.</summary>
    public const char Mark = '\uE000';

    const int LowestStartingLevel = 33, HighStartingLevel = 60;

    // Residents play three times a day, for the first time between 8 and 12 o'clock. They win a level every four minutes then.
    const int SessionsInADay = 3, FirstHour = 8, HoursBetweenSessions = 5, MinutesForAWin = 4;

    static readonly (string Character, int Avatar)[] storyCharacters =
    [
        ("Toranj", 1), ("Pashmak", 2), ("AghaJoon", 3), ("Nana", 4), ("Uncle", 5), ("Niloo", 6), ("Hazelnut", 8),
        ("Baker", 9), ("Mahmonir", 10),
        ("Ruler", 11), ("Teaglass", 12), ("Notatall", 13), ("Stamp", 14), ("Firuz", 15), ("Mum", 16), ("Barbari", 17),
        ("Harir", 18), ("Boots", 24),
    ];

    static readonly int[] animalAvatars = [7, 19, 20, 21, 22, 23];

    /// <summary>The characters of the story come first.</summary>
    public IReadOnlyList<Resident> All => field ??= [.. Enumerable.Range(0, Count).Select(Make)];

    /// <param name="character">A character of the story, such as "Toranj".</param>
    public Resident FindCharacter(string character) => All.First(resident => resident.Character == character);

    /// <summary>
    /// Marks the key of a text. When the game receives it in place of a name or a message, it shows the text in the player's language.
    /// </summary>
    public static string TranslatableKey(string term) => Mark + term;

    Resident Make(int number)
    {
        // Multiples of these irrational numbers, without their whole part, are spread evenly between 0 and 1. The two are independent of
        // each other.
        double levelShare = number * .7548776662 % 1;
        double winsShare = (number * .6180339887 + .5) % 1;  // begins at .5, so the first resident is neither slow nor fast
        double winsPerDay = 2 * Math.Pow(10, winsShare);  // 2 to 20

        int startingLevel = StartsAtHighLevel(number)
            ? HighStartingLevel + (int)(levelShare * (world.Content.LastLevel + 1 - HighStartingLevel))
            : LowestStartingLevel + (int)(levelShare * (HighStartingLevel - LowestStartingLevel));

        bool isStoryCharacter = number < storyCharacters.Length;
        if (!isStoryCharacter)
            return new(number, Character: null, $"Residents/Folk/N{number}", $"{AvatarOf(number)}", startingLevel, winsPerDay);
        var (character, avatar) = storyCharacters[number];

        // The name of Yellow Boots stands under another kind of key than the others.
        string nameTerm = character == "Boots" ? "Residents/YellowBoots" : $"Residents/Name/{character}";
        return new(number, character, nameTerm, $"{avatar}", startingLevel, winsPerDay);
    }

    /// <summary>
    /// True for all characters of the story, and for nearly half of the others, as many women as men. Some teams need members of a high
    /// level.
    /// </summary>
    static bool StartsAtHighLevel(int number)
    {
        if (number < storyCharacters.Length) return true;
        int pair = number / 2;  // even numbers are women, odd ones men
        return pair % 15 < 7;
    }

    /// <summary>
    /// Chooses the avatar of a resident who isn't in the story. Every fifth has an animal. Even numbers have women's names, odd ones men's,
    /// and the avatars fit.
    /// </summary>
    static int AvatarOf(int number)
    {
        if (number % 5 == 0) return animalAvatars[number / 5 % animalAvatars.Length];

        // The avatars 25 to 31 are women, 32 to 36 are men.
        bool isWoman = number % 2 == 0;
        return isWoman ? 25 + number / 2 % 7 : 32 + number / 14 % 5;
    }

    /// <summary>
    /// Returns the moments at which a resident has won levels, from <paramref name="from"/> until before <paramref name="to"/>, in order.
    /// They are always the same, however often this is called.
    /// </summary>
    public IEnumerable<DateTimeOffset> WinTimes(Resident resident, DateTimeOffset from, DateTimeOffset to)
    {
        int lastDay = world.Calendar.Day(to);
        for (int day = world.Calendar.Day(from); day <= lastDay; day++)
        {
            for (int session = 0; session < SessionsInADay; session++)
            {
                double Chance(int purpose) => world.SeededRandom(resident.Number, day, session, purpose);  // from 0 to 1

                // A session takes less than an hour, so it ends before the next one begins.
                int delaySeconds = (int)(Chance(0) * (HoursBetweenSessions - 1) * 3600);
                var start = world.Calendar.Midnight(day).AddHours(FirstHour + session * HoursBetweenSessions).AddSeconds(delaySeconds);

                double exactWins = resident.WinsPerDay / SessionsInADay * (.5 + Chance(1));  // 50 to 150 % of the usual number
                int wins = (int)(exactWins + Chance(2));  // rounds up or down at random
                for (int win = 1; win <= wins; win++)
                {
                    var moment = start.AddMinutes(win * MinutesForAWin);
                    if (from <= moment && moment < to) yield return moment;
                }
            }
        }
    }

    /// <summary>
    /// The resident's level. It rises with each win since the server was started for the first time, up to the game's last level.
    /// </summary>
    public int Level(Resident resident, DateTimeOffset at)
    {
        int levelsLeft = world.Content.LastLevel - resident.StartingLevel;
        return resident.StartingLevel + WinTimes(resident, world.Began, at).Take(levelsLeft).Count();
    }
}
