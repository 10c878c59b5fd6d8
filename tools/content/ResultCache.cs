namespace Wemble.ContentBuilder;

/// <summary>
/// Where costly results are kept: in the platform's folder for caches, so that a second clone builds in seconds.
/// Above a limit, what was longest unused is thrown away.
/// </summary>
static class ResultCache
{
    /// <summary>Room for the whole content and the leftovers of many edits.</summary>
    const long MostBytes = 800_000_000;

    /// <summary>What was used since then may be needed by a build that still runs.</summary>
    static readonly TimeSpan lately = TimeSpan.FromHours(1);

    static DateTime Now => TimeProvider.System.GetUtcNow().UtcDateTime;

    public static string Folder(string content) =>
        UsersCaches() is { } caches && Path.IsPathRooted(caches) ? Path.Combine(caches, "wemble-content") : Path.Combine(content, ".cache");

    static string? UsersCaches()
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);
        if (OperatingSystem.IsWindows()) return Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        if (OperatingSystem.IsMacOS()) return Path.Combine(home, "Library", "Caches");
        return Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } named ? named : Path.Combine(home, ".cache");
    }

    /// <summary>Whether a result is there. Its time of writing then says when it was used: not every disk keeps the time of reading.</summary>
    public static bool Use(string path)
    {
        var file = new FileInfo(path);
        if (file.Exists && Now - file.LastWriteTimeUtc > lately / 2) file.LastWriteTimeUtc = Now;
        return file.Exists;
    }

    public static void Trim(string folder, long mostBytes = MostBytes)
    {
        if (!Directory.Exists(folder)) return;
        long bytes = 0;
        // Another build may rename or drop a file between its listing and the question.
        var files = new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories).Where(file => file.Exists);
        foreach (var file in files.OrderByDescending(file => file.LastWriteTimeUtc))
            if ((bytes += file.Length) > mostBytes && Now - file.LastWriteTimeUtc > lately) file.Delete();
    }
}
