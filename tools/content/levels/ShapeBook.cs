/*
 * Reads hand-drawn boards once, then builds a separate shape for each request from a drawn board
 * or a size. Read fills the dictionary that Find later looks in, so it has to run first. Bad input
 * is reported to the build context as a mistake on its line and yields null or a skipped cut, so
 * one run can report several mistakes.
 */
using System.Globalization;

namespace Wemble.ContentBuilder;

/// <summary>
/// The boards that levels name: drawn ones from <c>boards.txt</c>, and rectangles like <c>13x8</c>, each with pieces cut out.
/// </summary>
sealed class ShapeBook
{
    readonly Dictionary<string, Shape> drawn = [];

    public static ShapeBook Read(string file, string text, BuildContext context)
    {
        var book = new ShapeBook();
        foreach (var line in Line.Read(file, text, context))
        {
            // A board that Draw rejects is reported there and not stored. With a repeated name,
            // the first board stays.
            if (line.Word(0) != "board" || line.Words.Count != 2) line.AddMistake(context, "write: board NAME, and its rows below");
            else if (Draw(line, context) is { } shape && !book.drawn.TryAdd(line.Word(1), shape)) line.AddMistake(context, $"there are two boards '{line.Word(1)}'");
        }
        return book;
    }

    static Shape? Draw(Line line, BuildContext context)
    {
        var rows = line.Children.Select(row => row.Word(0)).ToList();
        // Trim strips only dots and hashes from both ends, so any other character stops it and
        // leaves text behind: "#.a#" becomes "a".
        if (rows.Count == 0 || rows.Exists(row => row.Length != rows[0].Length || row.Trim('.', '#') != ""))
        {
            line.AddMistake(context, "a board needs rows of one length, written with # for a cell and . for a hole");
            return null;
        }
        var shape = new Shape(rows[0].Length, rows.Count);
        for (int y = 0; y < rows.Count; y++)
            for (int x = 0; x < shape.Width; x++) shape[x, y] = rows[y][x] == '#';
        return shape;
    }

    public Shape? Find(string name, Line line, BuildContext context)
    {
        // A name that reads as a size wins over a drawn board of the same name.
        var whole = Sizes(name) is var (width, height) ? Shape.Full(width, height) : drawn.GetValueOrDefault(name);
        if (whole == null)
        {
            line.AddMistake(context, $"there is no board '{name}'; write a size like 9x8, or one of {string.Join(", ", drawn.Keys)}");
            return null;
        }
        // The cuts go into a new Shape, because the drawn one stays in the dictionary for other
        // levels.
        var shape = new Shape(whole);
        shape.CutCorners((int)line.NumberOption("corners", 0, context, 0, 9));
        // Integer division puts an odd spare row below: height 8 and hole 3x3 leave 2 rows above,
        // 3 below.
        if (Cut(line, "hole", context) is var (w, h)) shape.CutMiddle(w, h, above: (shape.Height - h) / 2);
        if (Cut(line, "notch", context) is var (nw, nh)) shape.CutMiddle(nw, nh, above: 0);
        string gap = line.Option("gap") ?? "";
        if (gap is "column" or "cross") shape.CutMiddle(1, shape.Height, above: 0);
        if (gap is "row" or "cross") shape.Set(0, shape.Height / 2, shape.Width, 1, exists: false);
        if (gap is not ("" or "column" or "row" or "cross")) line.AddMistake(context, $"gap={gap} is unknown; there are column, row and cross");
        return shape;
    }

    /// <summary>
    /// Null means no cut, whether the option is absent or unreadable; only the latter is reported.
    /// </summary>
    static (int Width, int Height)? Cut(Line line, string name, BuildContext context)
    {
        if (line.Option(name) is not { } text) return null;
        if (Sizes(text) is { } size) return size;
        line.AddMistake(context, $"{name}={text} is no size; write it like 3x4");
        return null;
    }

    static (int Width, int Height)? Sizes(string text) =>
        text.Split('x') is [var w, var h] && int.TryParse(w, CultureInfo.InvariantCulture, out int width)
            && int.TryParse(h, CultureInfo.InvariantCulture, out int height) ? (width, height) : null;
}
