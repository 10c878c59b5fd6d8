using System.Numerics;
using SkiaSharp;

namespace Wemble.Map;

/// <summary>Smoke, water, a wheel: a piece of a picture that moves about the point it hangs or stands on. Its pose is a formula of the time.</summary>
/// <param name="slant">Of the wall that it turns on.</param>
sealed class PicturePart(Picture picture, PartKind kind, float slant, float phase) : Drawable
{
    public Picture Picture => picture;
    public Matrix3x2 Placed => Matrix3x2.CreateTranslation(-picture.Anchor) * Pose();
    public bool Shines => kind is PartKind.Glow or PartKind.Flame or PartKind.String;

    protected override void Paint(Painter p) => p.Picture(picture, Placed, SKColors.White, Strength());

    Matrix3x2 Pose() => kind switch
    {
        PartKind.Smoke => Matrix3x2.CreateScale(1 + Wave(5.1) * .06f, 1.04f + Wave(3.4) * .07f) * Turn(Wave(4.3) * 3),
        PartKind.Water => Matrix3x2.CreateScale(1 + Wave(.9) * .012f, 1 + Wave(.7) * .03f),
        PartKind.Ripples => Matrix3x2.CreateScale(1 + Wave(2.6) * Math.Min(.035f, 6 / picture.DrawnArea.Width)),
        PartKind.Flame => Matrix3x2.CreateScale(1 + Wave(.43) * .05f, 1 + Wave(.31) * .07f + Wave(.77) * .05f) * Turn(Wave(.6) * 2),
        PartKind.Glow => Matrix3x2.CreateScale(1 + Wave(2.4) * .05f),
        PartKind.Wing => Matrix3x2.CreateScale(.62f + Wave(.22) * .38f, 1),
        PartKind.Swing => Turn(Wave(3.2) * 4),
        PartKind.String => Sway(Wave(3.6) * .07f),
        PartKind.Fish => Matrix3x2.CreateTranslation(Wave(6.3) * 9, Wave(3.7) * 2.5f),
        PartKind.Wheel => Turn(Round(9)),
        PartKind.Rays => Turn(Round(40)),
        // The town's hours pass in minutes, or nobody would see the hands move.
        PartKind.HourHand => Turn(Round(720)),
        PartKind.MinuteHand => Turn(Round(60)),
        PartKind.Peck => Turn(Math.Max(0, Wave(3.1) - .6f) * 2.5f * (Wave(.45) + 1) * 9),
        PartKind.Wag => Turn(Wave(.4) * 16),
        _ => Matrix3x2.Identity,
    };

    float Strength() => kind switch
    {
        PartKind.Smoke => .82f + Wave(2.9) * .18f,
        PartKind.Ripples => .8f + Wave(2.6) * .2f,
        PartKind.Glow => .75f + Wave(2.4) * .25f,
        _ => 1,
    };

    Matrix3x2 Turn(float degrees) => OnTheWall(Matrix3x2.CreateRotation(float.DegreesToRadians(degrees)));

    /// <summary>What hangs between two poles swings, and its ends stay tied.</summary>
    Matrix3x2 Sway(float by) => OnTheWall(new(1, 0, by, 1, 0, 0));

    Matrix3x2 OnTheWall(Matrix3x2 motion) => new Matrix3x2(1, -slant, 0, 1, 0, 0) * motion * new Matrix3x2(1, slant, 0, 1, 0, 0);

    float Round(double seconds) => (float)(Clock.Time / seconds % 1) * 360;

    /// <summary>Up to 1 and down to -1 in so many seconds.</summary>
    float Wave(double seconds) => (float)Math.Sin((Clock.Time / seconds + phase) * Math.Tau);
}
