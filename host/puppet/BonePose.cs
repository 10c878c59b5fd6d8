using System.Numerics;

namespace Wemble.Host;

/// <summary>The pose of one bone is stored as a row of numbers, one for each <see cref="PuppetValue"/>.</summary>
static class BonePose
{
    /// <summary>How many numbers a bone has.</summary>
    public const int ValueCount = (int)PuppetValue.OverlayAlpha + 1;

    /// <summary>The pose in which the bone looks as it was drawn.</summary>
    public static readonly float[] Default = [0, 0, 0, 0, 1, 1, 1, 0, 255, 255, 255, 0];

    /// <summary>Returns the transform that moves the bone's part from its place in the drawing into this pose.</summary>
    /// <param name="pivot">The point around which the bone turns and is scaled.</param>
    public static Matrix3x2 Matrix(ReadOnlySpan<float> pose, Vector2 pivot)
    {
        float scaleX = pose[(int)PuppetValue.ScaleX], scaleY = pose[(int)PuppetValue.ScaleY], shearAngle = pose[(int)PuppetValue.Shear];
        var (sin, cos) = MathF.SinCos(pose[(int)PuppetValue.Rotation] * MathF.PI / 180);
        // With a positive angle, a part that stands on its pivot leans to the right.
        float shear = shearAngle == 0 ? 0 : -MathF.Tan(shearAngle * MathF.PI / 180) * scaleY;
        // The part is scaled and sheared first, and then turned. This is the product of the two matrices (scaleX, 0, shear, scaleY) and
        // (cos, sin, -sin, cos).
        var transform = new Matrix3x2(scaleX * cos, scaleX * sin, shear * cos - scaleY * sin, shear * sin + scaleY * cos, 0, 0);
        // Turning and scaling leave the pivot where it is. Only the offset moves it.
        var offset = new Vector2(pose[(int)PuppetValue.OffsetX], pose[(int)PuppetValue.OffsetY]);
        transform.Translation = pivot + offset - Vector2.TransformNormal(pivot, transform);
        return transform;
    }
}
