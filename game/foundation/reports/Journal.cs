namespace Wemble.Foundation;

/// <summary>A list of what happened in this run. It keeps only the last events, but <see cref="Added"/> is raised for all.</summary>
public abstract class Journal<T>
{
    public const int MaxEvents = 200;

    readonly List<T> events = [];

    /// <summary>The last <see cref="MaxEvents"/> events, oldest first.</summary>
    public IReadOnlyList<T> Events => events;

    /// <summary>How many events were added in this run, including those that the list no longer has.</summary>
    public int TotalCount { get; private set; }

    public event Action<T> Added = _ => { };

    public virtual void Add(T e)
    {
        if (events.Count == MaxEvents) events.RemoveAt(0);
        events.Add(e);
        TotalCount++;
        Added(e);
    }
}
