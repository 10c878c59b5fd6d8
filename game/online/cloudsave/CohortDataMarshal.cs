namespace Wemble.Online;

/// <summary>
/// The player's cohort, in the form of a part of the cloud save. The game doesn't use it, because the cohort belongs to the installation,
/// not to the garden.
/// </summary>
public sealed class CohortDataMarshal : IDataMarshal<CohortDataMarshal>
{
    public string? CurrentCohort;

    public string GetKey() => nameof(CohortDataMarshal);

    public Task<CohortDataMarshal> BackupData() => Task.FromResult(new CohortDataMarshal { CurrentCohort = ABTestRepository.GetCohort() });

    public Task RestoreData(CohortDataMarshal data)
    {
        if (data.CurrentCohort != null) ABTestRepository.SaveCohort(data.CurrentCohort);
        return Task.CompletedTask;
    }
}
