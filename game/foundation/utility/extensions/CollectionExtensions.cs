namespace Tavrin.Base.Utility.Extensions;

public static class CollectionExtensions
{
    /// <summary>A hash code that doesn't depend on the order of the elements.</summary>
    public static int GetCollectionHashCode<T>(this IReadOnlyCollection<T> collection)
    {
        int sum = collection.Count + 10;
        foreach (var element in collection) sum = unchecked(sum + (element?.GetHashCode() ?? 0));
        return sum;
    }

    public static T GetRandomElement<T>(this IReadOnlyCollection<T> collection) =>
        collection.ElementAt(Run.Current.GameRandom.Next(collection.Count));
    public static bool IsEmpty<T>(this IReadOnlyCollection<T> collection) => collection.Count == 0;
    public static T Last<T>(this IReadOnlyCollection<T> collection) => collection.ElementAt(collection.Count - 1);

    /// <summary>
    /// Returns the element with the greatest key, the first one if several have it. Returns the default value if the collection is empty.
    /// </summary>
    public static T? MaxElement<T, TKey>(this IReadOnlyCollection<T> collection, Func<T, TKey> key) =>
        collection.Count == 0 ? default : collection.MaxBy(key);

    /// <summary>
    /// Returns the element with the smallest key, the first one if several have it. Returns the default value if the collection is empty.
    /// </summary>
    public static T? MinElement<T, TKey>(this IReadOnlyCollection<T> collection, Func<T, TKey> key) =>
        collection.Count == 0 ? default : collection.MinBy(key);

    public static string ToConcatString<T>(this IReadOnlyCollection<T> collection) => string.Join(", ", collection);
}
