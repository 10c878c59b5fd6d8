using System.Numerics;

namespace Wemble.Map;

/// <summary>Turns as three angles in degrees: about z, then x, then y. On the screen a figure only ever looks left or right.</summary>
public static class Facing
{
    const float ToRadians = MathF.PI / 180;

    public static Vector3 Right => new(0, 135, 0);
    public static Vector3 Left => new(0, 315, 0);

    static Vector3 ScreenRight => new(1, 0, -1);

    public static Vector3 Toward(Vector3 from, Vector3 to) => Vector3.Dot(to - from, ScreenRight) < 0 ? Left : Right;

    public static bool IsLeft(Quaternion turn) => Vector3.Dot(Vector3.Transform(Vector3.UnitZ, turn), ScreenRight) < -1e-4f;

    public static Quaternion Turn(Vector3 angles) =>
        Quaternion.CreateFromYawPitchRoll(angles.Y * ToRadians, angles.X * ToRadians, angles.Z * ToRadians);

    /// <returns>Each from 0 up to 360.</returns>
    public static Vector3 Angles(Quaternion q) => new(
        Degrees(MathF.Asin(Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1, 1))),
        Degrees(MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y))),
        Degrees(MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z))));

    static float Degrees(float radians) => (MathF.Round(radians / ToRadians, 3) + 360) % 360;
}
