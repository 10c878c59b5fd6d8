using System.Text.Json.Nodes;

namespace Wemble.ContentBuilder;

/// <summary>How hard a level is, as the player sees it.</summary>
enum ShownDifficulty { Normal, Difficult, Super }

/// <summary>One level while it is made from the lines of levels.txt.</summary>
sealed class LevelDraft(int number, Shape shape)
{
    /// <summary>From this level on, the game adjusts the difficulty to the player.</summary>
    const int FirstAdjustedLevel = 6;

    /// <summary>
    /// The weights of a spawn list add up to this. The game's random draw favours the first entry by one part of the sum, which doesn't
    /// matter with such large weights.
    /// </summary>
    const int WeightSum = 1000;

    /// <summary>How often a piece that refills the board falls in, and how many of this piece may be on the board at once.</summary>
    const int FallingPieceWeight = 150, FallingPieceCap = 8;

    public int Number { get; } = number;
    public Shape Shape { get; } = shape;
    public CellDraft[,] Cells { get; } = new CellDraft[shape.Width, shape.Height];
    public ShownDifficulty ShownDifficulty { get; init; }
    public int Moves { get; init; }

    /// <summary>How many colours the tiles have.</summary>
    public int ColourCount { get; init; }

    /// <summary>True if the level belongs to the easy levels of the tournament.</summary>
    public bool IsEasy { get; init; }

    /// <summary>How many more moves the player has when the level is played in the tournament.</summary>
    public int TournamentMoves { get; init; }

    /// <summary>How often each colour falls onto the board. The usual weight is 1.</summary>
    public double[] ColourWeights { get; } = [.. Target.Colours.Select(_ => 1.0)];

    /// <summary>The percentage of new rockets that fly to the sides. The others fly up and down.</summary>
    public int HorizontalRocketPercentage { get; init; }

    /// <summary>True if tiles that leave the left half of the board at the bottom come in at the top of the right half.</summary>
    public bool HasPortals { get; init; }
    public List<Target> Targets { get; } = [];

    /// <summary>The pieces that fall onto the board together with the tiles.</summary>
    public List<Piece> FallingPieces { get; } = [];
    public JsonArray LessonSteps { get; } = [];

    /// <summary>The line of levels.txt for each step of the lesson.</summary>
    public List<Line> LessonStepLines { get; } = [];

    /// <summary>The tool that a lesson gives to the player.</summary>
    public string? FreeTool { get; set; }

    /// <summary>What is fun about the level, for people who edit it.</summary>
    public string Fun { get; set; } = "";
    public Promise? Promise { get; set; }

    /// <summary>Row by row, from the top left.</summary>
    public IEnumerable<(int X, int Y, CellDraft Cell)> AllCells() =>
        from y in Enumerable.Range(0, Shape.Height)
        from x in Enumerable.Range(0, Shape.Width)
        select (x, y, Cells[x, y]);

    public bool Has(string piece) => AllCells().Any(c => c.Cell.Piece?.Name == piece);

    /// <summary>Whether a large group of tiles leaves this special.</summary>
    public bool CanMake(Piece special) => special.IsMadeIn(Number);

    /// <summary>Whether new pieces of this kind come onto the board again and again.</summary>
    public bool HasEndlessSupplyOf(string piece) =>
        SupplyChecks.IsEndless(piece, isOnBoard: Has, fallsIn: name => FallingPieces.Exists(falling => falling.Name == name));

    /// <summary>The adjustments that the level needs spawn lists for.</summary>
    public DifficultyAdjustment[] Adjustments =>
        Number < FirstAdjustedLevel ? [DifficultyAdjustment.None] : Enum.GetValues<DifficultyAdjustment>();

    /// <summary>What the board is filled with at the start.</summary>
    List<SpawnDraft> FirstFill(DifficultyAdjustment adjustment) => PlainColours(WeightSum, adjustment);

    /// <summary>What falls onto the board during the level.</summary>
    public List<SpawnDraft> Refills(DifficultyAdjustment adjustment)
    {
        int weightOfColours = WeightSum - FallingPieceWeight * FallingPieces.Count;
        return [.. FallingPieces.Select(RefillWith), .. PlainColours(weightOfColours, adjustment)];
    }

    /// <summary>A piece that is a target only falls while the board has fewer of it than the player still needs.</summary>
    SpawnDraft RefillWith(Piece piece)
    {
        bool isTarget = Targets.Exists(target => target.Item == piece.Item);
        return new(piece.Falls!.Value, FallingPieceWeight, FallingPieceCap, IsLimitedByTarget: isTarget);
    }

    List<SpawnDraft> PlainColours(int weightSum, DifficultyAdjustment adjustment)
    {
        bool isHard = ShownDifficulty != ShownDifficulty.Normal;
        double[] weights = new ColourMix(ColourWeights[..ColourCount], WantedColours, isHard).Adjusted(adjustment);
        return [.. weights.Select((weight, colour) => new SpawnDraft(colour, (int)Math.Round(weightSum * weight / weights.Sum())))];
    }

    /// <summary>The colours that the player must collect, for a target or for a bottle.</summary>
    int[] WantedColours
    {
        get
        {
            var ofTargets = Targets.Select(target => target.Colour);
            var ofBottles = AllCells().Select(c => c.Cell.Bottle?.Item - Target.FirstColour);
            return [.. ofTargets.Concat(ofBottles).OfType<int>().Distinct()];
        }
    }

    /// <summary>
    /// The game's number for the difficulty. It decides after how many losses the level becomes easier, and to which pool of the
    /// tournament it belongs.
    /// </summary>
    public static int DifficultyOf(ShownDifficulty shown, bool isEasy) =>
        shown switch { ShownDifficulty.Super => 50, ShownDifficulty.Difficult => 40, _ => isEasy ? 20 : 30 };

    /// <summary>The level as the game reads it, with the short names of its <c>LevelModel</c>.</summary>
    public JsonObject ToJson()
    {
        var targets = Targets.Select(target => new JsonObject { ["t"] = target.Item, ["c"] = target.Count });
        int baseCoins = ShownDifficulty switch { ShownDifficulty.Super => 150, ShownDifficulty.Difficult => 100, _ => 50 };
        var json = new JsonObject
        {
            ["ln"] = Number,
            ["ld"] = DifficultyOf(ShownDifficulty, IsEasy),
            ["ud"] = (int)ShownDifficulty,
            ["gcc"] = Shape.Width,
            ["grc"] = Shape.Height,
            ["mv"] = Moves,
            ["bc"] = baseCoins,
            ["tm"] = new JsonObject { ["ti"] = new JsonArray([.. targets]) },
            ["sm"] = SpawnLists(DifficultyAdjustment.None),
            ["gr"] = new JsonArray([.. Enumerable.Range(0, Shape.Height).Select(RowToJson)]),
        };
        if (LessonSteps.Count > 0)
        {
            json["ht"] = true;  // the level has a lesson
            json["ts"] = LessonSteps;
            LessonNumbers.AddTo(json, Number, LessonSteps);  // with these numbers, the game reports how far players get in the lesson
        }
        if (TournamentMoves != 0) json["tom"] = TournamentMoves;
        if (Number >= FirstAdjustedLevel) AddEasierAndHarderSpawnLists(json);
        return json;
    }

    /// <summary>What fills the board at the start, what falls onto it later, and how many of the new rockets fly to the sides.</summary>
    JsonObject SpawnLists(DifficultyAdjustment adjustment)
    {
        const int Horizontal = 1, UsualPercentage = 50;
        var json = SpawnDraft.ListsToJson(FirstFill(adjustment), Refills(adjustment));
        if (HorizontalRocketPercentage != UsualPercentage)  // the game takes the usual percentage if none is written
        {
            json["rt"] = Horizontal;  // the direction for which "rc" is the percentage
            json["rc"] = HorizontalRocketPercentage;
        }
        return json;
    }

    JsonObject RowToJson(int y) =>
        new() { ["c"] = new JsonArray([.. Enumerable.Range(0, Shape.Width).Select(x => Cells[x, y].ToJson(x, y))]) };

    /// <summary>Adds the spawn lists for players who lose the level again and again, and for players who win often.</summary>
    void AddEasierAndHarderSpawnLists(JsonObject json)
    {
        json["hdda"] = true;  // the level has adjusted lists
        json["ddaes"] = true;  // it has "ddaesm"
        json["ddae"] = true;  // it has "ddaem"
        json["ddah"] = true;  // it has "ddahm"

        json["ddaesm"] = SpawnLists(DifficultyAdjustment.Easier);  // after the first losses
        json["ddaem"] = SpawnLists(DifficultyAdjustment.Easiest);  // after further losses
        json["ddahm"] = SpawnLists(DifficultyAdjustment.Harder);  // for players who win often
    }
}
