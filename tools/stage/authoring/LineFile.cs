using System.Text.RegularExpressions;
using Wemble.ContentBuilder;
using Line = Wemble.ContentBuilder.Line;

namespace Wemble.Stage;

/// <summary>
/// Changes single words in a content source that consists of lines, such as levels.txt or a .story file. Everything else in the file stays
/// as it is, also blanks and comments.
/// </summary>
sealed partial class LineFile
{
    readonly string file;
    readonly string[] textLines;

    /// <summary>The lines that aren't indented. The indented lines below each are its children.</summary>
    public List<Line> TopLevelLines { get; }

    /// <summary>How many words have been changed.</summary>
    public int Changes { get; private set; }

    public LineFile(string file)
    {
        string text = Sources.Read(file);
        var context = new BuildContext(Path.GetDirectoryName(Path.GetFullPath(file))!, built: "");  // only collects the mistakes
        this.file = file;
        textLines = text.Split('\n');  // with the byte order mark, so the file keeps it
        TopLevelLines = Line.Read(Path.GetFileName(file), text.TrimStart('\uFEFF'), context);
        if (context.Mistakes.Count > 0) throw new FormatException(string.Join('\n', context.Mistakes));
    }

    /// <param name="index">Only words count, not pairs such as <c>looks=super</c>.</param>
    public void SetWord(Line line, int index, string word)
    {
        var oldWord = TokensOf(line).Where(token => !IsPair(token)).ElementAt(index);
        Replace(line, oldWord, word);
    }

    /// <summary>
    /// Sets a pair such as <c>looks=super</c>. If the line doesn't have it yet, adds it at the end, but before a comment.
    /// </summary>
    public void SetPair(Line line, string name, string value)
    {
        var tokens = TokensOf(line);
        var oldPair = tokens.Find(token => token.Value.StartsWith($"{name}=", StringComparison.Ordinal));
        if (oldPair != null) Replace(line, oldPair, $"{name}={value}");
        else Replace(line, tokens[^1], $"{tokens[^1].Value} {name}={value}");
    }

    public void Save()
    {
        if (Changes > 0) Sources.Write(file, string.Join('\n', textLines));
    }

    void Replace(Line line, Match token, string newText)
    {
        string oldLine = textLines[line.Number - 1];
        textLines[line.Number - 1] = oldLine.Remove(token.Index, token.Length).Insert(token.Index, newText);
        Changes++;
    }

    /// <summary>The words and pairs of a line, without its comment.</summary>
    List<Match> TokensOf(Line line) => [.. Token().Matches(textLines[line.Number - 1]).TakeWhile(token => token.Value != "#")];

    static bool IsPair(Match token) => token.Value[0] != '"' && token.Value.IndexOf('=') > 0;

    /// <summary>Text up to the next space that isn't in quotation marks.</summary>
    [GeneratedRegex("""(?:"[^"]*"|[^ "\r])+""")]
    private static partial Regex Token();
}
