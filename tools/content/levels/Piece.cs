using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>
/// A kind of piece that a level can have, like a crate or a balloon: an entry of data/Pieces.json with the members that the builder needs.
/// The game has four numbers for a piece: <see cref="Content"/> in the cells of a level, <see cref="Item"/> as a target,
/// <see cref="Falls"/> in spawn lists, and <see cref="Cover"/> over a tile. The game's record of the same name explains the other members.
/// </summary>
sealed record Piece
{
    public const string FileName = "Pieces.json";

    /// <summary>What the game stores as the <see cref="Content"/> of a cell without a piece.</summary>
    public const int Nothing = 0, Tile = 1;

    /// <summary>All pieces by their names, also those that only come out of others, like the egg.</summary>
    public static readonly Dictionary<string, Piece> All = Read();

    /// <summary>The pieces that can be placed on a board, by their names.</summary>
    public static readonly Dictionary<string, Piece> Placeable =
        All.Values.Where(piece => piece.Content != null).ToDictionary(piece => piece.Name);

    public required string Name { get; init; }
    public int? Content { get; init; }
    public int Item { get; init; }
    public int? Falls { get; init; }
    public int Cover { get; init; }
    public bool HasColour { get; init; }
    public bool WantsSpecials { get; init; }
    public bool IsSpecial { get; init; }
    public bool Stays { get; init; }
    public bool LeavesByExits { get; init; }
    public bool CountsHits { get; init; }

    /// <summary>The lowest and the highest layer number that a level may give the piece.</summary>
    public int[] Layers { get; init; } = [1, 1];
    public int MaxLayer => Layers[1];
    public bool CanHaveLayer(int layer) => layer >= Layers[0] && layer <= MaxLayer;

    /// <summary>Width and height, in cells.</summary>
    public int[] Size
    {
        get;
        init
        {
            field = value;
            int width = value[0], height = value[1];
            Cells = [.. from y in Enumerable.Range(0, height) from x in Enumerable.Range(0, width) select (x, -y)];
        }
    } = [1, 1];

    /// <summary>
    /// The cells that the piece covers, counted from the one that holds its data: that is the lower left one if the piece lies left of the
    /// board's middle.
    /// </summary>
    public (int X, int Y)[] Cells { get; private init; } = [(0, 0)];

    /// <summary>Whether the piece lies on its side. Only bottles can do that. Their necks point to the middle of the board.</summary>
    public bool IsSideways => Cells is [_, (1, 0)];

    /// <summary>
    /// Whether a level can let the piece fall in together with the tiles. Melons come again by themselves. A piece that has a colour would
    /// always fall in the first one, yellow.
    /// </summary>
    public bool CanFallIn => Falls != null && !LeavesByExits && !HasColour;

    /// <summary>The game's layer number for a piece that takes this many hits.</summary>
    public int LayerFor(int hits)
    {
        if (CountsHits) return hits;
        return MaxLayer + 1 - hits;  // the layer goes up with each hit, and the last layer takes one hit
    }

    /// <summary>
    /// Whether large groups of tiles leave this special in a level. Rockets and bombs come from level 3 on, pinwheels from level 4.
    /// </summary>
    public bool IsMadeIn(int level) => IsSpecial && level >= (Name == "pinwheel" ? 4 : 3);

    static Dictionary<string, Piece> Read()
    {
        using var table = typeof(Piece).Assembly.GetManifestResourceStream(FileName)!;
        var options = new JsonSerializerOptions { ReadCommentHandling = JsonCommentHandling.Skip };
        return JsonSerializer.Deserialize<Piece[]>(table, options)!.ToDictionary(piece => piece.Name);
    }
}
