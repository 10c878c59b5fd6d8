using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>content/data/Server/Contests.json.</summary>
sealed record ContestPlans(ChampionsPlan Champions, RacePlan Race, Haul[] Colours, Paces Quick, Paces Slow)
{
    public static ContestPlans Of(World world) => world.Content.Read<ContestPlans>("data/Server/Contests");
}

/// <param name="Quick">So many of the residents outpace the usual player.</param>
sealed record ChampionsPlan(int Residents, int Quick, int ColourEvery, JsonArray Prizes);

/// <param name="Kinds">They take turns; null is the next of the colours.</param>
/// <param name="Quick">By league, from the lowest.</param>
sealed record RacePlan(Haul?[] Kinds, int TicketHauls, int[] GiftHauls, int KeptDays, int[] Quick);

/// <summary>What a won level brings of one of the board's items. Tickets and gifts go by the median, residents' scores by the mean.</summary>
sealed record Haul(int Item, double Median, double Mean);

/// <summary>Wins a day.</summary>
sealed record Paces(double Least, double Most);
