using System.Numerics;

namespace Wemble.Host;

/// <summary>Something that reacts to fingers, or keeps them from what is behind it.</summary>
interface ITouched
{
    /// <param name="point">A position relative to the object, in picture pixels. y points down.</param>
    bool Covers(Vector2 point);

    /// <summary>Whether this is the whole view, behind everything else.</summary>
    bool IsBehindAll => false;
}
