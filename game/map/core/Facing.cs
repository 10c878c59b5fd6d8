using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Converts the direction in which a figure looks. Callers give it as three angles in degrees, applied around z, then x, then y. On the
/// screen, a figure only looks left or right.
/// </summary>
public static class Facing
{
    const float RadiansPerDegree = MathF.PI / 180;

    public static Vector3 Right => new(0, 135, 0);
    public static Vector3 Left => new(0, 315, 0);

    /// <summary>The direction in the world that points to the right of the screen.</summary>
    static Vector3 ScreenRight => new(1, 0, -1);

    public static Vector3 Toward(Vector3 from, Vector3 to) => Vector3.Dot(to - from, ScreenRight) < 0 ? Left : Right;

    public static bool IsLeft(Quaternion rotation) => Vector3.Dot(Vector3.Transform(Vector3.UnitZ, rotation), ScreenRight) < -1e-4f;

    public static Quaternion ToQuaternion(Vector3 angles) =>
        Quaternion.CreateFromYawPitchRoll(angles.Y * RadiansPerDegree, angles.X * RadiansPerDegree, angles.Z * RadiansPerDegree);

    /// <summary>The reverse of <see cref="ToQuaternion"/>.</summary>
    /// <returns>The three angles in degrees, each from 0 to less than 360.</returns>
    public static Vector3 ToAngles(Quaternion q) => new(
        ToDegrees(MathF.Asin(Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1))),
        ToDegrees(MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y))),
        ToDegrees(MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z))));

    static float ToDegrees(float radians) => (MathF.Round(radians / RadiansPerDegree, 3) + 360) % 360;
}
