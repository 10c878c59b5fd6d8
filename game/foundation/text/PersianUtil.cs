namespace Wemble.Foundation;

/// <summary>Converts between Western and Persian digits.</summary>
public static class PersianUtil
{
    const char PersianZero = '\u06F0';

    /// <summary>Converts the digits of a text to Persian ones if the current language is written from right to left.</summary>
    public static string ToLocalizeNumbers(string text) =>
        Run.Current.Get<Reading>().RightToLeft ? ReplaceDigits(text, '0', PersianZero) : text;

    public static string ToLocalizeNumbers(int number) => ToLocalizeNumbers($"{number}");

    /// <summary>The same as <see cref="ToLocalizeNumbers(string)"/>.</summary>
    public static string EnglishToArabicNumber(string text) => ToLocalizeNumbers(text);

    /// <summary>Converts the Persian digits of a text to Western ones, in any language.</summary>
    public static string ArabicToEnglishNumber(string text) => ReplaceDigits(text, PersianZero, '0');

    /// <param name="fromZero">The zero of the digits to replace. The other nine follow it in Unicode.</param>
    /// <param name="toZero">The zero of the new digits.</param>
    static string ReplaceDigits(string text, char fromZero, char toZero)
    {
        if (string.IsNullOrEmpty(text)) return text;
        char fromNine = (char)(fromZero + 9);
        if (!text.AsSpan().ContainsAnyInRange(fromZero, fromNine)) return text;
        return string.Create(text.Length, (text, fromZero, toZero), static (result, source) =>
        {
            for (int i = 0; i < result.Length; i++)
            {
                int digit = source.text[i] - source.fromZero;
                result[i] = digit is >= 0 and <= 9 ? (char)(source.toZero + digit) : source.text[i];
            }
        });
    }
}
