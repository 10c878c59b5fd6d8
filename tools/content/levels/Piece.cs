using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>A line of data/Pieces.json, as far as levels are made of it. The game's record of this name says what each word means.</summary>
sealed record Piece
{
    public const string FileName = "Pieces.json";

    /// <summary>What a cell holds without a piece.</summary>
    public const int Nothing = 0, Tile = 1;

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
    public int[] Layers { get; init; } = [1, 1];
    public int[] Size
    {
        get;
        init => Cells = [.. from y in Enumerable.Range(0, (field = value)[1]) from x in Enumerable.Range(0, value[0]) select (x, -y)];
    } = [1, 1];

    /// <summary>As seen from the one that holds its data, for a piece left of the middle.</summary>
    public (int X, int Y)[] Cells { get; private init; } = [(0, 0)];

    /// <summary>Melons come anew by themselves, and a colour left to chance can't be promised.</summary>
    public bool MayFallIn => Falls != null && !LeavesByExits && !HasColour;

    /// <summary>Groups leave rockets and bombs from level 3 on, pinwheels from level 4.</summary>
    public bool IsMadeIn(int level) => IsSpecial && level >= (Name == "pinwheel" ? 4 : 3);

    /// <summary>All that can be a target, and those that a level can place.</summary>
    public static readonly Dictionary<string, Piece> Targets = Read();
    public static readonly Dictionary<string, Piece> All = Targets.Values.Where(piece => piece.Content != null).ToDictionary(piece => piece.Name);

    static Dictionary<string, Piece> Read()
    {
        using var table = typeof(Piece).Assembly.GetManifestResourceStream(FileName)!;
        return JsonSerializer.Deserialize<Piece[]>(table, new JsonSerializerOptions { ReadCommentHandling = JsonCommentHandling.Skip })!.ToDictionary(piece => piece.Name);
    }
}
