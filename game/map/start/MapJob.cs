namespace Wemble.Map;

/// <summary>One step of building the map. It never waits inside a call, and fails by throwing.</summary>
public interface IMapInitializationJob
{
    string Name => GetType().Name;

    /// <summary>Changes as long as the job gets on.</summary>
    float Progress => 0;

    void StartJob();

    /// <summary>Asked after the start, and then once a frame.</summary>
    bool IsJobExecutionDone() => true;
}

/// <summary>A job that needs no state of its own.</summary>
sealed class MapJob(string name, Action start, Func<bool>? isDone = null) : IMapInitializationJob
{
    public string Name => name;

    public void StartJob() => start();
    public bool IsJobExecutionDone() => isDone?.Invoke() ?? true;
}
