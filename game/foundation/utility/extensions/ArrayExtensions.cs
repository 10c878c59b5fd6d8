namespace Tavrin.Base.Utility.Extensions;

public static class ArrayExtensions
{
    /// <exception cref="InvalidCastException">An element has another type.</exception>
    public static T[]? ConvertTo<T>(this Array? array) => array == null ? null : [.. array.Cast<T>()];

    public static TResult[] Select<T, TResult>(this T[] array, Func<T, TResult> selector) =>
        Array.ConvertAll(array, new Converter<T, TResult>(selector));

    /// <summary>Selects an array for each element, and joins these arrays.</summary>
    public static TResult[] Select<T, TResult>(this T[] array, Func<T, TResult[]> selector) => [.. array.SelectMany(selector)];
}
