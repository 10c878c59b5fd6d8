using System.Diagnostics;

namespace Wemble.Desktop;

/// <summary>Writes the log to the console. Each line begins with the seconds since the program was started.</summary>
static class TimedLog
{
    static readonly DateTimeOffset started = Process.GetCurrentProcess().StartTime;

    public static void Write(string line) =>
        Console.Error.WriteLine($"{(TimeProvider.System.GetUtcNow() - started).TotalSeconds,6:0.00} {line}");
}
