namespace Wemble.Foundation;

/// <summary>A queue that contains every item at most once.</summary>
public sealed class CustomQueue<T>
{
    readonly Queue<T> items = [];
    readonly HashSet<T> itemSet = [];

    public int Size => items.Count;
    public bool Contains(T item) => itemSet.Contains(item);

    /// <summary>Adds an item to the end. An item that is already in the queue keeps its place.</summary>
    public void Enqueue(T item)
    {
        if (itemSet.Add(item)) items.Enqueue(item);
    }

    public T Dequeue()
    {
        var item = items.Dequeue();
        itemSet.Remove(item);
        return item;
    }
}
