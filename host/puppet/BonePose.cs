using System.Numerics;

namespace Wemble.Host;

/// <summary>The pose of one bone as a row of numbers, and the matrix that follows from it.</summary>
static class BonePose
{
    public const int Length = (int)PuppetValue.OverlayAlpha + 1;

    /// <summary>As drawn.</summary>
    public static readonly float[] Default = [0, 0, 0, 0, 1, 1, 1, 0, 255, 255, 255, 0];

    /// <summary>From the drawing to the drawing, around the bone's pivot.</summary>
    public static Matrix3x2 Matrix(ReadOnlySpan<float> pose, Vector2 pivot)
    {
        float wide = pose[(int)PuppetValue.ScaleX], tall = pose[(int)PuppetValue.ScaleY], lean = pose[(int)PuppetValue.Shear];
        var (sin, cos) = MathF.SinCos(pose[(int)PuppetValue.Rotation] * MathF.PI / 180);
        // Upright things lean from their foot: what lies above the pivot goes to the right.
        float shear = lean == 0 ? 0 : -MathF.Tan(lean * MathF.PI / 180) * tall;
        var turned = new Matrix3x2(wide * cos, wide * sin, shear * cos - tall * sin, shear * sin + tall * cos, 0, 0);
        turned.Translation = pivot + new Vector2(pose[(int)PuppetValue.OffsetX], pose[(int)PuppetValue.OffsetY]) - Vector2.TransformNormal(pivot, turned);
        return turned;
    }
}
