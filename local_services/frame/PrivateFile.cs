namespace Wemble.LocalServices;

/// <summary>Writes files that only the server's own user can read, and moves damaged ones aside.</summary>
static class PrivateFile
{
    public static void Write(string path, byte[] bytes)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var file = new FileStream(path, options);
        file.Write(bytes);
        file.Flush(flushToDisk: true);
    }

    /// <summary>Renames a file, so that a new one can take its place. The host may still be able to rescue something from it.</summary>
    /// <param name="reason">A word that is added to the name.</param>
    /// <param name="companionEndings">The endings of other files that belong to it and are renamed too.</param>
    public static void SetAside(string path, string reason, params ReadOnlySpan<string> companionEndings)
    {
        string newPath = FreeName(path, reason);
        foreach (string ending in (ReadOnlySpan<string>)["", .. companionEndings])
        {
            if (File.Exists(path + ending)) File.Move(path + ending, newPath + ending);
        }
    }

    /// <returns>The first name such as "server.db.damaged-1" that no file has yet.</returns>
    public static string FreeName(string path, string reason) =>
        Enumerable.Range(1, int.MaxValue - 1).Select(number => $"{path}.{reason}-{number}").First(name => !File.Exists(name));
}
