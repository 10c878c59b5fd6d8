using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>
/// Tells within milliseconds whether anything has changed since the last successful build. It compares the versions of the builder and the
/// game, and the names, sizes and write times of all source files, with those that were saved after that build.
/// </summary>
sealed class Stamp(string contentFolder, string built, bool isRelease)
{
    static readonly string[] ignoredFolders = [".built", ".cache", "node_modules", "bin", "obj"];

    readonly string file = Path.Combine(built, "stamp");

    /// <summary>Changes with the source files, the builder, the engine, and the kind of build.</summary>
    readonly string contentVersion = $"{HashOf(contentFolder)} {isRelease}";

    /// <summary>Changes with the game's code.</summary>
    readonly string gameVersion = $"{typeof(Game).Assembly.ManifestModule.ModuleVersionId}";

    string[] SavedVersions => File.Exists(file) ? File.ReadAllLines(file) : [];

    public bool HasNothingChanged => SavedVersions.SequenceEqual([contentVersion, gameVersion]);

    /// <summary>
    /// PERF: True if only the game's code has changed, or nothing. The built files are up to date then, and it is enough to check that the
    /// game can still read them.
    /// </summary>
    public bool HasOnlyGameChanged => SavedVersions is [var savedContentVersion, _] && savedContentVersion == contentVersion;

    /// <summary>Call it after a build without mistakes.</summary>
    public void Save() => File.WriteAllLines(file, [contentVersion, gameVersion]);

    /// <summary>A hash of the source files' names, sizes and write times, and of the versions of the builder and the engine.</summary>
    static string HashOf(string contentFolder)
    {
        var text = new StringBuilder();
        text.Append(typeof(Stamp).Assembly.ManifestModule.ModuleVersionId);
        text.Append(typeof(Host.Run).Assembly.ManifestModule.ModuleVersionId);
        var entries = new DirectoryInfo(contentFolder).EnumerateFileSystemInfos().Where(entry => !ignoredFolders.Contains(entry.Name));
        foreach (var entry in entries.OrderBy(entry => entry.Name, StringComparer.Ordinal))
        {
            if (entry is DirectoryInfo folder)
            {
                var files = folder.EnumerateFiles("*", SearchOption.AllDirectories);
                foreach (var file in files.OrderBy(file => file.FullName, StringComparer.Ordinal)) Add(file);
            }
            else
            {
                Add((FileInfo)entry);
            }
        }
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text.ToString())));

        void Add(FileInfo file) =>
            text.Append(file.FullName).Append(file.Length).Append('-').Append(file.LastWriteTimeUtc.Ticks).Append('\n');
    }
}
