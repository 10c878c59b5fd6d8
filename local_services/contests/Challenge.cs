using System.Globalization;

namespace Wemble.LocalServices;

/// <summary>One week of the Champions' Contest.</summary>
sealed class Challenge(World world, int week)
{
    public const string Type = "END_LEVEL_USER";
    public const int MostAtOnce = 100_000;
    const string Prefix = "champions-";

    readonly ContestPlans plans = ContestPlans.Of(world);

    public int Week => week;
    public string Name => string.Create(CultureInfo.InvariantCulture, $"{Prefix}{week}");
    public DateTimeOffset Start => world.Calendar.Midnight(week * 7);
    public DateTimeOffset End => world.Calendar.Midnight((week + 1) * 7);
    public bool IsOver => world.Now >= End;

    /// <summary>Null in a week of cups.</summary>
    Haul? Colour => (week + 1) % plans.Champions.ColourEvery == 0 ? plans.Colours[week / plans.Champions.ColourEvery % plans.Colours.Length] : null;

    public static Challenge Running(World world) => new(world, world.Calendar.Week(world.Now));

    /// <summary>Null unless it has begun.</summary>
    public static Challenge? Named(World world, string? name) =>
        name != null && name.StartsWith(Prefix, StringComparison.Ordinal) && int.TryParse(name[Prefix.Length..], NumberStyles.None, CultureInfo.InvariantCulture, out int week)
        && week <= Running(world).Week ? new(world, week) : null;

    public IEnumerable<RivalScore> Residents() => Rivals.Pick(world, week, plans.Champions.Residents, plans.Champions.Quick)
        .Select(who => Rivals.Score(world, who, Start, End, Colour == null ? Rivals.Cups : Rivals.Items(Colour)));

    /// <param name="position">In a claim's reply, the final rank. Before that 0: it may change.</param>
    public object Rewards(int position = 0) => new
    {
        position,
        reward_config = new { reward = plans.Champions.Prizes },
        tournament = new { is_active = true, start_level = world.Content.LastLevel, tournament_type = Type, is_custom_item_collect = Colour != null, is_custom_item_type = Colour?.Item ?? 0 },
    };

    public object Describe() => new
    {
        name = Name, startTime = Start.ToUnixTimeSeconds(), endTime = End.ToUnixTimeSeconds(), maxScorePerUpdate = MostAtOnce, minScorePerUpdate = 1,
        reward = Rewards(), active = !IsOver, type = Type,
    };
}
