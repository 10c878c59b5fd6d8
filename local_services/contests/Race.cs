using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>One week's Rocket Race. Leagues and gifts are those of the game's own file; items, counts and times are worked out here.</summary>
sealed class Race(World world, Occurrence when)
{
    const int Days = 3;

    /// <summary>A level that was begun before the end may be won after it.</summary>
    static readonly TimeSpan lastScores = TimeSpan.FromMinutes(5);

    readonly ContestPlans plans = ContestPlans.Of(world);

    public Occurrence When => when with { KeptUntil = KeptUntil };
    public Haul Haul => plans.Race.Kinds[when.Id % plans.Race.Kinds.Length] ?? plans.Colours[when.Id / plans.Race.Kinds.Length % plans.Colours.Length];

    /// <summary>Then ranks are final, and prizes may be taken.</summary>
    public DateTimeOffset Decided => when.End + lastScores;

    /// <summary>Until then a late claim finds its table.</summary>
    DateTimeOffset KeptUntil => when.End.AddDays(plans.Race.KeptDays);

    public static Race RunningOrNext(World world, DateTimeOffset moment) => new(world, world.Calendar.Weekly(moment, DayOfWeek.Tuesday, Days));

    /// <summary>Null where none begins at that moment.</summary>
    public static Race? BeginningAt(World world, DateTimeOffset moment) => RunningOrNext(world, moment) is var race && race.When.Start == moment ? race : null;

    /// <summary>The file names the last level without it.</summary>
    public static int FirstLevel(World world) => (int)OwnFile(world)["create_info"]!["sl"]! + 1;

    static JsonNode OwnFile(World world) => world.Content.Tree("data/RocketTournament/Wemble/RocketTournament");

    public JsonNode Config()
    {
        var config = OwnFile(world);
        var info = config["create_info"]!;
        (config["is_active"], info["n"]) = (true, when.Id);
        (info["st"], info["etl"], info["ets"]) = (when.Start.ToUnixTimeSeconds(), when.End.ToUnixTimeSeconds(), KeptUntil.ToUnixTimeSeconds());
        config["collection_info"] = new JsonObject { ["prc"] = Items(plans.Race.TicketHauls), ["it"] = new JsonArray(Haul.Item) };
        foreach (var (gift, hauls) in config["gift"]!.AsArray().Zip(plans.Race.GiftHauls)) gift!["s"] = Items(hauls);
        config["ms"] = Items(plans.Race.GiftHauls[^1]);
        return config;
    }

    int Items(int hauls) => (int)Math.Round(hauls * Haul.Median);

    /// <summary>The residents of one group, with their scores now.</summary>
    public IEnumerable<RivalScore> Residents(long group, int league, int seats) =>
        Rivals.Pick(world, group, seats, plans.Race.Quick[Math.Clamp(league, 1, plans.Race.Quick.Length) - 1])
            .Select(who => Rivals.Score(world, who, when.Start, when.End, Rivals.Items(Haul)));
}
