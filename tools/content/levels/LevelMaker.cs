using System.Globalization;

namespace Wemble.ContentBuilder;

/// <summary>Makes one level from its lines of the table.</summary>
sealed class LevelMaker(Line line, Shape shape, BuildContext context)
{
    public const int FewestTournamentMoves = -5, MostTournamentMoves = 10;

    readonly Places places = new(shape);
    readonly Lessons lessons = new(context);
    LevelDraft level = null!;
    int lanternGroups, balls;

    public LevelDraft Make(int number)
    {
        level = new(number, shape)
        {
            Looks = ReadLooks(),
            IsEasy = line.Option("easy") == "yes",
            TournamentMoves = Within("tournament", FewestTournamentMoves, MostTournamentMoves, otherwise: 0),
            Colours = Within("colours", 2, Target.Colours.Length, otherwise: 4),
            RocketsAcross = Within("across", 0, 100, otherwise: 50),
            HasStream = line.Option("stream") == "yes",
            Moves = (int)line.NumberOption("moves", 0, context, 1, 99),
        };
        line.RejectUnknownOptions(context);
        LayTiles();
        foreach (var below in line.Children) Read(below);
        AddWays();
        lessons.Put(level);
        return level;
    }

    int Within(string name, int least, int most, int otherwise) => (int)line.NumberOption(name, otherwise, context, least, most);

    Looks ReadLooks()
    {
        string text = line.Option("looks") ?? "normal";
        if (Enum.TryParse(text, ignoreCase: true, out Looks looks)) return looks;
        line.AddMistake(context, $"looks={text} is unknown; there are normal, difficult and super");
        return Looks.Normal;
    }

    void LayTiles()
    {
        for (int x = 0; x < shape.Width; x++)
            for (int y = 0; y < shape.Height; y++)
                level.Cells[x, y] = shape[x, y] ? new() { Exists = true, Content = Piece.Tile, Colour = CellDraft.AnyColour } : new();
    }

    void Read(Line below)
    {
        switch (below.Word(0))
        {
            case "fun": level.Fun = below.Word(1); break;
            case "promise": level.Promise = Promise.Read(below, context); break;
            case "weigh": Weigh(below); break;
            case "place": Place(below); break;
            case "collect": Collect(below); break;
            case "lesson": lessons.Read(below); break;
            default: below.AddMistake(context, $"'{below.Word(0)}' is unknown here; there are fun, promise, weigh, place, collect and lesson"); break;
        }
    }

    void Weigh(Line below)
    {
        for (int colour = 0; colour < level.Colours; colour++)
        {
            level.Weights[colour] = below.NumberOption(Target.Colours[colour], 1, context);
            if (level.Weights[colour] is < .2 or > 5) below.AddMistake(context, $"{Target.Colours[colour]} would vanish or drown the rest: write 0.2 to 5");
        }
        below.RejectUnknownOptions(context);
    }

    void Place(Line below)
    {
        if (!int.TryParse(below.Word(1), CultureInfo.InvariantCulture, out int amount) || !Piece.All.TryGetValue(below.Word(2), out var piece)
            || !Places.Placings.Contains(below.Word(3)))
        {
            below.AddMistake(context, $"write: place 8 crate bottom. Pieces: {string.Join(", ", Piece.All.Keys)}. Places: {string.Join(", ", Places.Placings)}");
            return;
        }
        if (piece.Name == "bottle" && (below.Word(3) == "sides" || below.Option("lies") == "yes")) piece = piece with { Size = [2, 1] };
        if (piece.Name == "lantern") piece = piece with { Size = [1, (int)below.NumberOption("long", 1, context, 1, 9)] };
        if ((below.Word(3) == "at" ? NamedSpots(below, piece, amount) : FoundSpots(below, piece, amount)) is not { } spots) return;
        for (int i = 0; i < spots.Count; i++) Put(piece, spots[i], below, i);
        if (below.Option("falls") == "yes")
        {
            if (!piece.MayFallIn) below.AddMistake(context, $"{piece.Name} can't fall in: drop falls=yes");
            else level.Falling.Add(piece);
        }
        below.RejectUnknownOptions(context);
    }

    List<Spot>? FoundSpots(Line below, Piece piece, int amount)
    {
        var spots = places.Take(piece, below.Word(3), amount);
        if (spots == null) below.AddMistake(context, $"{amount} of {piece.Name} don't fit there: place fewer, or elsewhere");
        return spots;
    }

    List<Spot>? NamedSpots(Line below, Piece piece, int amount)
    {
        var spots = new List<Spot>();
        bool isMirrored = below.Option("mirror") != "no";
        foreach (string word in below.Words.Skip(4))
        {
            if (Places.CellOf(word) is not var (x, y)) return Refuse($"'{word}' is no cell: write column,row like 3,4");
            foreach (var spot in places.WithTwin(new(x, y, IsRight: false), piece).Take(isMirrored ? 2 : 1))
            {
                if (!places.TryTake(spot, piece)) return Refuse($"the {piece.Name} in column {spot.X}, row {spot.Y} lies on another piece or off the board: move it");
                spots.Add(spot);
            }
        }
        return spots.Count == amount ? spots : Refuse($"these cells and their mirror twins hold {spots.Count}: write place {spots.Count} {piece.Name}");

        List<Spot>? Refuse(string why)
        {
            below.AddMistake(context, why);
            return null;
        }
    }

    void Put(Piece piece, Spot spot, Line below, int index)
    {
        foreach (var (x, y) in spot.Cells(piece))
            level.Cells[x, y] = new() { Exists = true, Content = Piece.Nothing, PartOf = (spot.X, spot.Y) };
        var cell = level.Cells[spot.X, spot.Y] = new()
        {
            Exists = true,
            Piece = piece,
            Line = below,
            Content = piece.Cover != 0 ? Piece.Tile : piece.Content!.Value,
            Cover = piece.Cover,
            Colour = piece.HasColour ? CellDraft.AnyColour : 0,
            Layer = Layer(piece, spot, below),
        };
        switch (piece.Name)
        {
            case "lantern": LightGroup(piece, spot); break;
            case "yarn": FillBasket(cell, (int)below.NumberOption("balls", 3, context, 1, 20)); break;
            case "bottle": FillBottle(cell, piece, spot, below, index); break;
        }
    }

    /// <summary>Pieces count their layers in their own ways; the table speaks of hits.</summary>
    int Layer(Piece piece, Spot spot, Line below)
    {
        if (piece.Name == "frog") return spot.IsRight ? 1 : 0;
        if (piece.Name == "rocket") return below.Option("stands") == "yes" ? 1 : 0;
        if (piece.Layers[1] == 1 || below.Option("hits") is null) return 1;
        int hits = (int)below.NumberOption("hits", 1, context);
        return piece.CountsHits ? hits : piece.Layers[1] + 1 - hits;
    }

    /// <summary>All lanterns of a line bear one number.</summary>
    void LightGroup(Piece piece, Spot spot)
    {
        lanternGroups++;
        foreach (var (x, y) in spot.Cells(piece))
            level.Cells[x, y] = new() { Exists = true, Piece = Piece.All["lantern"], Content = piece.Content!.Value, Layer = lanternGroups };
    }

    void FillBasket(CellDraft cell, int size)
    {
        for (int i = 0; i < size; i++) cell.Balls.Add(Target.CellColours[balls++ % level.Colours]);
    }

    void FillBottle(CellDraft cell, Piece piece, Spot spot, Line below, int index)
    {
        string[] wanted = (below.Option("wants") ?? "").Split(',');
        int colour = Array.IndexOf(Target.Colours, wanted[index % wanted.Length]);
        if (colour < 0 || colour >= level.Colours)
            below.AddMistake(context, $"write wants=red or wants=red,blue; this level has {string.Join(", ", Target.Colours[..level.Colours])}");
        int direction = !spot.IsSideways(piece) ? 0 : spot.IsRight ? 2 : 1;
        cell.Bottle = (direction, Target.FirstColour + Math.Max(0, colour), (int)below.NumberOption("total", 15, context, 1, 200), index);
    }

    void Collect(Line below)
    {
        for (int i = 1; i < below.Words.Count; i += 2)
        {
            if (int.TryParse(below.Word(i), CultureInfo.InvariantCulture, out int count) && Target.Of(below.Word(i + 1), count, below) is { } target) level.Targets.Add(target);
            else below.AddMistake(context, $"'{below.Word(i)} {below.Word(i + 1)}' is no target; write: collect 20 red 8 crate");
        }
    }

    /// <summary>Where tiles come from, where they go on, and where melons leave.</summary>
    void AddWays()
    {
        int island = shape.Width / 2 + 1;
        bool hasExits = level.AllCells().Any(c => c.Cell.Piece is { LeavesByExits: true });
        for (int x = 0; x < shape.Width; x++)
        {
            if (shape.Top(x) is not { } top || shape.Bottom(x) is not { } bottom) continue;
            level.Cells[x, top].IsSpawner = !level.HasStream || x < island;
            if (level.HasStream && x < island) level.Cells[x, bottom].PortalTo = (x + island, shape.Top(x + island) ?? 0);
            else level.Cells[x, bottom].IsExit = hasExits;
        }
    }
}
