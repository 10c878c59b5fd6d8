using System.Collections.Immutable;

namespace Wemble.DevTools;

/// <summary>
/// Finds the lines of the log that report a fault of the game. Checks of the whole game fail if there is such a line.
/// </summary>
public static class Complaints
{
    // Errors, and missing sounds, effects, animations or looks.
    static readonly ImmutableArray<string> beginnings = ["error in ", "There is no ", "Puppet '", "Cannot Set", "Couldn't "];

    public static bool ReportsFault(string line) => beginnings.Any(beginning => line.StartsWith(beginning, StringComparison.Ordinal));
}
