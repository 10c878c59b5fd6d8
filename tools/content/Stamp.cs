using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>Tells within milliseconds whether anything changed since the last build: names, sizes and times of all content files, the builder and the game.</summary>
sealed class Stamp(string content, string built, bool packsTight)
{
    static readonly string[] notWritten = [".built", ".cache", "node_modules", "bin", "obj"];
    readonly string file = Path.Combine(built, "stamp");
    readonly string now = $"{Take(content)} {packsTight}", game = $"{typeof(Game).Assembly.ManifestModule.ModuleVersionId}";

    string[] Last => File.Exists(file) ? File.ReadAllLines(file) : [];

    public bool IsFresh => Last.SequenceEqual([now, game]);

    /// <summary>PERF: what was built stays as it is. Only whether the game can still read it is to be seen.</summary>
    public bool IsFreshButForTheGame => Last is [var last, _] && last == now;

    /// <summary>After a build without mistakes.</summary>
    public void Set() => File.WriteAllLines(file, [now, game]);

    static string Take(string content)
    {
        var all = new StringBuilder();
        foreach (var assembly in (System.Reflection.Assembly[])[typeof(Stamp).Assembly, typeof(Host.Run).Assembly]) all.Append(assembly.ManifestModule.ModuleVersionId);
        foreach (var entry in new DirectoryInfo(content).EnumerateFileSystemInfos().Where(e => !notWritten.Contains(e.Name)).OrderBy(e => e.Name, StringComparer.Ordinal))
        {
            if (entry is DirectoryInfo folder)
                foreach (var below in folder.EnumerateFiles("*", SearchOption.AllDirectories).OrderBy(f => f.FullName, StringComparer.Ordinal)) Add(below);
            else Add((FileInfo)entry);
        }
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(all.ToString())));

        void Add(FileInfo f) => all.Append(f.FullName).Append(f.Length).Append('-').Append(f.LastWriteTimeUtc.Ticks).Append('\n');
    }
}
