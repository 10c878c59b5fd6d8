namespace Wemble.LocalServices;

/// <summary>Files that only their owner may read.</summary>
static class OwnFile
{
    public static void Write(string path, byte[] bytes)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var file = new FileStream(path, options);
        file.Write(bytes);
        file.Flush(flushToDisk: true);
    }

    /// <summary>Under the first free name. Nothing that may still be rescued is overwritten.</summary>
    /// <param name="companions">Endings of files that belong to it.</param>
    public static void SetAside(string path, string because, params ReadOnlySpan<string> companions)
    {
        string aside = FreeName(path, because);
        foreach (string ending in (ReadOnlySpan<string>)["", .. companions])
            if (File.Exists(path + ending)) File.Move(path + ending, aside + ending);
    }

    public static string FreeName(string path, string because) => Enumerable.Range(1, int.MaxValue - 1).Select(number => $"{path}.{because}-{number}").First(name => !File.Exists(name));
}
