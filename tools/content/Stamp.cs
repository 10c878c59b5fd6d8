using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>Tells within milliseconds whether anything changed since the last build: names, sizes and times of all content files, and the builder itself.</summary>
sealed class Stamp(string content, string built, bool packsTight)
{
    static readonly string[] notWritten = [".built", ".cache", "node_modules", "bin", "obj"];
    readonly string file = Path.Combine(built, "stamp");
    readonly string now = $"{Take(content)} {packsTight}";

    public bool IsFresh => File.Exists(file) && File.ReadAllText(file) == now;

    /// <summary>After a build without mistakes.</summary>
    public void Set() => File.WriteAllText(file, now);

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
