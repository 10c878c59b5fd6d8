using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// A finger on the screen. The left mouse button counts as finger 0. Positions are in pixels of the screen, and y points down.
/// </summary>
/// <param name="From">Where the finger has touched the screen first.</param>
/// <param name="At">Where it is now.</param>
/// <param name="Moved">Its last movement, which ended at <paramref name="At"/>.</param>
public readonly record struct Finger(int Id, Vector2 From, Vector2 At, Vector2 Moved);
