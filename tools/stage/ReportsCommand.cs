using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>
/// <c>stage reports --data FOLDER</c>: lists the analytics reports that the local server has received. The folder is that of a player's
/// save, or that of a server.
/// </summary>
static class ReportsCommand
{
    public static int Run(Options options)
    {
        string folder = options.Text("data", "");
        if (!Directory.Exists(folder)) return Program.Fail("Whose? stage reports --data DIR [--service NAME] [WORD]");

        // In a player's folder, the reports are in the subfolder "services". There the game keeps the data of its built-in server.
        string subfolder = Path.Combine(folder, "services");
        string serverFolder = Directory.Exists(subfolder) ? subfolder : folder;
        using var world = World.Open(serverFolder, new Clock(options.Now, TimeZoneInfo.Utc));
        string onlyService = options.Text("service", "");
        foreach (var report in ReportsFeature.All(world))
        {
            if (onlyService != "" && !report.Service.Equals(onlyService, StringComparison.OrdinalIgnoreCase)) continue;
            string values = report.Values == "{}" ? "" : report.Values;
            string line = $"{report.Time:yyyy-MM-dd HH:mm:ss} {report.Number,6} {report.Service} {report.Kind} {report.Detail} {values}";
            bool hasAllWords = options.Words.All(word => line.Contains(word, StringComparison.OrdinalIgnoreCase));
            if (hasAllWords) Console.WriteLine(line.TrimEnd());
        }
        return 0;
    }
}
