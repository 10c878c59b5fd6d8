using System.Globalization;

namespace Wemble.LocalServices;

/// <summary>
/// Makes texts comparable that were typed on different keyboards. A Persian keyboard writes other digits than a Latin one, and an Arabic
/// one writes other characters for the letters yeh and kaf.
/// </summary>
static class Typed
{
    const char ArabicYeh = '\u064A', ArabicKaf = '\u0643', PersianYeh = '\u06CC', PersianKaf = '\u06A9', AlefMaksura = '\u0649';
    const char PersianZero = '\u06F0', ArabicZero = '\u0660';

    /// <summary>
    /// Replaces all digits by Latin ones, and Arabic letters by Persian ones. SAVE: don't change this form, because names are stored and
    /// passwords are hashed in it.
    /// </summary>
    public static string WithStandardCharacters(string text) => WithPersianLetters(string.Concat(text.Select(ToLatinDigit)));

    /// <returns>The same character if it isn't a digit.</returns>
    static char ToLatinDigit(char character)
    {
        int digit = CharUnicodeInfo.GetDecimalDigitValue(character);
        return digit >= 0 ? (char)('0' + digit) : character;
    }

    /// <summary>
    /// Replaces Arabic letters by Persian ones, but no digits. SAVE: don't change this form, because earlier versions stored names in it.
    /// </summary>
    public static string WithPersianLetters(string text) => text.Replace(ArabicYeh, PersianYeh).Replace(ArabicKaf, PersianKaf);

    /// <summary>Two texts that look the same have the same key. Blanks, invisible characters and capitals make no difference.</summary>
    public static string ComparisonKey(string text) => CaseSensitiveKey(text).ToLowerInvariant();

    public static string CaseSensitiveKey(string text)
    {
        var visible = text.Where(letter => !char.IsWhiteSpace(letter) && char.GetUnicodeCategory(letter) != UnicodeCategory.Format);
        return WithStandardCharacters(string.Concat(visible)).Replace(AlefMaksura, PersianYeh);
    }

    /// <summary>
    /// Earlier versions hashed a password with the digits that the player's keyboard had. Returns the forms that it may have had then: as
    /// it was typed now, and with Persian or Arabic digits. The caller tries <see cref="WithStandardCharacters"/> before these.
    /// </summary>
    public static IEnumerable<string> EarlierForms(string text)
    {
        string latin = WithStandardCharacters(text);
        return new[] { text, WithDigits(PersianZero), WithDigits(ArabicZero) }.Distinct().Where(form => form != latin);

        string WithDigits(char zero) =>
            string.Concat(latin.Select(letter => char.IsAsciiDigit(letter) ? (char)(zero + letter - '0') : letter));
    }
}
