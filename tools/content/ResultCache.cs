namespace Wemble.ContentBuilder;

/// <summary>
/// The folder in which costly results are kept for later builds. It lies in the user's cache folder, so that a second clone of the
/// repository can use it too. When it gets too large, the files that weren't used for the longest time are deleted.
/// </summary>
static class ResultCache
{
    /// <summary>Enough for the results of the whole content, and for the old results of many edits.</summary>
    const long MaxBytes = 800_000_000;

    /// <summary>Files that were marked as used within this time are never deleted, because a build that still runs may need them.</summary>
    static readonly TimeSpan recentUse = TimeSpan.FromHours(1);

    static DateTime Now => TimeProvider.System.GetUtcNow().UtcDateTime;

    /// <returns>The cache folder. If the user has no cache folder, it lies in the content folder.</returns>
    public static string Folder(string content)
    {
        string? userCache = UserCacheFolder();
        return Path.IsPathRooted(userCache) ? Path.Combine(userCache, "wemble-content") : Path.Combine(content, ".cache");
    }

    static string? UserCacheFolder()
    {
        // With DoNotVerify, the paths are returned even if these folders don't exist yet.
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify);
        if (OperatingSystem.IsWindows())
            return Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        if (OperatingSystem.IsMacOS()) return Path.Combine(home, "Library", "Caches");
        string? configured = Environment.GetEnvironmentVariable("XDG_CACHE_HOME");
        return string.IsNullOrEmpty(configured) ? Path.Combine(home, ".cache") : configured;
    }

    /// <summary>Checks whether a result is in the cache, and marks it as used, unless that was done in the last half hour.</summary>
    public static bool TryUse(string path)
    {
        var file = new FileInfo(path);
        if (file.Exists && Now - LastUseOf(file) > recentUse / 2) file.LastWriteTimeUtc = Now;
        return file.Exists;
    }

    /// <summary>
    /// When a build last used the file. <see cref="TryUse"/> stores this as the write time, because not every disk records when a file was
    /// read.
    /// </summary>
    static DateTime LastUseOf(FileInfo file) => file.LastWriteTimeUtc;

    /// <summary>Keeps the files that were used last, as many as fit into the limit, and deletes the others.</summary>
    public static void Trim(string folder, long maxBytes = MaxBytes)
    {
        if (!Directory.Exists(folder)) return;
        var files = new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories)
            .Where(file => file.Exists);  // another build may have deleted it meanwhile
        long bytes = 0;
        foreach (var file in files.OrderByDescending(LastUseOf))
        {
            bytes += file.Length;
            bool mayBeInUse = Now - LastUseOf(file) <= recentUse;
            if (bytes > maxBytes && !mayBeInUse) file.Delete();
        }
    }
}
