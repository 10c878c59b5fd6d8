namespace Wemble.Foundation;

/// <summary>A list of what happened in this run. It raises an event for every entry, and keeps only the last entries.</summary>
public abstract class Journal<T>
{
    public const int MaxEntries = 200;

    readonly List<T> events = [];

    /// <summary>The last <see cref="MaxEntries"/> entries, oldest first.</summary>
    public IReadOnlyList<T> Events => events;

    /// <summary>The number of all entries that were ever added.</summary>
    public int Count { get; private set; }

    public event Action<T> Added = _ => { };

    public virtual void Add(T e)
    {
        if (events.Count == MaxEntries) events.RemoveAt(0);
        events.Add(e);
        Count++;
        Added(e);
    }
}
