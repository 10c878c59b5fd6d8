namespace Wemble.LocalServices;

/// <summary>A text that may be stored although it is longer than <see cref="Db.MaxTextLength"/>.</summary>
sealed record LongText(string Text, int MaxLength = Pipeline.MaxBodySize)
{
    /// <summary>Shortens a text that is too long, instead of refusing it.</summary>
    public static LongText Cut(string text, int maxLength) => new(text.Length > maxLength ? text[..maxLength] : text, maxLength);
}
