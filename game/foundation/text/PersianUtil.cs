namespace Wemble.Foundation;

/// <summary>Digits as players of the current language read them.</summary>
public static class PersianUtil
{
    const char PersianZero = '\u06F0';

    /// <summary>Persian digits while reading goes from right to left; else the text as it is.</summary>
    public static string EnglishToArabicNumber(string text) => Run.Current.Get<Reading>().RightToLeft ? Shift(text, '0', PersianZero) : text;

    public static string ToLocalizeNumbers(string text) => EnglishToArabicNumber(text);
    public static string ToLocalizeNumbers(int number) => EnglishToArabicNumber($"{number}");

    /// <summary>Western digits, whatever the language.</summary>
    public static string ArabicToEnglishNumber(string text) => Shift(text, PersianZero, '0');

    static string Shift(string text, char fromZero, char toZero)
    {
        if (string.IsNullOrEmpty(text) || !text.AsSpan().ContainsAnyInRange(fromZero, (char)(fromZero + 9))) return text;
        return string.Create(text.Length, (text, fromZero, toZero), static (span, o) =>
        {
            for (int i = 0; i < span.Length; i++)
            {
                int digit = o.text[i] - o.fromZero;
                span[i] = digit is >= 0 and <= 9 ? (char)(o.toZero + digit) : o.text[i];
            }
        });
    }
}
