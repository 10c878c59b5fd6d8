using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// An area whose outline is given by its corners. It may consist of several outlines. One that runs in the opposite direction cuts a hole
/// into the others.
/// </summary>
public sealed class Shape
{
    internal SKPath Path { get; }
    internal SKRect Bounds { get; }

    /// <summary>Stands for this shape in a <see cref="DrawParameters.ContentNumber"/>. The painter sets it at the first drawing.</summary>
    internal ulong Number;

    /// <param name="outlines">The corners of each outline.</param>
    /// <param name="cornerRadius">It is smaller at short sides.</param>
    public Shape(IEnumerable<IReadOnlyList<Vector2>> outlines, float cornerRadius)
    {
        using var builder = new SKPathBuilder();
        foreach (var corners in outlines) AddOutline(builder, corners, cornerRadius);
        Path = builder.Detach();
        Bounds = Path.Bounds;
    }

    static void AddOutline(SKPathBuilder path, IReadOnlyList<Vector2> corners, float cornerRadius)
    {
        var previous = corners[^1];
        path.MoveTo(Middle(previous, corners[0]));  // the corners are round, so the outline begins in the middle of a side
        for (int i = 0; i < corners.Count; i++)
        {
            var corner = corners[i];
            var next = corners[(i + 1) % corners.Count];
            float shorterSide = MathF.Min(Vector2.Distance(previous, corner), Vector2.Distance(corner, next));
            path.ArcTo(new(corner.X, corner.Y), Middle(corner, next), MathF.Min(cornerRadius, shorterSide / 2));
            previous = corner;
        }
        path.Close();
    }

    static SKPoint Middle(Vector2 a, Vector2 b) => new((a.X + b.X) / 2, (a.Y + b.Y) / 2);
}
