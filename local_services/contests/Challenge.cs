using System.Globalization;

namespace Wemble.LocalServices;

/// <summary>
/// The Champions' Contest of one week, which the game's requests call a challenge. Players collect cups, or tiles of one colour.
/// </summary>
sealed class Challenge(World world, int week)
{
    public const string Type = "END_LEVEL_USER";  // for players who have reached the last level
    const string NamePrefix = "champions-";
    const int Days = 7, CupsPerWin = 10;  // most wins give 10, difficult levels twice as many

    readonly ContestPlans plans = ContestPlans.Of(world);

    public int Week => week;
    public string Name => string.Create(CultureInfo.InvariantCulture, $"{NamePrefix}{week}");
    public DateTimeOffset Start => world.Calendar.Midnight(week * Days);
    public DateTimeOffset End => world.Calendar.Midnight((week + 1) * Days);
    public bool IsOver => world.Now >= End;

    /// <summary>The colour of the tiles that players collect this week. Null if they collect cups.</summary>
    ItemYield? CollectedColour
    {
        get
        {
            int every = plans.Champions.ColourEvery;
            bool isColourWeek = (week + 1) % every == 0;
            return isColourWeek ? plans.Colours[week / every % plans.Colours.Length] : null;
        }
    }

    public int MaxScore => ContestPlans.MaxScore(Days, CollectedColour?.Mean ?? CupsPerWin);

    public static Challenge Running(World world) => new(world, world.Calendar.Week(world.Now));

    /// <returns>Null if the challenge doesn't exist or hasn't started.</returns>
    public static Challenge? FindByName(World world, string? name)
    {
        if (name == null || !name.StartsWith(NamePrefix, StringComparison.Ordinal)) return null;
        bool isNumber = int.TryParse(name[NamePrefix.Length..], NumberStyles.None, CultureInfo.InvariantCulture, out int week);
        if (!isNumber || week > Running(world).Week) return null;
        return new(world, week);
    }

    /// <summary>The residents (computer players) who take part, with their current scores.</summary>
    public IEnumerable<ResidentStanding> Residents()
    {
        var pointsPerWin = CollectedColour == null ? ContestResidents.CupsPerWin : ContestResidents.ItemsPerWin(CollectedColour);
        return ContestResidents.Pick(world, rankingNumber: week, count: plans.Champions.Residents, quickCount: plans.Champions.Quick)
            .Select(resident => ContestResidents.Score(world, resident, Start, End, pointsPerWin));
    }

    /// <summary>The prizes and rules, in the format that the game expects.</summary>
    /// <param name="position">The player's final rank in the reply to a claim, otherwise 0.</param>
    public object DescribeRewards(int position = 0) => new
    {
        position,
        reward_config = new { reward = plans.Champions.Prizes },
        tournament = new
        {
            is_active = true,
            start_level = world.Content.LastLevel,
            tournament_type = Type,
            is_custom_item_collect = CollectedColour != null,
            is_custom_item_type = CollectedColour?.Item ?? 0,
        },
    };

    public object Describe() => new
    {
        name = Name,
        startTime = Start.ToUnixTimeSeconds(),
        endTime = End.ToUnixTimeSeconds(),
        maxScorePerUpdate = MaxScore,
        minScorePerUpdate = 1,
        reward = DescribeRewards(),
        active = !IsOver,
        type = Type,
    };
}
