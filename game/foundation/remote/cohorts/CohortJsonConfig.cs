namespace Wemble.Foundation;

/// <summary>The groups from which the game picks one itself while the server has named none: content/data/Cohort/Config.json.</summary>
public sealed class CohortJsonConfig : IChecked
{
    const string NoCohort = "DEF";

    /// <param name="chance">Its weight among the others.</param>
    /// <param name="json">The configuration of its players.</param>
    public sealed record CohortData(string name, int chance, string json);

    public CohortData Default = new("", 0, "");
    public bool HasOfflineCohort;
    public List<CohortData> CurrentOfflineCohort = [];

    public static CohortJsonConfig GetDefault() => Run.Current.Get<Assets>().Load<CohortJsonConfig>("data/Cohort/Config")!;

    int Total => CurrentOfflineCohort.Sum(c => c.chance);

    public string? FindFault() => CurrentOfflineCohort.Exists(c => c.chance < 0) ? "a group's \"chance\" is below 0"
        : HasOfflineCohort && Total == 0 ? "no group can be drawn: give one a \"chance\" above 0, or write \"HasOfflineCohort\": false" : null;

    public string GetRandomCohort()
    {
        if (!HasOfflineCohort || Total < 1) return NoCohort;
        int drawn = Run.Current.GameRandom.Next(1, Total), sum = 0;
        foreach (var cohort in CurrentOfflineCohort)
        {
            if (sum <= drawn && drawn <= sum + cohort.chance) return cohort.name;
            sum += cohort.chance;
        }
        return CurrentOfflineCohort[0].name;
    }

    public CohortData FindCohortData(string name) => CurrentOfflineCohort.Find(c => c.name == name) ?? Default;
}
