using static Wemble.Host.Parts;

namespace Wemble.Level;

/// <summary>Where Toranj stands: behind the board, as her hat reaches the frame of the widest ones when she jumps.</summary>
sealed class GirlsCorner(LevelParts parts) : View
{
    const int BeforeTheGarden = -5000;

    public static GirlsCorner Open(LevelParts parts)
    {
        var canvas = Canvas.InFrontOf(parts.Camera, layer: 0);
        canvas.Order = BeforeTheGarden;
        return canvas.Open(new GirlsCorner(parts));
    }

    protected override Component Build()
    {
        var girl = Part("toranj", new LevelCharacter(parts.Level, parts.Grid));
        return Layers(LevelCharacter.InHerCorner(girl).Tap(girl.AcknowledgementExpression)).Fill();
    }
}
