namespace Wemble.Map;

/// <summary>
/// Builds the map each time its scene opens, job after job. The stored versions change only after the last: a build that is cut off
/// is chosen again at the next start. It outlasts all scenes.
/// </summary>
public sealed class HostMapInitializerService : Component, IService
{
    const double StandstillSeconds = 15;

    List<IMapInitializationJob> jobs = [];
    int completed;
    Routine? building;
    SceneObject? message;

    /// <summary>Of the last build; null before the first.</summary>
    public InitializerKind? Kind { get; private set; }
    public int JobCount => jobs.Count;

    /// <summary>Why the last build has stopped. The player is told, and can try again.</summary>
    public Exception? Failure { get; private set; }

    /// <summary>A build was begun. It may have ended since.</summary>
    public bool IsCreated => building != null;

    /// <summary>Stays true after the scene has closed, until the next build begins.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>The share of the jobs that are done.</summary>
    public float Percentage => jobs.Count == 0 ? 0 : completed / (float)jobs.Count;

    static MapServices Map => MapServices.Current;

    public void Initialize()
    {
        building?.Stop();
        message?.Destroy();
        (jobs, completed, IsInitialized, Failure) = ([], 0, false, null);
        building = Begin(Build());
    }

    IEnumerator<Wait> Build()
    {
        yield return Wait.Frame;  // the scene wakes as a whole first
        double began = Clock.Real;
        MainContainer.LoadingCanvas.StartToShowMaybeWaitALittleText();
        if (Map.World.Configs.GetConfig<ScenarioConfig>() == null) yield return Wait.For(Do(new MapConfigJob()));
        if (Failure != null) yield break;
        var versions = new ScenarioVersionHandler(Map.Config<ScenarioConfig>());
        Kind = versions.Choose();
        for (jobs = MapJobs.Of(Kind.Value); completed < jobs.Count; completed++)
        {
            yield return Wait.For(Do(jobs[completed]));
            if (Failure != null) yield break;
            Run.Note($" Job:{jobs[completed].Name} Time:{(Clock.Real - began) * 1000:0}");
        }
        ScenarioVersionHandler.SetMetaV2NormalUser();
        versions.SyncGameScenarioVersion();
        MainContainer.LoadingCanvas.StopShowingWaitALittleText();
        IsInitialized = true;
        Run.Note($"End OF Initialization Time: {(Clock.Real - began) * 1000:0}");
    }

    IEnumerator<Wait> Do(IMapInitializationJob job)
    {
        bool isDone = false;
        if (!Try(job, job.StartJob)) yield break;
        var (progress, since) = (job.Progress, Clock.Time);
        while (Try(job, Ask) && !isDone)
        {
            if (Map.Stage.Root == null) building?.Stop();  // the scene has closed: nothing would end any more
            yield return Wait.Frame;
        }

        void Ask()
        {
            isDone = job.IsJobExecutionDone();
            if (job.Progress != progress) (progress, since) = (job.Progress, Clock.Time);
            if (!isDone && Clock.Time - since >= StandstillSeconds) throw new TimeoutException($"Nothing has happened for {StandstillSeconds} s.");
        }
    }

    bool Try(IMapInitializationJob job, Action work)
    {
        try { work(); }
        catch (Exception e)
        {
            Failure = e;
            Run.Note($"error in the map's job {job.Name}: {e}");
            message = Object.Make("map failure", o => MapFailureView.Show(o, retry: Initialize));
        }
        return Failure == null;
    }
}
