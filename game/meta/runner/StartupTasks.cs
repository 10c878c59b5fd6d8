namespace Wemble.Meta;

/// <summary>A scene in which a feature presents itself when the player enters the map.</summary>
public interface IStartupTaskRunner
{
    FeaturesType GetFeatureType();
    bool CheckConditionsToPlayTask();
    void OnBeforeTaskStart() { }
    TaskModel GetTask();

    /// <summary>The changes of a scenario stay on the map. The changes of a preview are undone at its end.</summary>
    TaskRunType GetTaskRunType();
    void OnAfterTaskDone() { }

    /// <summary>Called if the feature has no turn in this visit, because the scenes of other features came first.</summary>
    void OnTaskPlayRejected() { }

    /// <summary>Asked when the scene is over. If true, no other feature has a turn in this visit.</summary>
    bool ShouldStopTaskScheduler() => false;

    /// <summary>Asked when the scene is over. The next feature waits until this is true.</summary>
    bool ReadyToGoNextTask() => true;
}

/// <summary>
/// Knows which features can present themselves in a scene, and which of them have asked for a turn in this visit to the map. A feature's
/// setup calls <see cref="Register"/> and adds a <see cref="StartupTaskRunRequester"/> to the map's scene.
/// </summary>
public sealed class StartupTasks
{
    readonly Dictionary<FeaturesType, Func<IStartupTaskRunner>> factories = [];

    /// <summary>The scenes of the features that have asked for a turn in this visit.</summary>
    public List<IStartupTaskRunner> TaskRunners { get; } = [];

    public void Register(FeaturesType feature, Func<IStartupTaskRunner> factory) => factories[feature] = factory;

    public IStartupTaskRunner Create(FeaturesType feature)
    {
        if (factories.TryGetValue(feature, out var factory)) return factory();
        throw new NotImplementedException($"Please Implement interface of {nameof(IStartupTaskRunner)} for the current type");
    }
}

/// <summary>Asks for a turn for its feature when the map opens.</summary>
public sealed class StartupTaskRunRequester(FeaturesType type) : Component
{
    protected override void Started()
    {
        var tasks = Run.Get<StartupTasks>();
        bool hasAsked = tasks.TaskRunners.Exists(runner => runner.GetFeatureType() == type);
        if (!hasAsked) tasks.TaskRunners.Add(tasks.Create(type));
    }
}

/// <summary>
/// How many features have a turn in one visit, and in which order. The file is content/data/StartupTasks/StartupTaskSchedulerConfig.json.
/// </summary>
public sealed class StartupTaskSchedulerConfig
{
    public int maxPlayableScenarios;

    /// <summary>The last feature in this list has its turn first. Features that aren't in the list come after all others.</summary>
    public List<FeaturesType> featurePriorities = [];

    public static StartupTaskSchedulerConfig Current =>
        Run.Current.Get<Assets>().Load<StartupTaskSchedulerConfig>("data/StartupTasks/StartupTaskSchedulerConfig")!;
}
