using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>The Rocket Race of one week: for three days, players collect items in their levels, and compete in groups.</summary>
sealed class Race(World world, EventPeriod dates)
{
    const int Days = 3;

    /// <summary>How long scores still count after the end, so that players can finish a level they started before it.</summary>
    static readonly TimeSpan lateScorePeriod = TimeSpan.FromMinutes(5);

    readonly ContestPlans plans = ContestPlans.Of(world);

    public EventPeriod Dates => dates with { KeptUntil = KeptUntil };

    /// <summary>Until when the ranking is kept for late claims.</summary>
    DateTimeOffset KeptUntil => dates.End.AddDays(plans.Race.KeptDays);

    /// <summary>When the ranks are final. Players can claim their prizes from then on.</summary>
    public DateTimeOffset RanksFinalAt => dates.End + lateScorePeriod;

    /// <summary>The item that players collect in this race. It changes every week.</summary>
    public ItemYield CollectedItem
    {
        get
        {
            var kinds = plans.Race.Kinds;
            int round = dates.Id / kinds.Length;
            // A null in the list stands for a colour, another one each time the list begins again.
            return kinds[dates.Id % kinds.Length] ?? plans.Colours[round % plans.Colours.Length];
        }
    }

    public int MaxScore => ContestPlans.MaxScore(Days, CollectedItem.Mean);

    public static Race RunningOrNext(World world, DateTimeOffset moment) =>
        new(world, world.Calendar.Weekly(moment, DayOfWeek.Tuesday, Days));

    /// <returns>Null if no race starts at that time.</returns>
    public static Race? BeginningAt(World world, DateTimeOffset moment)
    {
        var race = RunningOrNext(world, moment);
        return race.Dates.Start == moment ? race : null;
    }

    /// <summary>The first level at which players can take part. The file contains the level before it.</summary>
    public static int FirstLevel(World world) => (int)ReadGameConfig(world)["create_info"]!["sl"]! + 1;

    static JsonNode ReadGameConfig(World world) => world.Content.Tree("data/RocketTournament/Wemble/RocketTournament");

    /// <summary>
    /// Makes the configuration that this server sends to players: the game's own file, with this race's times and numbers filled in.
    /// </summary>
    public JsonNode Config()
    {
        var config = ReadGameConfig(world);  // the game's RocketTournamentConfig explains the short keys
        config["is_active"] = true;

        var info = config["create_info"]!;
        info["n"] = dates.Id;
        info["st"] = dates.Start.ToUnixTimeSeconds();
        info["etl"] = dates.End.ToUnixTimeSeconds();  // the end for players
        info["ets"] = KeptUntil.ToUnixTimeSeconds();  // the end for late claims

        // Before players can join a race, they fill a ticket with this many items.
        int itemsForTicket = ItemsUsuallyCollectedIn(plans.Race.WonLevelsForTicket);
        config["collection_info"] = new JsonObject { ["prc"] = itemsForTicket, ["it"] = new JsonArray(CollectedItem.Item) };

        int[] itemsForGifts = Array.ConvertAll(plans.Race.WonLevelsForGifts, ItemsUsuallyCollectedIn);
        foreach (var (gift, items) in config["gift"]!.AsArray().Zip(itemsForGifts)) gift!["s"] = items;
        int itemsForAllGifts = itemsForGifts[^1];
        config["ms"] = itemsForAllGifts;  // the score at which the gift bar is full
        return config;
    }

    /// <summary>How many items players usually collect in this many won levels.</summary>
    int ItemsUsuallyCollectedIn(int wonLevels) => (int)Math.Round(wonLevels * CollectedItem.Median);

    /// <summary>The residents (computer players) in one group, with their current scores.</summary>
    public IEnumerable<ResidentStanding> Residents(long groupNumber, int league, int count)
    {
        int quickCount = plans.Race.Quick[Math.Clamp(league, 1, plans.Race.Quick.Length) - 1];
        var pointsPerWin = ContestResidents.ItemsPerWin(CollectedItem);
        return ContestResidents.Pick(world, rankingNumber: groupNumber, count, quickCount)
            .Select(resident => ContestResidents.Score(world, resident, dates.Start, dates.End, pointsPerWin));
    }
}
