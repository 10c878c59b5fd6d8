using SkiaSharp;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>
/// The game's own interface parts, for <c>using static Wemble.Ui.Kit</c> beside the plain ones of <see cref="Parts"/>.
/// <c>stage shot gallery</c> shows them all.
/// </summary>
public static partial class Kit
{
    /// <summary>White words on something coloured.</summary>
    public static Label WhiteText(string words, float size, SKColor lip) => Text(words).Sized(size).Coloured(Theme.CreamWhite, lip).OneLine();

    /// <summary>Over a group of parts on a panel.</summary>
    public static Label Heading(string words) => Text(words).Sized(Theme.Heading).Coloured(Theme.SoftInk);

    /// <summary>A softer line beside or below the thing that counts.</summary>
    public static Label Caption(string words) => Text(words).Sized(34).Coloured(Theme.SoftInk);

    /// <summary>Long text, as people speak.</summary>
    public static Label Speech(string words) => Text(words).Spoken();

    /// <summary>What others wrote (names, chat, a server's words), also when it is set later: shown as it is, and cut to its room.</summary>
    public static Label ExternalText(string words, int lines = 1)
    {
        var label = Text(words).Named("outside");
        (label.IsWrittenByOthers, label.MaxLines) = (true, lines);
        return label;
    }
}
