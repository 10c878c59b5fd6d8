using System.Globalization;

namespace Wemble.ContentBuilder;

/// <summary>
/// The shapes that a level's board can have. A level names a board that is drawn in boards.txt, or a size like <c>13x8</c>, and can have
/// cells cut out of it.
/// </summary>
sealed class BoardShapes
{
    readonly Dictionary<string, Shape> drawnBoards = [];

    /// <summary>Reads boards.txt.</summary>
    public static BoardShapes Read(string file, string text, BuildContext context)
    {
        var shapes = new BoardShapes();
        foreach (var line in Line.Read(file, text, context))
        {
            if (line.Word(0) != "board" || line.Words.Count != 2)
            {
                line.AddMistake(context, "write: board NAME, and its rows below");
                continue;
            }
            string name = line.Word(1);
            var shape = ReadRows(line, context);
            if (shape != null && !shapes.drawnBoards.TryAdd(name, shape)) line.AddMistake(context, $"there are two boards '{name}'");
        }
        return shapes;
    }

    static Shape? ReadRows(Line line, BuildContext context)
    {
        var rows = line.Children.Select(row => row.Word(0)).ToList();
        bool IsValid(string row) => row.Length == rows[0].Length && row.All(sign => sign is '#' or '.');
        if (rows.Count == 0 || !rows.TrueForAll(IsValid))
        {
            line.AddMistake(context, "a board needs rows of one length, written with # for a cell and . for a hole");
            return null;
        }
        var shape = new Shape(rows[0].Length, rows.Count);
        for (int y = 0; y < rows.Count; y++)
        {
            for (int x = 0; x < shape.Width; x++) shape[x, y] = rows[y][x] == '#';
        }
        return shape;
    }

    /// <summary>Makes the board for a level, and cuts out the corners, holes and gaps for which the level's line asks.</summary>
    /// <param name="name">The name of a drawn board, or a size.</param>
    /// <returns>Null if there is no such board. That is reported as a mistake.</returns>
    public Shape? MakeBoard(string name, Line line, BuildContext context)
    {
        var size = ParseSize(name);
        var whole = size == null ? drawnBoards.GetValueOrDefault(name) : Shape.Full(size.Value.Width, size.Value.Height);
        if (whole == null)
        {
            line.AddMistake(context, $"there is no board '{name}'; write a size like 9x8, or one of {string.Join(", ", drawnBoards.Keys)}");
            return null;
        }
        var shape = new Shape(whole);  // a copy, because other levels may use the same board
        shape.CutCorners((int)line.NumberOption("corners", context, otherwise: 0, min: 0, max: 9));
        var hole = SizeOption(line, "hole", context);
        if (hole != null) shape.CutMiddle(hole.Value.Width, hole.Value.Height, rowsBelow: (shape.Height - hole.Value.Height) / 2);
        var notch = SizeOption(line, "notch", context);
        if (notch != null) shape.CutMiddle(notch.Value.Width, notch.Value.Height, rowsBelow: 0);

        string gap = line.Option("gap") ?? "";
        if (gap is "column" or "cross") shape.CutMiddle(width: 1, shape.Height, rowsBelow: 0);
        if (gap is "row" or "cross") shape.SetRectangle(left: 0, top: shape.Height / 2, shape.Width, height: 1, exists: false);
        string[] knownGaps = ["", "column", "row", "cross"];
        if (!knownGaps.Contains(gap)) line.AddMistake(context, $"gap={gap} is unknown; there are column, row and cross");
        return shape;
    }

    static (int Width, int Height)? SizeOption(Line line, string name, BuildContext context)
    {
        string? text = line.Option(name);
        if (text == null) return null;
        var size = ParseSize(text);
        if (size == null) line.AddMistake(context, $"{name}={text} is no size; write it like 3x4");
        return size;
    }

    /// <summary>Reads a size like <c>3x4</c>.</summary>
    static (int Width, int Height)? ParseSize(string text)
    {
        if (text.Split('x') is not [var first, var second]) return null;
        if (!int.TryParse(first, CultureInfo.InvariantCulture, out int width)) return null;
        if (!int.TryParse(second, CultureInfo.InvariantCulture, out int height)) return null;
        return (width, height);
    }
}
