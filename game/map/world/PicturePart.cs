using System.Numerics;
using SkiaSharp;

namespace Wemble.Map;

/// <summary>
/// A part of a picture that moves without end, such as smoke, water or a wheel. It moves around its anchor, the point on which it hangs or
/// stands. Its pose depends only on the time.
/// </summary>
/// <param name="slant">The slope of the wall on which the part turns.</param>
/// <param name="phase">Shifts the movement in time, so that equal parts don't move in parallel. 1 is a whole wave.</param>
sealed class PicturePart(Picture picture, PartKind kind, float slant, float phase) : Drawable
{
    public Picture Picture => picture;
    public Matrix3x2 Transform => Matrix3x2.CreateTranslation(-picture.Anchor) * Pose();
    public bool ShinesAtNight => kind is PartKind.Glow or PartKind.Flame or PartKind.String;

    protected override void Paint(Painter p) => p.DrawPicture(picture, Transform, SKColors.White, Opacity());

    Matrix3x2 Pose() => kind switch
    {
        PartKind.Smoke => Matrix3x2.CreateScale(1 + Wave(5.1) * .06f, 1.04f + Wave(3.4) * .07f) * Turn(Wave(4.3) * 3),
        PartKind.Water => Matrix3x2.CreateScale(1 + Wave(.9) * .012f, 1 + Wave(.7) * .03f),
        // Wide ripples grow by 6 pixels at most.
        PartKind.Ripples => Matrix3x2.CreateScale(1 + Wave(2.6) * Math.Min(.035f, 6 / picture.DrawnArea.Width)),
        PartKind.Flame => Matrix3x2.CreateScale(1 + Wave(.43) * .05f, 1 + Wave(.31) * .07f + Wave(.77) * .05f) * Turn(Wave(.6) * 2),
        PartKind.Glow => Matrix3x2.CreateScale(1 + Wave(2.4) * .05f),
        PartKind.Wing => Matrix3x2.CreateScale(.62f + Wave(.22) * .38f, 1),
        PartKind.Swing => Turn(Wave(3.2) * 4),
        PartKind.String => Sway(Wave(3.6) * .07f),
        PartKind.Fish => Matrix3x2.CreateTranslation(Wave(6.3) * 9, Wave(3.7) * 2.5f),
        PartKind.Wheel => Turn(RotationAngle(9)),
        PartKind.Rays => Turn(RotationAngle(40)),
        // The town's clocks run faster than real ones: an hour takes a minute. Otherwise nobody would see the hands move.
        PartKind.HourHand => Turn(RotationAngle(720)),
        PartKind.MinuteHand => Turn(RotationAngle(60)),
        // Nods quickly for a moment, then rests until the slow wave is high again.
        PartKind.Peck => Turn(Math.Max(0, Wave(3.1) - .6f) * 2.5f * (Wave(.45) + 1) * 9),
        PartKind.Wag => Turn(Wave(.4) * 16),
        _ => Matrix3x2.Identity,
    };

    float Opacity() => kind switch
    {
        PartKind.Smoke => .82f + Wave(2.9) * .18f,
        PartKind.Ripples => .8f + Wave(2.6) * .2f,
        PartKind.Glow => .75f + Wave(2.4) * .25f,
        _ => 1,
    };

    Matrix3x2 Turn(float degrees) => OnTheWall(Matrix3x2.CreateRotation(float.DegreesToRadians(degrees)));

    /// <summary>Swings a string that hangs between two poles. Its ends stay where they are.</summary>
    Matrix3x2 Sway(float amount) => OnTheWall(new(1, 0, amount, 1, 0, 0));

    /// <summary>Lets the movement follow a wall that isn't seen from the front.</summary>
    Matrix3x2 OnTheWall(Matrix3x2 motion)
    {
        var straighten = new Matrix3x2(1, -slant, 0, 1, 0, 0);
        var slantAgain = new Matrix3x2(1, slant, 0, 1, 0, 0);
        return straighten * motion * slantAgain;
    }

    /// <returns>The current angle in degrees of a part that turns at an even speed.</returns>
    float RotationAngle(double secondsPerTurn) => (float)(Clock.Time / secondsPerTurn % 1) * 360;

    /// <returns>The current value of a wave between -1 and 1. The wave repeats after the given seconds.</returns>
    float Wave(double seconds) => (float)Math.Sin((Clock.Time / seconds + phase) * Math.Tau);
}
