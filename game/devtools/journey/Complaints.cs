using System.Collections.Immutable;

namespace Wemble.DevTools;

/// <summary>The lines of the log that no check passes over.</summary>
public static class Complaints
{
    // An error, or a sound, a burst, an animation or a look that isn't there.
    static readonly ImmutableArray<string> beginnings = ["error in ", "There is no ", "Puppet '", "Cannot Set", "Couldn't "];

    public static bool Is(string line) => beginnings.Any(start => line.StartsWith(start, StringComparison.Ordinal));
}
