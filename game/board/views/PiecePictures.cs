using Wemble.Level;

namespace Wemble.Board;

public static class PiecePictures
{
    /// <summary>A piece of the board as a target. Solid tiles ignore the colour; what has no picture of its own shows the specials.</summary>
    public static Picture GetSpriteByType(this SpriteContainer sprites, ItemType type, MatchType colour = MatchType.None) =>
        sprites.Pictures.Of(NameOf(type, colour));

    static string NameOf(ItemType type, MatchType colour)
    {
        if (CoreTypeHelper.IsSolidColorType(type)) return $"tile-{((MatchType)(type - ItemType.SolidColorYellow)).ColourName()}";
        if (Pieces.ForTarget(type) is not { } piece) return "specials";
        return piece.Coloured != null && colour is >= MatchType.Yellow and <= MatchType.Orange ? piece.Coloured.Replace("*", colour.ColourName()) : piece.Picture!;
    }
}
