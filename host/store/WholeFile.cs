namespace Wemble.Host;

/// <summary>Files that only the player can read, and that are replaced whole or not at all.</summary>
static class WholeFile
{
    public static void Write(string path, byte[] bytes) => Replace(path, half =>
    {
        using var file = File.OpenWrite(half);
        file.Write(bytes);
        file.Flush(flushToDisk: true);
    });

    /// <param name="fill">Writes the empty file that it is given, through to the disk.</param>
    public static void Replace(string path, Action<string> fill)
    {
        string half = path + ".new";
        File.Delete(half);
        File.Delete(half + ValueFile.JournalEnding);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        new FileStream(half, options).Dispose();
        try
        {
            fill(half);
            File.Move(half, path, overwrite: true);
        }
        finally { File.Delete(half); }
    }
}
