using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>Lists what has reached the server of a player's folder, or of a server's own.</summary>
static class ReportsCommand
{
    public static int Run(Options options)
    {
        string folder = options.Text("data", ""), inside = Path.Combine(folder, "services");
        if (!Directory.Exists(folder)) return Program.Fail("Whose? stage reports --data DIR [--service NAME] [WORD]");
        using var world = World.Open(Directory.Exists(inside) ? inside : folder, new Clock(options.Now, TimeZoneInfo.Utc));
        foreach (var it in ReportsFeature.All(world).Where(it => it.Service.Equals(options.Text("service", it.Service), StringComparison.OrdinalIgnoreCase)))
        {
            string line = $"{it.Time:yyyy-MM-dd HH:mm:ss} {it.Number,6} {it.Service} {it.Kind} {it.Detail} {(it.Values == "{}" ? "" : it.Values)}";
            if (options.Words.All(word => line.Contains(word, StringComparison.OrdinalIgnoreCase))) Console.WriteLine(line.TrimEnd());
        }
        return 0;
    }
}
