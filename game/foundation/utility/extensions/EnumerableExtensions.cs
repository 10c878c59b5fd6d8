namespace Tavrin.Base.Utility.Extensions;

public static class EnumerableExtensions
{
    public static void DoForEach<T>(this IEnumerable<T> sequence, Action<T> action)
    {
        foreach (var element in sequence) action(element);
    }

    public static T? Find<T>(this IEnumerable<T> sequence, Func<T, bool> condition) => sequence.FirstOrDefault(condition);

    /// <summary>Returns the first element of this type, or null.</summary>
    public static T? Get<T>(this System.Collections.IEnumerable sequence) => sequence.OfType<T>().FirstOrDefault();

    /// <summary>Whether the sequence has an element of this type.</summary>
    public static bool Has<T>(this System.Collections.IEnumerable sequence) => sequence.OfType<T>().Any();

    /// <summary>Returns all elements that equal an earlier one. Of three equal elements, the second and third are returned.</summary>
    public static List<T> FindDuplicates<T>(this IEnumerable<T> sequence, IEqualityComparer<T>? comparer = null) =>
        sequence.FindDuplicates(e => e, comparer);

    /// <summary>Returns all elements that have the same key as an earlier one.</summary>
    public static List<T> FindDuplicates<T, TKey>(this IEnumerable<T> sequence, Func<T, TKey> key, IEqualityComparer<TKey>? comparer = null)
    {
        var knownKeys = new HashSet<TKey>(comparer);
        return [.. sequence.Where(element => !knownKeys.Add(key(element)))];
    }
}
