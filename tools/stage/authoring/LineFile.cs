using System.Text.RegularExpressions;
using Wemble.ContentBuilder;
using Line = Wemble.ContentBuilder.Line;

namespace Wemble.Stage;

/// <summary>A file of the builder's lines, in which single words are changed and every other byte stays.</summary>
sealed partial class LineFile
{
    readonly string file;
    readonly string[] rows;

    public List<Line> Heads { get; }
    public int Changes { get; private set; }

    public LineFile(string file)
    {
        string text = Sources.Read(file);
        var context = new BuildContext(Path.GetDirectoryName(Path.GetFullPath(file))!, built: "");
        (this.file, rows, Heads) = (file, text.Split('\n'), Line.Read(Path.GetFileName(file), text.TrimStart('\uFEFF'), context));
        if (context.Mistakes.Count > 0) throw new FormatException(string.Join('\n', context.Mistakes));
    }

    public void SetWord(Line line, int index, string word) => Put(line, TokensOf(line).Where(token => !IsPair(token)).ElementAt(index), word);

    /// <summary>One that isn't there yet comes last, before a comment.</summary>
    public void SetPair(Line line, string name, string value)
    {
        var tokens = TokensOf(line);
        if (tokens.Find(token => token.Value.StartsWith($"{name}=", StringComparison.Ordinal)) is { } pair) Put(line, pair, $"{name}={value}");
        else Put(line, tokens[^1], $"{tokens[^1].Value} {name}={value}");
    }

    public void Save()
    {
        if (Changes > 0) Sources.Replace(file, string.Join('\n', rows));
    }

    void Put(Line line, Match token, string text)
    {
        rows[line.Number - 1] = rows[line.Number - 1].Remove(token.Index, token.Length).Insert(token.Index, text);
        Changes++;
    }

    List<Match> TokensOf(Line line) => [.. Token().Matches(rows[line.Number - 1]).TakeWhile(token => token.Value != "#")];

    static bool IsPair(Match token) => token.Value[0] != '"' && token.Value.IndexOf('=') > 0;

    [GeneratedRegex("""(?:"[^"]*"|[^ "\r])+""")]
    private static partial Regex Token();
}
