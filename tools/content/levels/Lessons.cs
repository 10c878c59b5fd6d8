/*
 * Collects the lesson lines of a level and later turns each into a JSON step, painting the groups
 * of tiles that a step asks for. Read only stores a line. Put does the work, one step per line,
 * and lets each option add its members to the same step, where a later option may replace or
 * extend what an earlier one wrote. A wrong word or a missing place is reported as a mistake on
 * the line, and the step is added all the same.
 */
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>The steps of a level's lesson, and the tiles that must lie where the lesson points.</summary>
sealed class Lessons(BuildContext context)
{
    static readonly Dictionary<string, int> parts = new() { ["targets"] = 1, ["moves"] = 2, ["trowel"] = 3, ["rake"] = 4, ["pipe"] = 5 };
    /// <summary>
    /// Each tool must also be a key of parts, because Give looks it up in both. "moves" is only in
    /// parts, so free=moves is reported.
    /// </summary>
    static readonly Dictionary<string, string> free = new() { ["trowel"] = "itf", ["rake"] = "irf", ["pipe"] = "iwf" };

    /// <summary>
    /// The order of reading becomes the order of the steps. Put doesn't empty the list, so a second
    /// call would add the steps again.
    /// </summary>
    readonly List<Line> lines = [];

    public void Read(Line line) => lines.Add(line);

    /// <summary>After all pieces lie: groups are painted around them.</summary>
    public void Put(LevelDraft level)
    {
        var painter = new GroupPainter(level);
        // Tiles painted for one step are no longer free for the next, so an earlier line gets the
        // first choice of place.
        foreach (var line in lines)
        {
            var step = new JsonObject { ["hd"] = true, ["dt"] = line.Option("fa"), ["dtEn"] = line.Option("en") };
            if (line.Option("fa") is null || line.Option("en") is null) line.AddMistake(context, "a lesson speaks both languages: fa=\"...\" en=\"...\"");
            if (line.Option("shows") is { } part) step["chi"] = new JsonArray(Known(line, parts, part));
            if (line.Option("free") is { } tool) Give(line, step, level.FreeTool = tool);
            if (line.Option("group") is not null) ShowGroup(line, step, painter, level);
            if (line.Option("tap") is { } tap) ShowPiece(line, step, tap, level);
            // Must come after group and tap: those replace the array in "thc", while LightAll
            // appends to it.
            if (line.Option("lights") is { } seen) LightAll(line, step, seen, level);
            // Such a step darkens the board, and the dark cells take no taps.
            if (step.ContainsKey("chi") || step.ContainsKey("thc")) step["idc"] = true;
            line.RejectUnknownOptions(context);
            level.Lessons.Add(step);
            level.LessonLines.Add(line);
        }
    }

    /// <summary>
    /// A failed lookup gives null for strings and pieces, but 0 for numbers. So an unknown colour
    /// goes on as colour 0.
    /// </summary>
    T? Known<T>(Line line, Dictionary<string, T> words, string word)
    {
        if (words.TryGetValue(word, out var value)) return value;
        line.AddMistake(context, $"'{word}' is unknown here; there are {string.Join(", ", words.Keys)}");
        return default;
    }

    /// <summary>What the words speak of, where it does not lie beside what is tapped.</summary>
    void LightAll(Line line, JsonObject step, string name, LevelDraft level)
    {
        var pieces = level.AllCells().Where(c => c.Cell.Piece?.Name == name).Select(c => (c.X, c.Y)).ToHashSet();
        if (pieces.Count == 0) line.AddMistake(context, $"there is no {name} on the board: place one");
        var cells = (JsonArray)(step["thc"] ??= new JsonArray());
        // The other cells of a large piece refer to its place. For a piece at (4, 3), a cell (5,
        // 3) with PartOf (4, 3) is lit too.
        foreach (var (x, y, cell) in level.AllCells())
            if (pieces.Contains(cell.PartOf ?? (x, y))) cells.Add(LookedAt(x, y));
    }

    /// <summary>
    /// Builds new objects for each call, because a JSON node can have only one parent. Here "dt"
    /// forbids taps, while in a step it holds the text.
    /// </summary>
    static JsonObject LookedAt(int x, int y) => new() { ["i"] = new JsonObject { ["x"] = x, ["y"] = y }, ["dt"] = true };

    /// <summary>Nothing but this tool can be tapped.</summary>
    void Give(Line line, JsonObject step, string tool)
    {
        step["chi"] = new JsonArray(Known(line, parts, tool));
        step[Known(line, free, tool) ?? ""] = true;
    }

    void ShowGroup(Line line, JsonObject step, GroupPainter painter, LevelDraft level)
    {
        int size = (int)line.NumberOption("group", 3, context, 2, 30), colour = Known(line, ColoursOf(level), line.Option("colour") ?? "red");
        List<(int X, int Y)>? group, piece = null;
        // An unknown piece is reported and falls through to the next branch, at last to the cell
        // in "at" or the middle of the board.
        if (line.Option("inside") is { } word && Known(line, Piece.All, word) is { } cover) group = painter.Inside(cover, size, colour);
        else if ((line.Option("beside") ?? line.Option("under")) is { } name && Known(line, Piece.All, name) is { } beside)
            (group, piece) = painter.Beside(beside, size, colour, under: line.Option("under") != null) is var (tiles, body) ? (tiles, body) : (null, null);
        else group = painter.Near(Places.CellOf(line.Option("at") ?? "") ?? (level.Shape.Width / 2, level.Shape.Height / 2), size, colour);
        if (group == null) line.AddMistake(context, $"there is no room for a group of {size} there: ask for a smaller one, or move the piece");
        else Light(step, group, piece ?? []);
    }

    static Dictionary<string, int> ColoursOf(LevelDraft level) => Target.Colours[..level.Colours].Index().ToDictionary(c => c.Item, c => c.Index);

    /// <summary>A piece by its name, the one nearest to the middle; or "last": the special made in the step before.</summary>
    void ShowPiece(Line line, JsonObject step, string tap, LevelDraft level)
    {
        // Where this special will lie is only known during play, so a flag takes the place of a
        // position.
        if (tap == "last")
        {
            (step["ibd"], step["thc"]) = (true, new JsonArray(new JsonObject { ["is"] = true, ["ita"] = true }));
            return;
        }
        // With a width of 8 the middle is 3.5, so columns 3 and 4 are equally near. The sort is
        // stable: on a tie, the first piece from AllCells wins.
        double middleX = (level.Shape.Width - 1) / 2.0, middleY = (level.Shape.Height - 1) / 2.0;
        var found = level.AllCells().Where(c => c.Cell.Piece?.Name == tap).OrderBy(c => Math.Abs(c.X - middleX) + Math.Abs(c.Y - middleY)).ToList();
        if (found.Count == 0) line.AddMistake(context, $"there is no {tap} on the board: place one");
        else Light(step, [(found[0].X, found[0].Y)], []);
    }

    /// <summary>The hand taps on the first cell, which lights all of its group; the piece is only looked at.</summary>
    static void Light(JsonObject step, List<(int X, int Y)> tapped, List<(int X, int Y)> seen)
    {
        step["ibd"] = true;
        var cells = new JsonArray(new JsonObject { ["i"] = new JsonObject { ["x"] = tapped[0].X, ["y"] = tapped[0].Y }, ["ita"] = true });
        foreach (var (x, y) in seen) cells.Add(LookedAt(x, y));
        step["thc"] = cells;
    }
}
