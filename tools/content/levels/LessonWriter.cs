using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>
/// Writes the lesson of a level, and paints the groups of tiles that it tells the player to tap. Each line <c>lesson</c> in levels.txt is
/// one step of the lesson.
/// </summary>
sealed class LessonWriter(BuildContext context)
{
    // The names of the JSON members of a step: see the game's CoreTutorialStep.
    const string HasDialog = "hd", PersianText = "dt", EnglishText = "dtEn";
    const string HighlightedParts = "chi", HighlightedCells = "thc", DisablesOtherCells = "idc", DisablesBoosters = "ibd";

    // The names of the JSON members of a highlighted cell: see the game's TutorialHighlighCell.
    const string Position = "i", ShowsHand = "ita", IsLastSpecial = "is", CannotBeTapped = "dt";

    /// <summary>The parts of the screen that a step can highlight, with the game's numbers for them.</summary>
    static readonly Dictionary<string, int> screenParts = new()
    {
        ["targets"] = 1, ["moves"] = 2, ["trowel"] = 3, ["rake"] = 4, ["pipe"] = 5,
    };

    /// <summary>The tools that a step can give to the player, with the names of the JSON members that say so.</summary>
    static readonly Dictionary<string, string> freeTools = new() { ["trowel"] = "itf", ["rake"] = "irf", ["pipe"] = "iwf" };

    readonly List<Line> stepLines = [];

    public void AddStep(Line line) => stepLines.Add(line);

    /// <summary>Writes the lesson into the level. Call it when all pieces are placed, because the lesson points at them.</summary>
    public void WriteTo(LevelDraft level)
    {
        var painter = new GroupPainter(level);
        foreach (var line in stepLines)
        {
            var step = new JsonObject { [HasDialog] = true, [PersianText] = line.Option("fa"), [EnglishText] = line.Option("en") };
            if (line.Option("fa") is null || line.Option("en") is null)
                line.AddMistake(context, "a lesson speaks both languages: fa=\"...\" en=\"...\"");
            if (line.Option("shows") is { } part) step[HighlightedParts] = new JsonArray(Find(line, screenParts, part));
            if (line.Option("free") is { } tool)
            {
                level.FreeTool = tool;
                WriteFreeTool(line, step, tool);
            }
            if (line.Option("group") is not null) ShowGroup(line, step, painter, level);
            if (line.Option("tap") is { } tapped) ShowPieceToTap(line, step, tapped, level);
            if (line.Option("lights") is { } pieceName) HighlightAll(line, step, pieceName, level);

            // A step that highlights something darkens the rest of the board. Dark cells can't be tapped.
            if (step.ContainsKey(HighlightedParts) || step.ContainsKey(HighlightedCells)) step[DisablesOtherCells] = true;
            line.RejectUnknownOptions(context);
            level.LessonSteps.Add(step);
            level.LessonStepLines.Add(line);
        }
    }

    /// <summary>Writes into the step that the player gets a tool for free. Nothing but this tool can be tapped.</summary>
    void WriteFreeTool(Line line, JsonObject step, string tool)
    {
        step[HighlightedParts] = new JsonArray(Find(line, screenParts, tool));
        step[Find(line, freeTools, tool) ?? ""] = true;
    }

    /// <summary>Paints a group of tiles inside, beside or under a piece, or near a cell, and tells the player to tap it.</summary>
    void ShowGroup(Line line, JsonObject step, GroupPainter painter, LevelDraft level)
    {
        int size = (int)line.NumberOption("group", context, otherwise: 3, min: 2, max: 30);
        int colour = Find(line, ColoursOf(level), line.Option("colour") ?? "red");
        List<(int X, int Y)>? group;
        List<(int X, int Y)> cellsOfNeighbour = [];  // these are highlighted together with the group
        var cover = FindPiece(line, line.Option("inside"));
        var neighbour = cover != null ? null : FindPiece(line, line.Option("beside") ?? line.Option("under"));
        if (cover != null)
        {
            group = painter.PaintInside(cover, size, colour);
        }
        else if (neighbour != null)
        {
            var painted = painter.PaintBeside(neighbour, size, colour, under: line.Option("under") != null);
            group = painted?.Group;
            cellsOfNeighbour = painted?.PieceCells ?? [];
        }
        else
        {
            var place = SpotFinder.ParseCell(line.Option("at") ?? "") ?? (level.Shape.Width / 2, level.Shape.Height / 2);
            group = painter.PaintNear(place, size, colour);
        }
        if (group == null)
        {
            line.AddMistake(context, $"there is no room for a group of {size} there: ask for a smaller one, or move the piece");
            return;
        }
        // The game highlights the whole group of this cell.
        var cellToTap = new JsonObject { [Position] = ToJson(group[0].X, group[0].Y) };
        AskForTap(step, cellToTap, cellsOfNeighbour);
    }

    /// <returns>Null without a name. An unknown name is reported as a mistake.</returns>
    Piece? FindPiece(Line line, string? name) => name == null ? null : Find(line, Piece.Placeable, name);

    /// <summary>The colours of the level, with their numbers.</summary>
    static Dictionary<string, int> ColoursOf(LevelDraft level) =>
        Target.Colours[..level.ColourCount].Index().ToDictionary(c => c.Item, c => c.Index);

    /// <summary>Tells the player to tap a piece.</summary>
    /// <param name="name">
    /// The piece; the one nearest to the middle is shown. Or "last" for the special that the step before has made.
    /// </param>
    void ShowPieceToTap(Line line, JsonObject step, string name, LevelDraft level)
    {
        if (name == "last")
        {
            AskForTap(step, new() { [IsLastSpecial] = true }, otherCells: []);
            return;
        }
        double middleX = (level.Shape.Width - 1) / 2.0, middleY = (level.Shape.Height - 1) / 2.0;
        var pieces = level.AllCells()
            .Where(c => c.Cell.Piece?.Name == name)
            .OrderBy(c => Math.Abs(c.X - middleX) + Math.Abs(c.Y - middleY))
            .ToList();
        if (pieces.Count == 0) line.AddMistake(context, $"there is no {name} on the board: place one");
        else AskForTap(step, new() { [Position] = ToJson(pieces[0].X, pieces[0].Y) }, otherCells: []);
    }

    /// <summary>Shows a hand that taps on a cell. The game highlights the whole group of that cell, and here some more cells.</summary>
    static void AskForTap(JsonObject step, JsonObject cellToTap, List<(int X, int Y)> otherCells)
    {
        step[DisablesBoosters] = true;
        cellToTap[ShowsHand] = true;
        var cells = new JsonArray(cellToTap);
        foreach (var (x, y) in otherCells) cells.Add(HighlightedCell(x, y));
        step[HighlightedCells] = cells;
    }

    /// <summary>Highlights all pieces of one kind, because the text of the lesson speaks of them.</summary>
    void HighlightAll(Line line, JsonObject step, string pieceName, LevelDraft level)
    {
        var placesOfPieces = level.AllCells().Where(c => c.Cell.Piece?.Name == pieceName).Select(c => (c.X, c.Y)).ToHashSet();
        if (placesOfPieces.Count == 0) line.AddMistake(context, $"there is no {pieceName} on the board: place one");
        step[HighlightedCells] ??= new JsonArray();
        var highlightedCells = (JsonArray)step[HighlightedCells]!;
        foreach (var (x, y, cell) in level.AllCells())
        {
            var place = cell.PartOf ?? (x, y);  // a large piece has one place, to which its other cells refer
            if (placesOfPieces.Contains(place)) highlightedCells.Add(HighlightedCell(x, y));
        }
    }

    /// <summary>A cell that is highlighted, but can't be tapped.</summary>
    static JsonObject HighlightedCell(int x, int y) => new() { [Position] = ToJson(x, y), [CannotBeTapped] = true };

    static JsonObject ToJson(int x, int y) => new() { ["x"] = x, ["y"] = y };

    /// <summary>Looks up a word. An unknown word is reported as a mistake.</summary>
    T? Find<T>(Line line, Dictionary<string, T> words, string word)
    {
        if (words.TryGetValue(word, out var value)) return value;
        line.AddMistake(context, $"'{word}' is unknown here; there are {string.Join(", ", words.Keys)}");
        return default;
    }
}
