using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>An area within closed rings of corners, rounded at each of them. Rings that run against the others cut holes.</summary>
public sealed class Shape
{
    internal SKPath Path { get; }
    internal SKRect Bounds { get; }

    /// <summary>The painter's.</summary>
    internal ulong Number;

    /// <param name="round">Radius of the corners; short sides make do with less.</param>
    public Shape(IEnumerable<IReadOnlyList<Vector2>> rings, float round)
    {
        using var builder = new SKPathBuilder();
        foreach (var ring in rings) AddRing(builder, ring, round);
        Path = builder.Detach();
        Bounds = Path.Bounds;
    }

    static void AddRing(SKPathBuilder path, IReadOnlyList<Vector2> ring, float round)
    {
        var last = ring[^1];
        path.MoveTo(Middle(last, ring[0]));
        for (int i = 0; i < ring.Count; i++)
        {
            var (corner, next) = (ring[i], ring[(i + 1) % ring.Count]);
            float shorter = MathF.Min(Vector2.Distance(last, corner), Vector2.Distance(corner, next));
            path.ArcTo(new(corner.X, corner.Y), Middle(corner, next), MathF.Min(round, shorter / 2));
            last = corner;
        }
        path.Close();
    }

    static SKPoint Middle(Vector2 a, Vector2 b) => new((a.X + b.X) / 2, (a.Y + b.Y) / 2);
}
