using System.Numerics;

namespace Wemble.Host;

/// <summary>A finger on the screen, or the left mouse button as finger 0. In pixels of the screen, y down.</summary>
/// <param name="From">Where it came down.</param>
/// <param name="Moved">Its way in this frame.</param>
public readonly record struct Finger(int Id, Vector2 From, Vector2 At, Vector2 Moved);
