using static Wemble.Host.Parts;

namespace Wemble.Level;

/// <summary>
/// Shows Toranj, the main character, in the lower left corner. She stands on a canvas behind the board, because her hat reaches the frame
/// of the widest boards when she jumps.
/// </summary>
sealed class CharacterView(LevelParts parts) : View
{
    const int BehindBoard = -5000;

    public static CharacterView Open(LevelParts parts)
    {
        var canvas = Canvas.InFrontOf(parts.Camera, layer: 0);
        canvas.Order = BehindBoard;
        return canvas.Open(new CharacterView(parts));
    }

    protected override Component Build()
    {
        var character = Part("toranj", new LevelCharacter(parts.Level, parts.Grid));
        return Layers(LevelCharacter.PlaceInCorner(character).Tap(character.AcknowledgementExpression)).Fill();
    }
}
