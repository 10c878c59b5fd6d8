using System.Text.RegularExpressions;

namespace Wemble.Host;

/// <summary>
/// The reading direction of the player's language. Screens are mirrored and texts aligned by it, and it decides which digits are shown.
/// </summary>
public sealed partial class Reading
{
    const char PersianZero = '\u06F0';

    bool rightToLeft;

    /// <summary>Set by the game when a language is chosen.</summary>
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

    /// <summary>Raised when the direction has changed.</summary>
    public event Action Changed = () => { };

    /// <summary>True while a canvas is laid out whose parts begin at the left side in every language.</summary>
    internal bool IsAlwaysLeftToRight { get; set; }

    /// <summary>Whether the parts that are being placed begin at the right side.</summary>
    internal bool PlacesFromRight => rightToLeft && !IsAlwaysLeftToRight;

    /// <summary>
    /// In right-to-left languages, the layout mirrors all horizontal offsets. For a part that must not be mirrored, this turns its offset
    /// round beforehand.
    /// </summary>
    public float Unmirrored(float offset) => rightToLeft ? -offset : offset;

    /// <summary>
    /// Replaces digits, percent signs and the commas in large numbers by Persian ones if the player reads Persian. Markup stays as it is,
    /// and so do words with Latin letters, such as addresses and codes.
    /// </summary>
    public string WithLocalDigits(string text)
    {
        if (!rightToLeft || !text.AsSpan().ContainsAny("0123456789%,")) return text;
        return SignsAndExceptions().Replace(text, match => match.ValueSpan switch
        {
            [>= '0' and <= '9' and var digit] => ToPersianDigit(digit),
            "%" => "٪",
            "," => "٬",
            _ => match.Value,  // markup or a word with Latin letters
        });
    }

    static string ToPersianDigit(char digit) => $"{(char)(PersianZero + digit - '0')}";

    /// <summary>
    /// Matches markup and words with Latin letters as a whole, so that the digits in them aren't matched. A comma is matched only inside a
    /// number, whose digits may be Persian already.
    /// </summary>
    [GeneratedRegex(@"<[^>]*>|[^\s<]*[A-Za-z][^\s<]*|[0-9%]|(?<=[0-9۰-۹]),(?=[0-9۰-۹]{3})")]
    private static partial Regex SignsAndExceptions();
}
