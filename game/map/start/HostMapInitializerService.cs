namespace Wemble.Map;

/// <summary>
/// Builds the map each time the map's scene opens, by running a list of jobs one after the other. The new version numbers are stored only
/// after the last job. If the game is closed before, the next start runs the same jobs again. This component stays when other scenes open.
/// </summary>
public sealed class HostMapInitializerService : Component, IService
{
    /// <summary>A job fails if it makes no progress during this time.</summary>
    const double TimeoutSeconds = 15;

    List<IMapInitializationJob> jobs = [];
    int completedCount;
    Routine? buildRoutine;
    SceneObject? failureMessage;

    /// <summary>The kind of the last build. Null before the first.</summary>
    public InitializerKind? Kind { get; private set; }
    public int JobCount => jobs.Count;

    /// <summary>The error that stopped the last build, or null. The player sees a message and can try again.</summary>
    public Exception? Failure { get; private set; }

    /// <summary>Whether a build has begun. It stays true after the build has ended.</summary>
    public bool IsCreated => buildRoutine != null;

    /// <summary>Whether the map is built. It stays true after the scene has closed, until the next build begins.</summary>
    public bool IsInitialized { get; private set; }

    /// <summary>The share of the jobs that are done, from 0 to 1.</summary>
    public float Percentage => jobs.Count == 0 ? 0 : completedCount / (float)jobs.Count;

    static MapServices Map => MapServices.Current;

    public void Initialize()
    {
        buildRoutine?.Stop();
        failureMessage?.Destroy();
        jobs = [];
        completedCount = 0;
        IsInitialized = false;
        Failure = null;
        buildRoutine = Begin(Build());
    }

    IEnumerator<Wait> Build()
    {
        // Wait until all components of the scene are created.
        yield return Wait.Frame;
        double startTime = Clock.Real;
        MainContainer.LoadingCanvas.StartToShowMaybeWaitALittleText();  // asks the player for patience if the build takes long

        // The map's configuration decides which jobs run. Load it first, if the splash screen hasn't.
        if (Map.World.Configs.GetConfig<ScenarioConfig>() == null) yield return Wait.For(RunJob(new MapConfigJob()));
        if (Failure != null) yield break;
        var versions = new ScenarioVersionHandler(Map.Config<ScenarioConfig>());
        Kind = versions.ChooseInitializerKind();
        jobs = MapJobs.For(Kind.Value);

        while (completedCount < jobs.Count)
        {
            var job = jobs[completedCount];
            yield return Wait.For(RunJob(job));
            if (Failure != null) yield break;
            Run.Note($" Job:{job.Name} Time:{(Clock.Real - startTime) * 1000:0}");
            completedCount++;
        }

        // Store that the player's map has the current format and belongs to the current version of the story.
        ScenarioVersionHandler.SetMetaV2NormalUser();
        versions.SyncGameScenarioVersion();
        MainContainer.LoadingCanvas.StopShowingWaitALittleText();
        IsInitialized = true;
        Run.Note($"End OF Initialization Time: {(Clock.Real - startTime) * 1000:0}");
    }

    IEnumerator<Wait> RunJob(IMapInitializationJob job)
    {
        if (!TryOrFail(job, job.StartJob)) yield break;
        bool isDone = false;  // CheckJob sets this
        float lastProgress = job.Progress;
        double lastProgressTime = Clock.Time;
        while (true)
        {
            bool hasFailed = !TryOrFail(job, CheckJob);
            if (hasFailed || isDone) yield break;

            bool hasSceneClosed = Map.Stage.Root == null;
            if (hasSceneClosed)
            {
                buildRoutine?.Stop();  // ends the whole build, and not only this job
                yield break;
            }
            yield return Wait.Frame;
        }

        // Sets isDone. Throws an exception if the job has made no progress for too long.
        void CheckJob()
        {
            isDone = job.IsJobExecutionDone();
            float progress = job.Progress;
            if (progress != lastProgress)
            {
                lastProgress = progress;
                lastProgressTime = Clock.Time;
            }
            bool isTimeout = Clock.Time - lastProgressTime >= TimeoutSeconds;
            if (!isDone && isTimeout) throw new TimeoutException($"Nothing has happened for {TimeoutSeconds} s.");
        }
    }

    /// <summary>Runs a part of a job. An error stops the build, and the player sees a message.</summary>
    /// <returns>False if the build has failed.</returns>
    bool TryOrFail(IMapInitializationJob job, Action action)
    {
        try { action(); }
        catch (Exception e)
        {
            Failure = e;
            Run.Note($"error in the map's job {job.Name}: {e}");
            failureMessage = Object.Make("map failure", o => MapFailureView.Show(o, retry: Initialize));
        }
        return Failure == null;
    }
}
