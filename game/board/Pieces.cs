using System.Collections.Frozen;
using System.Text.Json;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>All pieces of the board, by each of the numbers that levels and targets have for them.</summary>
public static class Pieces
{
    const int Colours = 6;

    static readonly Piece[] all = Read();
    static readonly FrozenDictionary<ContentType, Piece> placed = By(piece => piece.Content);
    static readonly FrozenDictionary<RuntimeTileType, Piece> items = By(piece => piece.Tile);
    static readonly FrozenDictionary<ItemType, Piece> targets = By<ItemType>(piece => piece.Picture != null ? piece.Item : null);
    static readonly FrozenDictionary<SpawnType, Piece> falling = all.Where(piece => piece.Falls != null)
        .SelectMany(piece => Enumerable.Range(0, piece.HasColour ? Colours : 1).Select(colour => (Type: piece.Falls!.Value + colour, piece)))
        .ToFrozenDictionary(entry => entry.Type, entry => entry.piece);

    static FrozenDictionary<T, Piece> By<T>(Func<Piece, T?> number) where T : struct =>
        all.Where(piece => number(piece) != null).ToFrozenDictionary(piece => number(piece)!.Value);

    public static Piece? ForContent(ContentType content) => placed.GetValueOrDefault(content);
    public static Piece? ForTile(RuntimeTileType type) => items.GetValueOrDefault(type);
    public static Piece? ForTarget(ItemType type) => targets.GetValueOrDefault(type);
    public static Piece? ForSpawn(SpawnType type) => falling.GetValueOrDefault(type);

    static Piece[] Read()
    {
        using var table = typeof(Pieces).Assembly.GetManifestResourceStream("Pieces.json")!;
        return JsonSerializer.Deserialize<Piece[]>(table, new JsonSerializerOptions(Assets.Json) { ReadCommentHandling = JsonCommentHandling.Skip })!;
    }
}
