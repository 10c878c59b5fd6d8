using System.Numerics;

namespace Wemble.Host;

/// <summary>Something that a finger can meet.</summary>
interface ITouched
{
    /// <param name="at">In picture pixels around the object, y down.</param>
    bool Covers(Vector2 at);

    /// <summary>The whole view, behind everything in it.</summary>
    bool IsBehindAll => false;
}
