namespace Tavrin.Base.Utility.Extensions;

public static class EnumerableExtensions
{
    public static void DoForEach<T>(this IEnumerable<T> sequence, Action<T> action)
    {
        foreach (var element in sequence) action(element);
    }

    public static T? Find<T>(this IEnumerable<T> sequence, Func<T, bool> condition) => sequence.FirstOrDefault(condition);

    /// <summary>The first one of a type.</summary>
    public static T? Get<T>(this System.Collections.IEnumerable sequence) => sequence.OfType<T>().FirstOrDefault();
    public static bool Has<T>(this System.Collections.IEnumerable sequence) => sequence.OfType<T>().Any();

    /// <summary>Every element that was there before; never the first of its kind.</summary>
    public static List<T> FindDuplicates<T>(this IEnumerable<T> sequence, IEqualityComparer<T>? comparer = null) => sequence.FindDuplicates(e => e, comparer);

    public static List<T> FindDuplicates<T, TKey>(this IEnumerable<T> sequence, Func<T, TKey> key, IEqualityComparer<TKey>? comparer = null)
    {
        var known = new HashSet<TKey>(comparer);
        return [.. sequence.Where(element => !known.Add(key(element)))];
    }
}
