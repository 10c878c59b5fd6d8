using Wemble.Level;

namespace Wemble.Board;

public static class PiecePictures
{
    /// <summary>
    /// Returns the picture that shows an item as a target. Items without a picture of their own get the picture that stands for all
    /// specials.
    /// </summary>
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
