namespace Wemble.ContentBuilder;

/// <summary>What the table calls a piece, and the numbers that level files have for it.</summary>
/// <param name="Content">Its number as the content of a cell.</param>
/// <param name="Item">Its number as a target.</param>
sealed record Piece(string Name, int Content, int Item)
{
    public const int Empty = 0, Tile = 1, Watermelon = 3, GiantWatermelon = 4, Crate = 7, Hat = 13, Lights = 30, Rocket = 40, Bomb = 45,
        Pinwheel = 50, Yarn = 70, Frog = 110, Pump = 130, Bucket = 170, Bottle = 180, Lantern = 190, Pot = 200;
    public const int BubbleCover = 1, ChainCover = 20;

    /// <summary>Its number in refill lists; null when it never falls in.</summary>
    public int? Falls { get; init; }
    public int Cover { get; init; }

    /// <summary>It comes in a colour left to chance.</summary>
    public bool HasColour { get; init; }

    /// <summary>A clear beside it does nothing.</summary>
    public bool WantsSpecials { get; init; }

    /// <summary>Legal values of its layer, as the piece reads them.</summary>
    public (int Least, int Most) Layers { get; init; } = (1, 1);

    /// <summary>Its cells as seen from the one that holds its data, for a piece left of the middle.</summary>
    public (int X, int Y)[] Cells { get; init; } = [(0, 0)];
    public bool IsSpecial => Content is Rocket or Bomb or Pinwheel;
    public bool Stays => Content is Hat or Frog or Pump;
    public bool LeavesByExits => Content is Watermelon or GiantWatermelon;

    static readonly (int, int)[] square = [(0, 0), (1, 0), (0, -1), (1, -1)];

    public static readonly Dictionary<string, Piece> All = new Piece[]
    {
        new("rocket", Rocket, 10) { Layers = (0, 1) },
        new("bomb", Bomb, 9),
        new("pinwheel", Pinwheel, 11),
        new("balloon", 2, 19) { Falls = 6 },
        new("crate", Crate, 22) { Layers = (1, 5) },
        new("watermelon", Watermelon, 18),
        new("bubble", Tile, 24) { Cover = BubbleCover, HasColour = true },
        new("coloured-balloon", 12, 2) { HasColour = true },
        new("blossom", 8, 21) { Falls = 19, Layers = (1, 2) },
        new("chain", Tile, 32) { Cover = ChainCover, HasColour = true },
        new("pine-cone", 10, 20) { Falls = 8, WantsSpecials = true },
        new("grass", 9, 29),
        new("hat", Hat, 27),
        new("pot", Pot, 47) { Layers = (1, 5) },
        new("coloured-crate", 11, 23) { HasColour = true },
        new("sunflower", 80, 35) { Falls = 10, Layers = (1, 3) },
        new("lantern", Lantern, 45) { Layers = (1, 99) },
        new("lights", Lights, 30) { Layers = (1, 5), Cells = square },
        new("snail", 120, 39) { Falls = 12 },
        new("frog", Frog, 38) { Layers = (0, 1) },
        new("stove", 100, 37) { Falls = 9 },
        new("yarn", Yarn, 34) { Cells = square },
        new("pump", Pump, 38),
        new("web", 140, 40) { WantsSpecials = true },
        new("ring-box", 150, 41),
        new("bucket", Bucket, 43) { Falls = 11, WantsSpecials = true },
        new("ice-cream", 160, 42) { Falls = 21, Layers = (1, 4) },
        new("statue", 90, 36) { Layers = (1, 3), Cells = square, WantsSpecials = true },
        new("chicks", 60, 33) { Falls = 20 },
        new("giant-watermelon", GiantWatermelon, 25) { Cells = square },
        new("candy", 210, 48) { HasColour = true, Layers = (1, 3) },
        new("bottle", Bottle, 44) { Cells = [(0, 0), (0, -1)] },
    }.ToDictionary(piece => piece.Name);
}
