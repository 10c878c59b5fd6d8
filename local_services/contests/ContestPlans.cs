using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Wemble.LocalServices;

/// <summary>The settings of both contests, from content/data/Server/Contests.json.</summary>
/// <param name="Colours">The colours of tiles that players collect in some weeks, one after the other.</param>
/// <param name="Quick">The pace of residents (computer players) who win levels faster than a usual player.</param>
sealed record ContestPlans(ChampionsPlan Champions, RacePlan Race, ItemYield[] Colours, PaceRange Quick, PaceRange Slow)
{
    /// <summary>
    /// A score is refused if a usual player would have to win more levels a day for it. This must be far above the best players: a bot that
    /// plays day and night, and makes as many of the collected items as it can, collects as much as a usual player in 7,000 levels.
    /// </summary>
    const int MaxWinsPerDay = 10_000;

    /// <summary>
    /// The highest score that a contest accepts. The server can't check the scores that games send, but it refuses what nobody can reach.
    /// </summary>
    public static int MaxScore(int days, double pointsPerWin) => (int)(days * MaxWinsPerDay * pointsPerWin);

    public static ContestPlans Of(World world) => world.Content.Read<ContestPlans>("data/Server/Contests");
}

/// <param name="Quick">How many of the residents are quick.</param>
/// <param name="ColourEvery">After how many weeks players collect tiles of a colour again. In all other weeks they collect cups.</param>
sealed record ChampionsPlan(int Residents, int Quick, int ColourEvery, JsonArray Prizes);

/// <param name="Kinds">The items to collect, one for each race in turn. Null stands for the next colour.</param>
/// <param name="Quick">How many quick residents a group has, for each league from the lowest.</param>
sealed record RacePlan(
    ItemYield?[] Kinds,
    [property: JsonPropertyName("TicketHauls")] int WonLevelsForTicket,
    [property: JsonPropertyName("GiftHauls")] int[] WonLevelsForGifts,
    int KeptDays,
    int[] Quick);

/// <summary>
/// How many pieces of an item players collect in a won level. The median is used for tickets and gifts, the mean for the residents' scores.
/// </summary>
sealed record ItemYield(int Item, double Median, double Mean);

/// <summary>A range of wins per day.</summary>
sealed record PaceRange(double Least, double Most);
