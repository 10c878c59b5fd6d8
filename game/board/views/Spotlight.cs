using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>
/// Darkens the board while a special prepares its work, and lets beams of light turn around the special. Dispose it to end this.
/// </summary>
sealed class Spotlight(SceneObject special, float darkness, float radius) : Drawable, IDisposable
{
    /// <summary>
    /// The darkness is drawn over the items and under the effects. Items that should stay bright are drawn just above it.
    /// </summary>
    public const int DarkOrder = 80, LitOrder = 85;

    const double FadeInSeconds = .2, FadeOutSeconds = .1, GrowSeconds = .6;
    const int BeamCount = 10;
    const float TurnsPerSecond = .22f;
    static readonly SKColor night = new(20, 10, 40), gold = new(0xFFFFC240), cream = new(0xFFFFE9B0);

    Picture glow = null!, beam = null!;
    double startTime;

    /// <param name="darkness">How dark the board gets, from 0 to 1.</param>
    /// <param name="radius">The radius of the light, in cells.</param>
    public static Spotlight Around(CellContent special, float darkness, float radius)
    {
        var board = special.Grid.BoardRoot;
        bool isDarkAlready = board.FindBelow<Spotlight>() != null;  // several at once would make the board too dark
        var spotlight = new SceneObject("spotlight", board) { Position = special.Object.Position };
        return spotlight.Add(new Spotlight(special.Object, isDarkAlready ? 0 : darkness, radius));
    }

    protected override void Created()
    {
        Order = DarkOrder;
        Alpha = 0;
        startTime = Clock.Time;
        glow = Run.Get<Pictures>().Of("fx-glow");
        beam = Run.Get<Pictures>().Of("fx-beam");
        FadeTo(1, FadeInSeconds);
    }

    /// <summary>Follows the special, which may still be falling.</summary>
    protected override void LateFrame() => Object.Position = special.Position;

    public void Dispose()
    {
        if (!IsGone) FadeTo(0, FadeOutSeconds).OnEnd(Object.Destroy);
    }

    Tween FadeTo(float alpha, double seconds)
    {
        Object.StopMotion();
        return Object.Animate(Alpha, alpha, seconds, value => Alpha = (float)value);
    }

    protected override void Paint(Painter p)
    {
        var wholeScreen = new SKRect(-6000, -4000, 6000, 4000);  // large enough even if the spotlight is at the edge of the screen
        if (darkness > 0) p.FillArea(wholeScreen, night.WithAlpha((byte)(darkness * 255)));
        double age = Clock.Time - startTime;
        float lightPixels = radius * CellOutline.CellPixels * (float)Ease.InOutQuad.Apply(Math.Min(1, age / GrowSeconds));
        float glowRadius = .85f * lightPixels;  // the beams reach a little further
        float glowScale = 2 * glowRadius / glow.Width;
        var glowMatrix = Matrix3x2.CreateTranslation(-glow.Width / 2, -glow.Height / 2) * Matrix3x2.CreateScale(glowScale);
        p.DrawPicture(glow, glowMatrix, gold, glows: true);
        for (int i = 0; i < BeamCount; i++) PaintBeam(p, i, age, lightPixels);
    }

    /// <summary>Draws one of the beams that turn around the special. Its length changes all the time.</summary>
    void PaintBeam(Painter p, int index, double age, float usualLength)
    {
        float change = (float)Math.Sin(age * 9 + index * 2.4);  // from -1 to 1, different for each beam
        float length = usualLength * (.88f + .12f * change);
        float scale = length / beam.Height;
        double turns = (double)index / BeamCount + age * TurnsPerSecond;
        var matrix = Matrix3x2.CreateTranslation(-beam.Width / 2, -beam.Height)
            * Matrix3x2.CreateScale(scale * .75f, scale)
            * Matrix3x2.CreateRotation((float)turns * MathF.Tau);
        p.DrawPicture(beam, matrix, index % 2 == 0 ? gold : cream, alpha: .6f, glows: true);
    }
}
