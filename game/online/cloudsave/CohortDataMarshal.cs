namespace Wemble.Online;

/// <summary>The player's group. Not registered: a group goes with the installation.</summary>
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
