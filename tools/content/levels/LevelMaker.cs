using System.Globalization;
using Wemble.Level;

namespace Wemble.ContentBuilder;

/// <summary>Makes one level from its lines in levels.txt.</summary>
/// <param name="firstLine">The first line of the level. The others are its children.</param>
sealed class LevelMaker(Line firstLine, Shape shape, BuildContext context)
{
    public const int MinTournamentMoves = -5, MaxTournamentMoves = 10;

    readonly SpotFinder spotFinder = new(shape);
    readonly LessonWriter lessonWriter = new(context);
    LevelDraft level = null!;

    /// <summary>How many lanterns and balls of yarn the level has so far.</summary>
    int lanternCount, ballCount;

    /// <summary>Reads the options of the level's first line, and then the lines below it.</summary>
    public LevelDraft Make(int number)
    {
        level = new(number, shape)
        {
            ShownDifficulty = ReadShownDifficulty(),
            IsEasy = firstLine.Option("easy") == "yes",
            TournamentMoves = IntOption("tournament", min: MinTournamentMoves, max: MaxTournamentMoves, otherwise: 0),
            ColourCount = IntOption("colours", min: 2, max: Target.Colours.Length, otherwise: 4),
            HorizontalRocketPercentage = IntOption("across", min: 0, max: 100, otherwise: 50),
            HasPortals = firstLine.Option("stream") == "yes",  // levels.txt calls portals a stream
            Moves = IntOption("moves", min: 1, max: 99, otherwise: 0),  // LevelChecks reports a level without moves
        };
        firstLine.RejectUnknownOptions(context);
        PlaceTiles();
        foreach (var line in firstLine.Children) ReadLine(line);
        AddEntrancesAndExits();
        lessonWriter.WriteTo(level);
        return level;
    }

    int IntOption(string name, int min, int max, int otherwise) => (int)firstLine.NumberOption(name, context, otherwise, min, max);

    ShownDifficulty ReadShownDifficulty()
    {
        string text = firstLine.Option("looks") ?? "normal";
        if (Enum.TryParse(text, ignoreCase: true, out ShownDifficulty shown)) return shown;
        firstLine.AddMistake(context, $"looks={text} is unknown; there are normal, difficult and super");
        return ShownDifficulty.Normal;
    }

    /// <summary>Fills the whole board with tiles. Pieces then replace some of them.</summary>
    void PlaceTiles()
    {
        for (int x = 0; x < shape.Width; x++)
        {
            for (int y = 0; y < shape.Height; y++)
                level.Cells[x, y] = shape[x, y] ? new() { Exists = true, Content = Piece.Tile, Colour = CellDraft.AnyColour } : new();
        }
    }

    /// <summary>
    /// Reads one line of the level. The line <c>fun "first rocket, first bomb"</c> is a note for people who edit the level. The line
    /// <c>promise rocket takes 2 balloon</c> promises that one rocket can collect two balloons in this level.
    /// </summary>
    void ReadLine(Line line)
    {
        switch (line.Word(0))
        {
            case "fun": level.Fun = line.Word(1); break;
            case "promise": level.Promise = Promise.Read(line, context); break;
            case "weigh": ReadWeights(line); break;
            case "place": PlacePieces(line); break;
            case "collect": ReadTargets(line); break;
            case "lesson": lessonWriter.AddStep(line); break;
            default:
                line.AddMistake(context, $"'{line.Word(0)}' is unknown here; there are fun, promise, weigh, place, collect and lesson");
                break;
        }
    }

    /// <summary>Reads how often each colour falls, from a line like <c>weigh red=1.4</c>.</summary>
    void ReadWeights(Line line)
    {
        for (int colour = 0; colour < level.ColourCount; colour++)
        {
            string name = Target.Colours[colour];
            double weight = line.NumberOption(name, context, otherwise: 1);
            level.ColourWeights[colour] = weight;
            if (weight is < .2 or > 5) line.AddMistake(context, $"{name} would vanish or drown the rest: write 0.2 to 5");
        }
        line.RejectUnknownOptions(context);
    }

    /// <summary>Places pieces on the board, from a line like <c>place 8 crate bottom</c>.</summary>
    void PlacePieces(Line line)
    {
        string placing = line.Word(3);
        if (!int.TryParse(line.Word(1), CultureInfo.InvariantCulture, out int amount)
            || !Piece.Placeable.TryGetValue(line.Word(2), out var piece)
            || !SpotFinder.Placings.Contains(placing))
        {
            string pieces = string.Join(", ", Piece.Placeable.Keys), placings = string.Join(", ", SpotFinder.Placings);
            line.AddMistake(context, $"write: place 8 crate bottom. Pieces: {pieces}. Places: {placings}");
            return;
        }

        // Only two kinds of pieces can have different sizes. A bottle lies on its side if it is placed at the sides of the board, or if the
        // line says so. A lantern may be several cells high.
        if (piece.Name == "bottle" && (placing == "sides" || line.Option("lies") == "yes")) piece = piece with { Size = [2, 1] };
        if (piece.Name == "lantern")
        {
            int height = (int)line.NumberOption("long", context, otherwise: 1, min: 1, max: 9);
            piece = piece with { Size = [1, height] };
        }

        var spots = placing == "at" ? ReadSpots(line, piece, amount) : FindSpots(line, piece, amount);
        if (spots == null) return;
        for (int i = 0; i < spots.Count; i++) PlacePiece(piece, spots[i], line, i);
        if (line.Option("falls") == "yes")
        {
            if (piece.CanFallIn) level.FallingPieces.Add(piece);
            else line.AddMistake(context, $"{piece.Name} can't fall in: drop falls=yes");  // the author must remove this option
        }
        line.RejectUnknownOptions(context);
    }

    /// <summary>Chooses spots for the pieces of a line that doesn't name their cells, like <c>place 8 crate bottom</c>.</summary>
    List<Spot>? FindSpots(Line line, Piece piece, int amount)
    {
        var spots = spotFinder.TakeSpots(piece, line.Word(3), amount);
        if (spots == null) line.AddMistake(context, $"{amount} of {piece.Name} don't fit there: place fewer, or elsewhere");
        return spots;
    }

    /// <summary>
    /// Reads the cells of a line like <c>place 4 balloon at 0,6 2,6</c>. Each piece gets a twin in the other half of the board, unless the
    /// line says <c>mirror=no</c>.
    /// </summary>
    List<Spot>? ReadSpots(Line line, Piece piece, int amount)
    {
        var spots = new List<Spot>();
        bool addsTwins = line.Option("mirror") != "no";
        foreach (string word in line.Words.Skip(4))
        {
            var cell = SpotFinder.ParseCell(word);
            if (cell == null) return Refuse($"'{word}' is no cell: write column,row like 3,4");
            var spotAndTwin = spotFinder.WithTwin(new(cell.Value.X, cell.Value.Y, IsMirrored: false), piece);
            foreach (var spot in spotAndTwin.Take(addsTwins ? 2 : 1))
            {
                if (!spotFinder.TryTake(spot, piece))
                    return Refuse($"the {piece.Name} in column {spot.X}, row {spot.Y} lies on another piece or off the board: move it");
                spots.Add(spot);
            }
        }
        if (spots.Count == amount) return spots;
        return Refuse($"these cells and their mirror twins hold {spots.Count}: write place {spots.Count} {piece.Name}");

        List<Spot>? Refuse(string reason)
        {
            line.AddMistake(context, reason);
            return null;
        }
    }

    /// <param name="line">The line of the level that places the piece, like <c>place 8 crate bottom</c>.</param>
    /// <param name="index">The number of the piece among those of its line.</param>
    void PlacePiece(Piece piece, Spot spot, Line line, int index)
    {
        // One cell holds the piece's data. The others only refer to it.
        foreach (var (x, y) in spot.Cells(piece))
            level.Cells[x, y] = new() { Exists = true, Content = Piece.Nothing, PartOf = (spot.X, spot.Y) };
        var cell = new CellDraft
        {
            Exists = true,
            Piece = piece,
            Line = line,
            Content = piece.Cover != 0 ? Piece.Tile : piece.Content!.Value,  // under a cover, like a bubble, there is a tile
            CoverType = piece.Cover,
            Colour = piece.HasColour ? CellDraft.AnyColour : 0,
            Layer = LayerOf(piece, spot, line),
        };
        level.Cells[spot.X, spot.Y] = cell;
        switch (piece.Name)
        {
            case "lantern": PlaceLantern(piece, spot); break;
            case "yarn": FillBasket(cell, (int)line.NumberOption("balls", context, otherwise: 3, min: 1, max: 20)); break;
            case "bottle": FillBottle(cell, piece, spot, line, index); break;
        }
    }

    /// <summary>The game's layer number of a piece. It follows from the hits that the piece takes, for example <c>hits=2</c>.</summary>
    int LayerOf(Piece piece, Spot spot, Line line)
    {
        // In the game, a frog with layer 1 is mirrored, and a rocket with layer 1 is vertical.
        if (piece.Name == "frog") return spot.IsMirrored ? 1 : 0;
        if (piece.Name == "rocket") return line.Option("stands") == "yes" ? 1 : 0;

        if (piece.MaxLayer == 1 || line.Option("hits") is null) return 1;
        return piece.LayerFor((int)line.NumberOption("hits", context, otherwise: 1));
    }

    /// <summary>
    /// For the game, each cell of a lantern is a piece of its own. The cells of one lantern get the same number, which no other lantern
    /// has. The game knows by it which cells belong together.
    /// </summary>
    void PlaceLantern(Piece lantern, Spot spot)
    {
        lanternCount++;
        var oneCell = Piece.Placeable["lantern"];
        foreach (var (x, y) in spot.Cells(lantern))
            level.Cells[x, y] = new() { Exists = true, Piece = oneCell, Content = oneCell.Content!.Value, Layer = lanternCount };
    }

    /// <summary>Fills a basket with balls of yarn. The colours take turns, also from one basket to the next.</summary>
    void FillBasket(CellDraft cell, int size)
    {
        for (int i = 0; i < size; i++)
        {
            cell.Balls.Add(Target.CellColours[ballCount % level.ColourCount]);
            ballCount++;
        }
    }

    /// <summary>Says which colour a bottle wants and how much of it, and in which direction it lies.</summary>
    void FillBottle(CellDraft cell, Piece piece, Spot spot, Line line, int index)
    {
        // With wants=red,blue, the first bottle of the line wants red, the second one blue, the third one red again.
        string[] wantedColours = (line.Option("wants") ?? "").Split(',');
        int colour = Array.IndexOf(Target.Colours, wantedColours[index % wantedColours.Length]);
        if (colour < 0 || colour >= level.ColourCount)
        {
            string colours = string.Join(", ", Target.Colours[..level.ColourCount]);
            line.AddMistake(context, $"write wants=red or wants=red,blue; this level has {colours}");
        }
        var direction = SoftDrinkDirection.BottomToTop;
        if (piece.IsSideways) direction = spot.IsMirrored ? SoftDrinkDirection.RightToLeft : SoftDrinkDirection.LeftToRight;
        int total = (int)line.NumberOption("total", context, otherwise: 15, min: 1, max: 200);
        int item = Target.FirstColour + Math.Max(0, colour);  // after the mistake above, any colour will do
        cell.Bottle = (Direction: (int)direction, Item: item, Total: total, Order: index);
    }

    /// <summary>Reads the level's targets from a line like <c>collect 20 red 8 crate</c>.</summary>
    void ReadTargets(Line line)
    {
        for (int i = 1; i < line.Words.Count; i += 2)
        {
            string amount = line.Word(i), name = line.Word(i + 1);
            var target = int.TryParse(amount, CultureInfo.InvariantCulture, out int count) ? Target.Of(name, count, line) : null;
            if (target != null) level.Targets.Add(target);
            else line.AddMistake(context, $"'{amount} {name}' is no target; write: collect 20 red 8 crate");
        }
    }

    /// <summary>Marks the cells where tiles come in, and those where pieces like melons leave the board.</summary>
    void AddEntrancesAndExits()
    {
        int firstRightColumn = shape.Width / 2 + 1;  // a board with portals has no cells in its middle column
        bool needsExits = level.AllCells().Any(c => c.Cell.Piece is { LeavesByExits: true });
        for (int x = 0; x < shape.Width; x++)
        {
            int? top = shape.TopRow(x), bottom = shape.BottomRow(x);
            if (top == null || bottom == null) continue;  // the column has no cells
            CellDraft topCell = level.Cells[x, top.Value], bottomCell = level.Cells[x, bottom.Value];
            bool isInLeftHalf = x < firstRightColumn;
            if (!level.HasPortals)
            {
                topCell.IsSpawner = true;
                bottomCell.IsExit = needsExits;
            }
            else if (isInLeftHalf)
            {
                // New tiles come in at the top of the left half. Portals take them from its bottom to the top of the right half.
                int rightColumn = firstRightColumn + x;
                topCell.IsSpawner = true;
                bottomCell.PortalTo = (rightColumn, shape.TopRow(rightColumn) ?? 0);
            }
            else
            {
                bottomCell.IsExit = needsExits;
            }
        }
    }
}
