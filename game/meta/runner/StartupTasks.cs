namespace Wemble.Meta;

/// <summary>A feature's wish to show itself in a scene when the player comes to the map.</summary>
public interface IStartupTaskRunner
{
    FeaturesType GetFeatureType();
    bool CheckConditionsToPlayTask();
    void OnBeforeTaskStart() { }
    TaskModel GetTask();

    /// <summary>A scenario stays; a preview is taken back at its end.</summary>
    TaskRunType GetTaskRunType();
    void OnAfterTaskDone() { }

    /// <summary>This visit's scenes are over before its turn.</summary>
    void OnTaskPlayRejected() { }

    /// <summary>Asked after its task.</summary>
    bool ShouldStopTaskScheduler() => false;
    bool ReadyToGoNextTask() => true;
}

/// <summary>
/// The makers of the features' runners, and who has asked for a turn in this visit. A feature's setup registers its maker, and
/// adds a <see cref="StartupTaskRunRequester"/> to the map's scene.
/// </summary>
public sealed class StartupTasks
{
    readonly Dictionary<FeaturesType, Func<IStartupTaskRunner>> makers = [];

    public List<IStartupTaskRunner> TaskRunners { get; } = [];

    public void Register(FeaturesType feature, Func<IStartupTaskRunner> make) => makers[feature] = make;

    public IStartupTaskRunner Create(FeaturesType feature) => makers.TryGetValue(feature, out var make) ? make()
        : throw new NotImplementedException($"Please Implement interface of {nameof(IStartupTaskRunner)} for the current type");
}

/// <summary>Asks for its feature's turn, once a visit.</summary>
public sealed class StartupTaskRunRequester(FeaturesType type) : Component
{
    protected override void Started()
    {
        var tasks = Run.Get<StartupTasks>();
        if (!tasks.TaskRunners.Exists(runner => runner.GetFeatureType() == type)) tasks.TaskRunners.Add(tasks.Create(type));
    }
}

/// <summary>content/data/StartupTasks/StartupTaskSchedulerConfig.json.</summary>
public sealed class StartupTaskSchedulerConfig
{
    public int maxPlayableScenarios;

    /// <summary>The last one is asked first; features that are missing come after all of these.</summary>
    public List<FeaturesType> featurePriorities = [];

    public static StartupTaskSchedulerConfig Current =>
        Run.Current.Get<Assets>().Load<StartupTaskSchedulerConfig>("data/StartupTasks/StartupTaskSchedulerConfig")!;
}
