namespace Wemble.Foundation;

/// <summary>First in, first out, and quick to say whether something waits in it.</summary>
public sealed class CustomQueue<T>
{
    readonly Queue<T> items = [];
    readonly HashSet<T> known = [];

    public int Size => items.Count;
    public bool Contains(T item) => known.Contains(item);

    /// <summary>What waits already keeps its place.</summary>
    public void Enqueue(T item)
    {
        if (known.Add(item)) items.Enqueue(item);
    }

    public T Dequeue()
    {
        var item = items.Dequeue();
        known.Remove(item);
        return item;
    }
}
