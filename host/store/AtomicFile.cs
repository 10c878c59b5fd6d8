namespace Wemble.Host;

/// <summary>
/// Replaces a file as a whole: if the game is killed meanwhile, the old file is still there. Only the player's own user account can read
/// the new file; on Windows, the rights of its folder decide.
/// </summary>
static class AtomicFile
{
    public static void Write(string path, byte[] bytes) => Replace(path, newPath =>
    {
        using var file = File.OpenWrite(newPath);
        file.Write(bytes);
        file.Flush(flushToDisk: true);
    });

    /// <summary>Fills a new file, and then puts it in the place of the old one.</summary>
    /// <param name="fill">
    /// Gets the path of an empty file and writes the new content to it. Must not return before the content is on the disk.
    /// </param>
    public static void Replace(string path, Action<string> fill)
    {
        string newPath = path + ".new";

        // An earlier attempt may have left an unfinished file. If that was a ValueFile, it may have a journal too.
        File.Delete(newPath);
        File.Delete(newPath + ValueFile.JournalEnding);

        // Make the empty file with its rights.
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        new FileStream(newPath, options).Dispose();
        try
        {
            fill(newPath);
            File.Move(newPath, path, overwrite: true);
        }
        finally { File.Delete(newPath); }
    }
}
