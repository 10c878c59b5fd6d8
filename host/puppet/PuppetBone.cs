using System.Numerics;

namespace Wemble.Host;

/// <param name="Parent">The number of the bone it hangs on, always a lower one; -1: none.</param>
readonly record struct PuppetBone(string Name, int Parent, Vector2 Pivot);
