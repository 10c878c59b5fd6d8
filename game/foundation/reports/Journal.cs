namespace Wemble.Foundation;

/// <summary>Tells its listeners of every entry, and remembers the last ones.</summary>
public abstract class Journal<T>
{
    public const int Kept = 200;

    readonly List<T> events = [];

    /// <summary>The last <see cref="Kept"/>, oldest first.</summary>
    public IReadOnlyList<T> Events => events;

    /// <summary>How many there were in all.</summary>
    public int Count { get; private set; }

    public event Action<T> Added = _ => { };

    public virtual void Add(T e)
    {
        if (events.Count == Kept) events.RemoveAt(0);
        events.Add(e);
        Count++;
        Added(e);
    }
}
