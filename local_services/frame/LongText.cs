namespace Wemble.LocalServices;

/// <summary>A text that may be kept although it is longer than <see cref="Db.LongestText"/>: up to <paramref name="Most"/> letters.</summary>
sealed record LongText(string Text, int Most = Pipeline.LargestBody)
{
    /// <summary>What is longer loses its end.</summary>
    public static LongText Cut(string text, int most) => new(text.Length > most ? text[..most] : text, most);
}
