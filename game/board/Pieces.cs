using System.Collections.Frozen;
using System.Text.Json;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>Finds the entries of Pieces.json by the different numbers that levels and targets use for an item.</summary>
public static class Pieces
{
    const int ColourCount = 6;

    static readonly Piece[] all = Read();
    static readonly FrozenDictionary<ContentType, Piece> byContent = IndexBy(piece => piece.Content);
    static readonly FrozenDictionary<RuntimeTileType, Piece> byTile = IndexBy(piece => piece.Tile);
    static readonly FrozenDictionary<ItemType, Piece> byTarget = IndexBy<ItemType>(piece => piece.Picture != null ? piece.Item : null);

    // A piece with colours has one spawn type for each colour. They all lead to the same piece.
    static readonly FrozenDictionary<SpawnType, Piece> bySpawn = all.Where(piece => piece.Falls != null)
        .SelectMany(piece => Enumerable.Range(0, piece.HasColour ? ColourCount : 1)
            .Select(colour => (Type: piece.Falls!.Value + colour, piece)))
        .ToFrozenDictionary(entry => entry.Type, entry => entry.piece);

    static FrozenDictionary<T, Piece> IndexBy<T>(Func<Piece, T?> number) where T : struct =>
        all.Where(piece => number(piece) != null).ToFrozenDictionary(piece => number(piece)!.Value);

    public static Piece? ForContent(ContentType content) => byContent.GetValueOrDefault(content);
    public static Piece? ForTile(RuntimeTileType type) => byTile.GetValueOrDefault(type);
    public static Piece? ForTarget(ItemType type) => byTarget.GetValueOrDefault(type);
    public static Piece? ForSpawn(SpawnType type) => bySpawn.GetValueOrDefault(type);

    static Piece[] Read()
    {
        using var file = typeof(Pieces).Assembly.GetManifestResourceStream("Pieces.json")!;
        var options = new JsonSerializerOptions(Assets.Json) { ReadCommentHandling = JsonCommentHandling.Skip };
        return JsonSerializer.Deserialize<Piece[]>(file, options)!;
    }
}
