using Wemble.Level;

namespace Wemble.Board;

/// <summary>Finds the picture that stands for an item, for example in the target panel.</summary>
public static class PiecePictures
{
    public static Picture GetSpriteByType(this SpriteContainer sprites, ItemType type, MatchType colour = MatchType.None) =>
        sprites.Pictures.Of(NameOf(type, colour));

    static string NameOf(ItemType type, MatchType colour)
    {
        if (CoreTypeHelper.IsSolidColorType(type)) return $"tile-{CoreTypeHelper.ColourOfPlainTile(type).ColourName()}";
        var piece = Pieces.ForTarget(type);
        if (piece == null) return "specials";  // for the target that counts rockets, bombs and pinwheels together
        bool hasColour = colour is >= MatchType.Yellow and <= MatchType.Orange;
        return hasColour && piece.Coloured != null ? piece.Coloured.Replace("*", colour.ColourName()) : piece.Picture!;
    }
}
