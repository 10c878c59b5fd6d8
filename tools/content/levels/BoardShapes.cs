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
        if (rows.Count == 0 || rows.Exists(row => row.Length != rows[0].Length || row.Trim('.', '#') != ""))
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

    /// <summary>Makes the board for a level, with everything cut out that the level's line says.</summary>
    /// <param name="name">The name of a drawn board, or a size.</param>
    /// <returns>Null if there is no such board. That is reported as a mistake.</returns>
    public Shape? Find(string name, Line line, BuildContext context)
    {
        var whole = ParseSize(name) is var (width, height) ? Shape.Full(width, height) : drawnBoards.GetValueOrDefault(name);
        if (whole == null)
        {
            line.AddMistake(context, $"there is no board '{name}'; write a size like 9x8, or one of {string.Join(", ", drawnBoards.Keys)}");
            return null;
        }
        var shape = new Shape(whole);
        shape.CutCorners((int)line.NumberOption("corners", 0, context, 0, 9));
        if (SizeOption(line, "hole", context) is var (holeWidth, holeHeight))
            shape.CutMiddle(holeWidth, holeHeight, rowsBelow: (shape.Height - holeHeight) / 2);
        if (SizeOption(line, "notch", context) is var (notchWidth, notchHeight))
            shape.CutMiddle(notchWidth, notchHeight, rowsBelow: 0);

        string gap = line.Option("gap") ?? "";
        if (gap is "column" or "cross") shape.CutMiddle(1, shape.Height, rowsBelow: 0);
        if (gap is "row" or "cross") shape.Set(0, shape.Height / 2, shape.Width, 1, exists: false);
        if (gap is not ("" or "column" or "row" or "cross"))
            line.AddMistake(context, $"gap={gap} is unknown; there are column, row and cross");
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
