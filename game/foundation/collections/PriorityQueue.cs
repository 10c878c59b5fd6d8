namespace Wemble.Foundation.Collections;

/// <summary>
/// Gives out the smallest priority first. A heap in one list; what is equal leaves in the order that the heap's shape makes, not in
/// that of its coming.
/// </summary>
public sealed class PriorityQueue<TPriority, TValue>(IComparer<TPriority> comparer)
{
    readonly List<KeyValuePair<TPriority, TValue>> heap = [];
    readonly IComparer<TPriority> comparer = comparer ?? throw new ArgumentNullException(nameof(comparer));

    public PriorityQueue() : this(Comparer<TPriority>.Default)
    {
    }

    public bool IsEmpty => heap.Count == 0;

    public void Enqueue(TPriority priority, TValue value)
    {
        heap.Add(new(priority, value));
        Rise(heap.Count - 1);
    }

    public KeyValuePair<TPriority, TValue> Dequeue()
    {
        var first = Peek();
        heap[0] = heap[^1];
        heap.RemoveAt(heap.Count - 1);
        Sink(0);
        return first;
    }

    public TValue DequeueValue() => Dequeue().Value;

    public KeyValuePair<TPriority, TValue> Peek() => IsEmpty ? throw new InvalidOperationException("Priority queue is empty") : heap[0];
    public TValue PeekValue() => Peek().Value;

    void Rise(int at)
    {
        while (at > 0 && IsBefore(at, (at - 1) / 2)) at = Swap(at, (at - 1) / 2);
    }

    void Sink(int at)
    {
        while (true)
        {
            int first = at, left = at * 2 + 1, right = left + 1;
            if (left < heap.Count && IsBefore(left, first)) first = left;
            if (right < heap.Count && IsBefore(right, first)) first = right;
            if (first == at) return;
            at = Swap(at, first);
        }
    }

    bool IsBefore(int one, int other) => comparer.Compare(heap[one].Key, heap[other].Key) < 0;

    /// <returns>Where the first one is now.</returns>
    int Swap(int one, int other)
    {
        (heap[one], heap[other]) = (heap[other], heap[one]);
        return other;
    }
}
