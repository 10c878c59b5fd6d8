namespace Wemble.Foundation.Collections;

/// <summary>
/// Returns the entries with the smallest priority first. Entries with equal priorities can come in any order. Implemented as a binary heap:
/// the children of entry i are the entries 2i + 1 and 2i + 2.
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
        MoveUp(heap.Count - 1);
    }

    public KeyValuePair<TPriority, TValue> Dequeue()
    {
        var first = Peek();
        heap[0] = heap[^1];
        heap.RemoveAt(heap.Count - 1);
        MoveDown(0);
        return first;
    }

    public TValue DequeueValue() => Dequeue().Value;

    public KeyValuePair<TPriority, TValue> Peek() => IsEmpty ? throw new InvalidOperationException("Priority queue is empty") : heap[0];
    public TValue PeekValue() => Peek().Value;

    /// <summary>Swaps an entry with its parent as long as the entry comes before the parent.</summary>
    void MoveUp(int index)
    {
        while (index > 0)
        {
            int parent = (index - 1) / 2;
            if (!IsBefore(index, parent)) return;
            Swap(index, parent);
            index = parent;
        }
    }

    /// <summary>Swaps an entry with its smaller child until no child is smaller.</summary>
    void MoveDown(int index)
    {
        while (true)
        {
            int smallest = index;
            int left = index * 2 + 1;
            int right = left + 1;
            if (left < heap.Count && IsBefore(left, smallest)) smallest = left;
            if (right < heap.Count && IsBefore(right, smallest)) smallest = right;
            if (smallest == index) return;
            Swap(index, smallest);
            index = smallest;
        }
    }

    bool IsBefore(int one, int other) => comparer.Compare(heap[one].Key, heap[other].Key) < 0;

    void Swap(int one, int other) => (heap[one], heap[other]) = (heap[other], heap[one]);
}
