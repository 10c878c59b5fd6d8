using System.Globalization;

namespace Wemble.LocalServices;

/// <summary>What people type: a Persian keyboard writes other digits than a Latin one, and an Arabic one another yeh and kaf.</summary>
static class Typed
{
    /// <summary>The same on every keyboard. SAVE: names are found by it, and passwords are hashed so.</summary>
    public static string OnAnyKeyboard(string text) =>
        SameLetters(string.Concat(text.Select(sign => CharUnicodeInfo.GetDecimalDigitValue(sign) is >= 0 and var digit
        ? (char)('0' + digit) : sign)));

    /// <summary>SAVE: earlier versions told digits apart, and stored names so.</summary>
    public static string SameLetters(string text) => text.Replace('\u064A', '\u06CC').Replace('\u0643', '\u06A9');

    /// <summary>One form for all spellings that look the same, without blanks, invisible signs and capitals.</summary>
    public static string AsRead(string text) => InOneSpelling(text).ToLowerInvariant();

    /// <summary>As <see cref="AsRead"/>, but with capitals.</summary>
    public static string InOneSpelling(string text) =>
        OnAnyKeyboard(string.Concat(text.Where(letter => !char.IsWhiteSpace(letter)
            && char.GetUnicodeCategory(letter) != UnicodeCategory.Format))).Replace('\u0649', '\u06CC');

    /// <summary>
    /// How the same password may have been typed where digits were told apart: as it is now, and all in Persian or Arabic digits.
    /// </summary>
    public static IEnumerable<string> EarlierForms(string text)
    {
        string latin = OnAnyKeyboard(text);
        return new[] { text, With('\u06F0'), With('\u0660') }.Distinct().Where(form => form != latin);

        string With(char zero) => string.Concat(latin.Select(sign => char.IsAsciiDigit(sign) ? (char)(zero + sign - '0') : sign));
    }
}
