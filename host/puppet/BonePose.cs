using System.Numerics;

namespace Wemble.Host;

/// <summary>The pose of one bone is stored as a row of values, one for each <see cref="PuppetValue"/>, in their order.</summary>
static class BonePose
{
    /// <summary>How many values a bone has.</summary>
    public const int ValueCount = (int)PuppetValue.OverlayAlpha + 1;

    /// <summary>The pose in which the bone looks as it was drawn.</summary>
    public static readonly float[] Default = [0, 0, 0, 0, 1, 1, 1, 0, 255, 255, 255, 0];

    /// <summary>Returns the transform that moves the bone's part from its place in the drawing into this pose.</summary>
    /// <param name="pivot">The point around which the bone turns and is scaled.</param>
    public static Matrix3x2 TransformFor(ReadOnlySpan<float> pose, Vector2 pivot)
    {
        var scaling = Matrix3x2.CreateScale(pose[(int)PuppetValue.ScaleX], pose[(int)PuppetValue.ScaleY]);
        // CreateSkew counts the angle in the other direction.
        var shearing = Matrix3x2.CreateSkew(-pose[(int)PuppetValue.Shear] * MathF.PI / 180, 0);
        var rotation = RotationBy(pose[(int)PuppetValue.Rotation]);
        var transform = scaling * shearing * rotation;

        // Up to here, the transform turns and scales around the origin, so it also moves the pivot. The translation moves the pivot back to
        // its place, and adds the offset.
        var offset = new Vector2(pose[(int)PuppetValue.OffsetX], pose[(int)PuppetValue.OffsetY]);
        var movedPivot = Vector2.TransformNormal(pivot, transform);
        transform.Translation = pivot + offset - movedPivot;
        return transform;
    }

    static Matrix3x2 RotationBy(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(cos, sin, -sin, cos, 0, 0);
    }
}
