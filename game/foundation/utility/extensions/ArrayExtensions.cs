namespace Tavrin.Base.Utility.Extensions;

public static class ArrayExtensions
{
    /// <exception cref="InvalidCastException">An element is of another type.</exception>
    public static T[]? ConvertTo<T>(this Array? array) => array == null ? null : [.. array.Cast<T>()];

    public static TResult[] Select<T, TResult>(this T[] array, Func<T, TResult> selector) => Array.ConvertAll(array, new Converter<T, TResult>(selector));

    /// <summary>The selected arrays, one after the other.</summary>
    public static TResult[] Select<T, TResult>(this T[] array, Func<T, TResult[]> selector) => [.. array.SelectMany(selector)];
}
