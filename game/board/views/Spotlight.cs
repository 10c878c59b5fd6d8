using System.Numerics;
using SkiaSharp;

namespace Wemble.Board;

/// <summary>While a special gathers its strength the board grows dark, and light wheels round the special. Disposing lets the day back in.</summary>
sealed class Spotlight(SceneObject special, float darkness, float radius) : Drawable, IDisposable
{
    /// <summary>Over the resting items, under all that bursts. What is lit stands just above it.</summary>
    public const int DarkOrder = 80, LitOrder = 85;

    const double ComeSeconds = .2, GoSeconds = .1, GrowSeconds = .6;
    const int Beams = 10;
    const float TurnsASecond = .22f;
    static readonly SKColor night = new(20, 10, 40), gold = new(0xFFFFC240), cream = new(0xFFFFE9B0);

    Picture glow = null!, beam = null!;
    double since;

    /// <param name="darkness">From 0 to 1.</param>
    /// <param name="radius">Of the light, in cells.</param>
    public static Spotlight Around(CellContent special, float darkness, float radius)
    {
        var items = special.Grid.BoardRoot;
        bool isDarkAlready = items.FindBelow<Spotlight>() != null;  // several at once would make it night
        return new SceneObject("spotlight", items) { Position = special.Object.Position }.Add(new Spotlight(special.Object, isDarkAlready ? 0 : darkness, radius));
    }

    protected override void Created()
    {
        (Order, Alpha, since) = (DarkOrder, 0, Clock.Time);
        (glow, beam) = (Run.Get<Pictures>().Of("fx-glow"), Run.Get<Pictures>().Of("fx-beam"));
        FadeTo(1, ComeSeconds);
    }

    /// <summary>It may have been hit while it fell.</summary>
    protected override void LateFrame() => Object.Position = special.Position;

    public void Dispose()
    {
        if (!IsGone) FadeTo(0, GoSeconds).OnEnd(Object.Destroy);
    }

    Tween FadeTo(float alpha, double seconds)
    {
        Object.StopMotion();
        return Object.Value(Alpha, alpha, seconds, value => Alpha = (float)value);
    }

    protected override void Paint(Painter p)
    {
        if (darkness > 0) p.Area(new(-6000, -4000, 6000, 4000), night.WithAlpha((byte)(darkness * 255)));
        double age = Clock.Time - since;
        float reach = radius * CellOutline.CellPixels * (float)Ease.InOutQuad.Apply(Math.Min(1, age / GrowSeconds));
        p.Picture(glow, Matrix3x2.CreateTranslation(-glow.Width / 2, -glow.Height / 2) * Matrix3x2.CreateScale(1.7f * reach / glow.Width), gold, glows: true);
        for (int i = 0; i < Beams; i++)
        {
            float length = reach * (.88f + .12f * (float)Math.Sin(age * 9 + i * 2.4)) / beam.Height;
            var turn = Matrix3x2.CreateRotation((float)((double)i / Beams + age * TurnsASecond) * MathF.Tau);
            var at = Matrix3x2.CreateTranslation(-beam.Width / 2, -beam.Height) * Matrix3x2.CreateScale(length * .75f, length) * turn;
            p.Picture(beam, at, i % 2 == 0 ? gold : cream, alpha: .6f, glows: true);
        }
    }
}
