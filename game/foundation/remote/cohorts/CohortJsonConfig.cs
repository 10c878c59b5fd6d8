namespace Wemble.Foundation;

/// <summary>The groups from which the game picks one itself while the server has named none: content/data/Cohort/Config.json.</summary>
public sealed class CohortJsonConfig
{
    const string NoCohort = "DEF";

    /// <param name="chance">Its weight among the others.</param>
    /// <param name="json">The configuration of its players.</param>
    public sealed record CohortData(string name, int chance, string json);

    public CohortData Default = new("", 0, "");
    public bool HasOfflineCohort;
    public List<CohortData> CurrentOfflineCohort = [];

    public static CohortJsonConfig GetDefault() => Run.Current.Get<Assets>().Load<CohortJsonConfig>("data/Cohort/Config")!;

    public string GetRandomCohort()
    {
        if (!HasOfflineCohort || CurrentOfflineCohort.Count == 0) return NoCohort;
        int drawn = Run.Current.Rules.Next(1, CurrentOfflineCohort.Sum(c => c.chance)), sum = 0;
        foreach (var cohort in CurrentOfflineCohort)
        {
            if (sum <= drawn && drawn <= sum + cohort.chance) return cohort.name;
            sum += cohort.chance;
        }
        return CurrentOfflineCohort[0].name;
    }

    public CohortData FindCohortData(string name) => CurrentOfflineCohort.Find(c => c.name == name) ?? Default;
}
