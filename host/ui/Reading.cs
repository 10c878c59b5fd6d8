using System.Text.RegularExpressions;

namespace Wemble.Host;

/// <summary>The run's direction of reading. The localization sets it; screens and texts mirror themselves by it.</summary>
public sealed partial class Reading
{
    const char PersianZero = '\u06F0';

    bool rightToLeft;

    public event Action Changed = () => { };

    /// <summary>Parts are placed from the right; not on a canvas that keeps to the left, while that is laid out.</summary>
    internal bool PlacesFromRight => rightToLeft && !KeepsLeft;
    internal bool KeepsLeft { get; set; }

    public bool RightToLeft
    {
        get => rightToLeft;
        set
        {
            if (rightToLeft == value) return;
            rightToLeft = value;
            Changed();
        }
    }

    /// <summary>Words in the digits and percent signs of their readers. Markup stays as it is, and so does what holds Latin letters: addresses, codes.</summary>
    public string WithLocalDigits(string words) => rightToLeft && words.AsSpan().ContainsAny("0123456789%")
        ? DigitsAndOthers().Replace(words, part => part.ValueSpan switch
        {
            [>= '0' and <= '9' and var digit] => $"{(char)(PersianZero + digit - '0')}",
            "%" => "٪",
            _ => part.Value,
        }) : words;

    [GeneratedRegex(@"<[^>]*>|[^\s<]*[A-Za-z][^\s<]*|[0-9%]")] private static partial Regex DigitsAndOthers();
}
