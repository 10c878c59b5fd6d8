/*
 * Treats a list as a queue with two ends, changing it in place.
 */
namespace Tavrin.Base.Utility.Extensions;

public static class ListExtensions
{
    public static void AddFirst<T>(this IList<T> list, T item) => list.Insert(0, item);
    public static void AddLast<T>(this IList<T> list, T item) => list.Add(item);
    public static void RemoveFirst<T>(this IList<T> list) => list.RemoveAt(0);
    /// <summary>
    /// On an empty list the index is -1, so RemoveAt throws.
    /// </summary>
    public static void RemoveLast<T>(this IList<T> list) => list.RemoveAt(list.Count - 1);

    /// <summary>Moves the first element to the end.</summary>
    public static void DoRotateShift<T>(this IList<T> list)
    {
        // Without this, list[0] would throw. Otherwise 1, 2, 3 becomes 2, 3, 1.
        if (list.Count == 0) return;
        var first = list[0];
        list.RemoveAt(0);
        list.Add(first);
    }
}
