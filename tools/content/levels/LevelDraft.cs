using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>How hard a level is, as the player sees it.</summary>
enum Looks { Normal, Difficult, Super }

/// <summary>One level in the making, as the table describes it.</summary>
sealed class LevelDraft(int number, Shape shape)
{
    public int Number { get; } = number;
    public Shape Shape { get; } = shape;
    public CellDraft[,] Cells { get; } = new CellDraft[shape.Width, shape.Height];
    public Looks Looks { get; init; }
    public int Moves { get; init; }
    public int Colours { get; init; }

    /// <summary>Belongs to the tournament's easy pool.</summary>
    public bool IsEasy { get; init; }

    /// <summary>More moves where the tournament plays it.</summary>
    public int TournamentMoves { get; init; }

    /// <summary>How often each colour comes, against 1 for the usual.</summary>
    public double[] Weights { get; } = [.. Target.Colours.Select(_ => 1.0)];

    /// <summary>How many of a hundred new rockets lie across.</summary>
    public int RocketsAcross { get; init; }

    /// <summary>Tiles swim from the left island to the right one.</summary>
    public bool HasStream { get; init; }
    public List<Target> Targets { get; } = [];
    public List<Piece> Falling { get; } = [];
    public JsonArray Lessons { get; } = [];

    /// <summary>Where the table tells each of them.</summary>
    public List<Line> LessonLines { get; } = [];
    public string? FreeTool { get; set; }
    public string Fun { get; set; } = "";
    public Promise? Promise { get; set; }

    public IEnumerable<(int X, int Y, CellDraft Cell)> AllCells() =>
        from y in Enumerable.Range(0, Shape.Height)
        from x in Enumerable.Range(0, Shape.Width)
        select (x, y, Cells[x, y]);

    public bool Has(string piece) => AllCells().Any(c => c.Cell.Piece?.Name == piece);

    public bool Makes(Piece special) => special.IsMadeIn(Number);

    /// <summary>Ever more of it come onto the board.</summary>
    public bool Brings(string target) => SupplyChecks.IsBrought(target, Has, name => Falling.Exists(piece => piece.Name == name));

    /// <summary>The lists of this level: as designed, and those that bend it to its player.</summary>
    public Bend[] Bends => Number < FirstBent ? [Bend.None] : Enum.GetValues<Bend>();

    const int FirstBent = 6;

    // In thousandths, so that the draw's small favour for the first entry never shows.
    const int Whole = 1000, FallingShare = 150, FallingCap = 8;

    List<SpawnDraft> FirstFill(Bend bend) => PlainColours(Whole, bend);

    public List<SpawnDraft> Refills(Bend bend) =>
        [.. Falling.Select(FallingIn), .. PlainColours(Whole - FallingShare * Falling.Count, bend)];

    List<SpawnDraft> PlainColours(int share, Bend bend)
    {
        double[] weights = new ColourMix(Weights[..Colours], WantedColours, isHard: Looks != Looks.Normal).Bent(bend);
        return [.. weights.Select((weight, colour) => new SpawnDraft(colour, (int)Math.Round(share * weight / weights.Sum())))];
    }

    int[] WantedColours =>
        [.. Targets.Select(target => target.Colour).Concat(AllCells().Select(c => c.Cell.Bottle?.Item - Target.FirstColour)).OfType<int>().Distinct()];

    SpawnDraft FallingIn(Piece piece) => new(piece.Falls!.Value, FallingShare, FallingCap, IsLocked: Targets.Exists(t => t.Item == piece.Item));

    public static int DifficultyOf(Looks looks, bool isEasy) => looks switch { Looks.Super => 50, Looks.Difficult => 40, _ => isEasy ? 20 : 30 };

    public JsonObject ToJson()
    {
        var json = new JsonObject
        {
            ["ln"] = Number,
            ["ld"] = DifficultyOf(Looks, IsEasy),
            ["ud"] = (int)Looks,
            ["gcc"] = Shape.Width,
            ["grc"] = Shape.Height,
            ["mv"] = Moves,
            ["bc"] = Looks switch { Looks.Super => 150, Looks.Difficult => 100, _ => 50 },
            ["tm"] = new JsonObject { ["ti"] = new JsonArray([.. Targets.Select(t => new JsonObject { ["t"] = t.Item, ["c"] = t.Count })]) },
            ["sm"] = Spawns(Bend.None),
            ["gr"] = new JsonArray([.. Enumerable.Range(0, Shape.Height).Select(Row)]),
        };
        if (Lessons.Count > 0) (json["ht"], json["ts"]) = (true, Lessons);
        if (Lessons.Count > 0) LessonNumbers.Put(json, Number, Lessons);
        if (TournamentMoves != 0) json["tom"] = TournamentMoves;
        if (Number >= FirstBent) AddBends(json);
        return json;
    }

    JsonObject Spawns(Bend bend)
    {
        const int Horizontal = 1;
        var json = SpawnDraft.ToJson(FirstFill(bend), Refills(bend));
        if (RocketsAcross != 50) (json["rt"], json["rc"]) = (Horizontal, RocketsAcross);
        return json;
    }

    JsonObject Row(int y) => new() { ["c"] = new JsonArray([.. Enumerable.Range(0, Shape.Width).Select(x => Cells[x, y].ToJson(x, y))]) };

    /// <summary>For players who lose it again and again, and for those who win all the time.</summary>
    void AddBends(JsonObject json)
    {
        (json["hdda"], json["ddaes"], json["ddae"], json["ddah"]) = (true, true, true, true);
        json["ddaesm"] = Spawns(Bend.Easier);
        json["ddaem"] = Spawns(Bend.Easiest);
        json["ddahm"] = Spawns(Bend.Harder);
    }
}
