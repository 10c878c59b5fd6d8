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
        float shear = shearAngle == 0 ? 0 : -MathF.Tan(shearAngle * MathF.PI / 180) * scaleY;  // negated, because y points down

        // The part is scaled and sheared along its own axes, which are turned.
        var (sin, cos) = MathF.SinCos(pose[(int)PuppetValue.Rotation] * MathF.PI / 180);
        Vector2 xAxis = new(cos, sin), yAxis = new(-sin, cos);
        var newX = scaleX * xAxis;
        var newY = shear * xAxis + scaleY * yAxis;
        var transform = new Matrix3x2(newX.X, newX.Y, newY.X, newY.Y, 0, 0);

        // Turning and scaling leave the pivot where it is. Only the offset moves it.
        var offset = new Vector2(pose[(int)PuppetValue.OffsetX], pose[(int)PuppetValue.OffsetY]);
        transform.Translation = pivot + offset - Vector2.TransformNormal(pivot, transform);
        return transform;
    }
}
