using System.Globalization;
using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>The steps of a level's lesson, and the tiles that must lie where the lesson points.</summary>
sealed class Lessons(Workshop shop)
{
    // Tiles by letter, in the order in which cells number their colours from 2 on.
    const string Letters = "RGBYPO";
    const int FirstColour = 2;

    static readonly Dictionary<string, int> parts = new() { ["targets"] = 1, ["moves"] = 2, ["trowel"] = 3, ["rake"] = 4, ["pipe"] = 5 };
    static readonly Dictionary<string, string> free = new() { ["trowel"] = "itf", ["rake"] = "irf", ["pipe"] = "iwf" };

    readonly List<JsonObject> steps = [];
    readonly List<(Line Line, int X, int Y, string Row)> paints = [];

    public void Read(Line line)
    {
        var step = new JsonObject { ["hd"] = true, ["dt"] = line.Text("fa"), ["dtEn"] = line.Text("en") };
        if (line.Text("fa") is null || line.Text("en") is null) line.Wrong(shop, "a lesson speaks both languages: fa=\"...\" en=\"...\"");
        if (line.Text("stands") is { } place) step["dap"] = place switch { "top" => 20, "middle" => 10, _ => 0 };
        if (line.Text("tap") is { } tap) LightTap(line, step, tap);
        if (line.Text("shows") is { } part) step["chi"] = new JsonArray(Known(line, parts, part));
        if (line.Text("free") is { } tool)
        {
            step[Known(line, free, tool) ?? "itf"] = true;
            step["ibd"] = false;
        }
        line.RefuseOthers(shop);
        foreach (var below in line.Below) ReadTiles(below);
        steps.Add(step);
    }

    /// <summary>One cell to tap, with a hand; "last" is the special made in the step before.</summary>
    void LightTap(Line line, JsonObject step, string tap)
    {
        (step["idc"], step["ibd"]) = (true, true);
        var cell = new JsonObject { ["ita"] = true };
        if (tap == "last") cell["is"] = true;
        else if (Place(tap) is var (x, y)) cell["i"] = new JsonObject { ["x"] = x, ["y"] = y };
        else line.Wrong(shop, $"tap={tap} is no cell; write tap=4,3 (column, row) or tap=last");
        step["thc"] = new JsonArray(cell);
    }

    T? Known<T>(Line line, Dictionary<string, T> words, string word)
    {
        if (words.TryGetValue(word, out var value)) return value;
        line.Wrong(shop, $"'{word}' is unknown here; there are {string.Join(", ", words.Keys)}");
        return default;
    }

    void ReadTiles(Line line)
    {
        string row = line.Word(2);
        if (line.Word(0) != "tiles" || Place(line.Word(1)) is not var (x, y) || row.Trim([.. Letters, '.']) != "")
            line.Wrong(shop, $"write: tiles 3,2 .BYB. with the letters {Letters}, and . for a tile left to chance");
        else paints.Add((line, x, y, row));
    }

    static (int X, int Y)? Place(string text) =>
        text.Split(',') is [var x, var y] && int.TryParse(x, CultureInfo.InvariantCulture, out int column)
            && int.TryParse(y, CultureInfo.InvariantCulture, out int row) ? (column, row) : null;

    public void Put(LevelDraft level)
    {
        foreach (var step in steps) level.Lessons.Add(step);
        foreach (var (line, x, y, row) in paints)
            for (int i = 0; i < row.Length; i++)
            {
                if (row[i] == '.') continue;
                if (level.Shape[x + i, y] && level.Cells[x + i, y].Content == Piece.Tile) level.Cells[x + i, y].Colour = FirstColour + Letters.IndexOf(row[i]);
                else line.Wrong(shop, $"there is no plain tile in column {x + i}, row {y}");
            }
    }
}
