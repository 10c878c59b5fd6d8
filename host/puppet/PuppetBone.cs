using System.Numerics;

namespace Wemble.Host;

/// <summary>A movable part of a puppet. It moves with its parent.</summary>
/// <param name="Parent">The number of the parent bone, which is always lower than its own. -1 if it has none.</param>
/// <param name="Pivot">The point of the drawing around which the bone turns.</param>
readonly record struct PuppetBone(string Name, int Parent, Vector2 Pivot);
