/*
 * Adds shorthand for hash sets; AddRange and SetCapacity change the set itself, while Except
 * builds a new one.
 */
namespace Tavrin.Base.Utility.Extensions;

public static class HashSetExtensions
{
    public static void AddRange<T>(this HashSet<T> set, IEnumerable<T> elements) => set.UnionWith(elements);
    /// <summary>
    /// Called by its class name, because set.Except(other) would choose this method again and never
    /// end.
    /// </summary>
    public static HashSet<T> Except<T>(this HashSet<T> set, HashSet<T> other) => [.. Enumerable.Except(set, other)];
    public static T? FirstElement<T>(this HashSet<T> set) => set.FirstOrDefault();

    /// <summary>Empties the set and reserves memory for a number of elements.</summary>
    public static void SetCapacity<T>(this HashSet<T> set, int capacity)
    {
        set.Clear();
        set.EnsureCapacity(capacity);
    }
}
