using SkiaSharp;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>
/// The interface parts with the game's own look: buttons, panels, bars and so on. Use it with <c>using static Wemble.Ui.Kit</c>, together
/// with the plain parts of <see cref="Parts"/>. The command <c>stage shot gallery</c> makes a picture of all of them.
/// </summary>
public static partial class Kit
{
    /// <summary>White text with a coloured outline, for coloured backgrounds. It stays on one line.</summary>
    public static Label WhiteText(string words, float size, SKColor outline) =>
        Text(words).Sized(size).Coloured(Theme.CreamWhite, outline).OneLine();

    /// <summary>The heading of a group of parts on a panel.</summary>
    public static Label Heading(string words) => Text(words).Sized(Theme.Heading).Coloured(Theme.SoftInk);

    /// <summary>A less important text beside or below something else, in a softer colour.</summary>
    public static Label Caption(string words) => Text(words).Sized(34).Coloured(Theme.SoftInk);

    /// <summary>A longer text, in the speech font.</summary>
    public static Label Speech(string words) => Text(words).InSpeechFont();

    /// <summary>
    /// A text that comes from outside the game: a player's name, a chat message, a server's text. Markup in it is shown as plain text, and
    /// a text that is too long is cut. This also holds for texts that are set later.
    /// </summary>
    /// <param name="lines">The number of lines after which the text is cut.</param>
    public static Label ExternalText(string words, int lines = 1)
    {
        var label = Text(words).Named("outside");
        label.IsWrittenByOthers = true;
        label.MaxLines = lines;
        return label;
    }
}
