using System.Collections.Frozen;
using System.Text.Json;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>All pieces of the board, by each of the numbers that levels and targets have for them.</summary>
public static class Pieces
{
    const int Colours = 6;

    static readonly FrozenSet<Piece> all = Read();
    static readonly FrozenDictionary<ContentType, Piece> placed = all.Where(piece => piece.Content != null).ToFrozenDictionary(piece => piece.Content!.Value);
    static readonly FrozenDictionary<RuntimeTileType, Piece> items = all.Where(piece => piece.Tile != null).ToFrozenDictionary(piece => piece.Tile!.Value);
    static readonly FrozenDictionary<ItemType, Piece> targets = all.Where(piece => piece.Picture != null).ToFrozenDictionary(piece => piece.Item);
    static readonly FrozenDictionary<SpawnType, Piece> falling = all.Where(piece => piece.Falls != null)
        .SelectMany(piece => Enumerable.Range(0, piece.HasColour ? Colours : 1).Select(colour => (Type: piece.Falls!.Value + colour, piece)))
        .ToFrozenDictionary(entry => entry.Type, entry => entry.piece);

    public static Piece? Placed(ContentType content) => placed.GetValueOrDefault(content);
    public static Piece? Item(RuntimeTileType type) => items.GetValueOrDefault(type);
    public static Piece? Target(ItemType type) => targets.GetValueOrDefault(type);
    public static Piece? Falling(SpawnType type) => falling.GetValueOrDefault(type);

    static FrozenSet<Piece> Read()
    {
        using var table = typeof(Pieces).Assembly.GetManifestResourceStream("Pieces.json")!;
        return JsonSerializer.Deserialize<Piece[]>(table, new JsonSerializerOptions(Assets.Json) { ReadCommentHandling = JsonCommentHandling.Skip })!.ToFrozenSet();
    }
}
