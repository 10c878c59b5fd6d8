using System.Globalization;

namespace Wemble.ContentBuilder;

/// <summary>Makes one level from its lines of the table.</summary>
sealed class LevelMaker(Line line, Shape shape, Workshop shop)
{
    readonly Places places = new(shape);
    readonly Lessons lessons = new(shop);
    LevelDraft level = null!;
    int lanternGroups, balls;

    public LevelDraft Make(int number)
    {
        var looks = ReadLooks();
        level = new(number, shape)
        {
            Looks = looks,
            Aim = (int)line.Number0("aim", looks switch { Looks.Super => 40, Looks.Difficult => 55, _ => 85 }, shop),
            Colours = Math.Clamp((int)line.Number0("colours", 4, shop), 2, Target.Colours.Length),
            HasStream = line.Text("stream") == "yes",
            Moves = (int)line.Number0("moves", 0, shop),
        };
        line.RefuseOthers(shop);
        LayTiles();
        foreach (var below in line.Below) Read(below);
        AddWays();
        lessons.Put(level);
        return level;
    }

    Looks ReadLooks()
    {
        string text = line.Text("looks") ?? "normal";
        if (Enum.TryParse(text, ignoreCase: true, out Looks looks)) return looks;
        line.Wrong(shop, $"looks={text} is unknown; there are normal, difficult and super");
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
            case "fun": break;
            case "place": Place(below); break;
            case "collect": Collect(below); break;
            case "lesson": lessons.Read(below); break;
            default: below.Wrong(shop, $"'{below.Word(0)}' is unknown here; there are fun, place, collect and lesson"); break;
        }
    }

    void Place(Line below)
    {
        if (!int.TryParse(below.Word(1), CultureInfo.InvariantCulture, out int amount) || !Piece.All.TryGetValue(below.Word(2), out var piece)
            || !Places.Placings.Contains(below.Word(3)))
        {
            below.Wrong(shop, $"write: place 8 crate bottom. Pieces: {string.Join(", ", Piece.All.Keys)}. Places: {string.Join(", ", Places.Placings)}");
            return;
        }
        if (piece.Content == Piece.Bottle && below.Word(3) == "sides") piece = piece with { Cells = [(0, 0), (1, 0)] };
        if (piece.Content == Piece.Lantern) piece = piece with { Cells = [.. Enumerable.Range(0, (int)below.Number0("long", 1, shop)).Select(i => (0, -i))] };
        if (places.Take(piece, below.Word(3), amount) is not { } spots)
        {
            below.Wrong(shop, $"{amount} of {piece.Name} don't fit there");
            return;
        }
        for (int i = 0; i < spots.Count; i++) Put(piece, spots[i], below, i);
        if (below.Text("falls") == "yes")
        {
            if (piece.Falls == null) below.Wrong(shop, $"{piece.Name} can't fall in");
            else level.Falling.Add(piece);
        }
        below.RefuseOthers(shop);
    }

    void Put(Piece piece, Spot spot, Line below, int index)
    {
        foreach (var (x, y) in spot.Cells(piece))
            level.Cells[x, y] = new() { Exists = true, Content = Piece.Empty, PartOf = (spot.X, spot.Y) };
        var cell = level.Cells[spot.X, spot.Y] = new()
        {
            Exists = true,
            Piece = piece,
            Content = piece.Content,
            Cover = piece.Cover,
            Colour = piece.HasColour ? CellDraft.AnyColour : 0,
            Layer = Layer(piece, spot, below),
        };
        switch (piece.Content)
        {
            case Piece.Lantern: LightGroup(piece, spot); break;
            case Piece.Yarn: FillBasket(cell, (int)below.Number0("balls", 3, shop)); break;
            case Piece.Bottle: FillBottle(cell, piece, spot, below, index); break;
        }
    }

    /// <summary>Pieces count their layers in their own ways; the table speaks of hits.</summary>
    int Layer(Piece piece, Spot spot, Line below)
    {
        if (piece.Content == Piece.Frog) return spot.IsRight ? 1 : 0;
        if (piece.Content == Piece.Rocket) return 0;
        if (below.Text("hits") is null) return 1;
        int hits = (int)below.Number0("hits", 1, shop);
        return piece.Content is Piece.Crate or Piece.Pot or Piece.Lights ? hits : piece.Layers.Most + 1 - hits;
    }

    /// <summary>All lanterns of a line bear one number.</summary>
    void LightGroup(Piece piece, Spot spot)
    {
        lanternGroups++;
        foreach (var (x, y) in spot.Cells(piece))
            level.Cells[x, y] = new() { Exists = true, Piece = Piece.All["lantern"], Content = Piece.Lantern, Layer = lanternGroups };
    }

    void FillBasket(CellDraft cell, int size)
    {
        // The colours as cells number them: red, green, blue, yellow, purple, orange from 2 on.
        ReadOnlySpan<int> numbers = [5, 2, 4, 3, 6, 7];
        for (int i = 0; i < size; i++) cell.Balls.Add(numbers[balls++ % level.Colours]);
    }

    void FillBottle(CellDraft cell, Piece piece, Spot spot, Line below, int index)
    {
        string[] wanted = (below.Text("wants") ?? "").Split(',');
        int colour = Array.IndexOf(Target.Colours, wanted[index % wanted.Length]);
        if (colour < 0) below.Wrong(shop, $"write wants=red or wants=red,blue; there are {string.Join(", ", Target.Colours)}");
        int direction = !spot.IsSideways(piece) ? 0 : spot.IsRight ? 2 : 1;
        cell.Bottle = (direction, Target.FirstColour + Math.Max(0, colour), (int)below.Number0("total", 15, shop), index);
    }

    void Collect(Line below)
    {
        for (int i = 1; i < below.Words.Count; i += 2)
        {
            if (int.TryParse(below.Word(i), CultureInfo.InvariantCulture, out int count) && Target.Of(below.Word(i + 1), count) is { } target) level.Targets.Add(target);
            else below.Wrong(shop, $"'{below.Word(i)} {below.Word(i + 1)}' is no target; write: collect 20 red 8 crate");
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
