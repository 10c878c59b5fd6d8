namespace Wemble.Foundation;

/// <summary>
/// The offline cohorts: if the server hasn't named a cohort for the player, the game chooses one of these at random. From
/// content/data/Cohort/Config.json.
/// </summary>
public sealed class CohortJsonConfig : IChecked
{
    const string NoCohort = "DEF";

    /// <param name="chance">How likely the cohort is chosen, compared with the others.</param>
    /// <param name="json">The configuration for the players of the cohort.</param>
    public sealed record CohortData(string name, int chance, string json);

    /// <summary>Used for names that aren't in the list.</summary>
    public CohortData Default = new("", 0, "");
    public bool HasOfflineCohort;
    public List<CohortData> CurrentOfflineCohort = [];

    public static CohortJsonConfig GetDefault() => Run.Current.Get<Assets>().Load<CohortJsonConfig>("data/Cohort/Config")!;

    int TotalChance => CurrentOfflineCohort.Sum(c => c.chance);

    public string? FindFault()
    {
        if (CurrentOfflineCohort.Exists(c => c.chance < 0)) return "a group's \"chance\" is below 0";
        if (HasOfflineCohort && TotalChance == 0)
            return "no group can be drawn: give one a \"chance\" above 0, or write \"HasOfflineCohort\": false";
        return null;
    }

    /// <summary>Chooses a cohort at random, weighted by the chances.</summary>
    public string GetRandomCohort()
    {
        if (!HasOfflineCohort || TotalChance < 1) return NoCohort;

        int drawn = Run.Current.GameRandom.Next(TotalChance);
        int sum = 0;
        foreach (var cohort in CurrentOfflineCohort)
        {
            sum += cohort.chance;
            if (drawn < sum) return cohort.name;
        }
        return CurrentOfflineCohort[0].name;  // never reached, because the loop always finds a cohort
    }

    public CohortData FindCohortData(string name) => CurrentOfflineCohort.Find(c => c.name == name) ?? Default;
}
