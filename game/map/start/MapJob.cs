namespace Wemble.Map;

/// <summary>
/// One step of building the map. Its methods return at once, even if the job takes longer. If the job fails, they throw an exception.
/// </summary>
public interface IMapInitializationJob
{
    string Name => GetType().Name;

    /// <summary>
    /// Any number that changes while the job makes progress. If it stays the same for too long, the job counts as failed.
    /// </summary>
    float Progress => 0;

    void StartJob();

    /// <summary>Called right after the start, and then in each frame until it returns true.</summary>
    bool IsJobExecutionDone() => true;
}

/// <summary>A simple job that is given as functions.</summary>
sealed class MapJob(string name, Action start, Func<bool>? isDone = null) : IMapInitializationJob
{
    public string Name => name;

    public void StartJob() => start();
    public bool IsJobExecutionDone() => isDone?.Invoke() ?? true;
}
