using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>content/data/Server/Contests.json.</summary>
sealed record ContestPlans(ChampionsPlan Champions, RacePlan Race, int[] Colours, int ColourHaul, Paces Quick, Paces Slow)
{
    public static ContestPlans Of(World world) => world.Content.Read<ContestPlans>("data/Server/Contests");
}

/// <param name="Quick">So many of the residents outpace the usual player.</param>
sealed record ChampionsPlan(int Residents, int Quick, int ColourEvery, JsonArray Prizes);

/// <param name="Quick">By league, from the lowest.</param>
sealed record RacePlan(RaceKind[] Kinds, int TicketHauls, int[] GiftHauls, int KeptDays, int[] Quick);

/// <param name="Item">Null: one of the colours, in turn.</param>
/// <param name="Haul">What a won level usually brings of it.</param>
sealed record RaceKind(int? Item = null, double? Haul = null);

/// <summary>Wins a day.</summary>
sealed record Paces(double Least, double Most);
