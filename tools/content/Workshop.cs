using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>One kind of content: reads what people wrote, reports every mistake, writes what the game reads.</summary>
interface IBuildStep
{
    void Build(Workshop shop);
}

/// <summary>
/// Where the steps work: the content folder, the folder of the built files, the mistakes found, and results kept from before.
/// </summary>
sealed class Workshop(string content, string built)
{
    readonly List<string> mistakes = [];
    readonly Dictionary<Type, object> shared = [];

    public string Content { get; } = content;
    public string Built { get; } = built;
    public string Cache { get; } = Path.Combine(content, ".cache");
    public IReadOnlyList<string> Mistakes => mistakes;

    /// <summary>What one step leaves for the next, by type: the pictures that puppets need, for example.</summary>
    public T Shared<T>() where T : new()
    {
        lock (shared)
        {
            if (!shared.TryGetValue(typeof(T), out var thing)) shared[typeof(T)] = thing = new T();
            return (T)thing;
        }
    }

    /// <summary>In the form that editors and the build understand: <c>file:line: error: what is wrong and what to write instead</c>.</summary>
    public void Mistake(string file, int line, string message)
    {
        lock (mistakes) mistakes.Add($"{Path.GetRelativePath(Content, Path.Combine(Content, file))}:{line}: error: {message}");
    }

    /// <summary>The result of costly work, kept under the hash of all that went into it. Name the version of the work in the key.</summary>
    public byte[] Kept(string kind, IEnumerable<string> madeOf, Func<byte[]> make)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string text in madeOf)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(text));
            hash.AppendData([0]);
        }
        string path = Path.Combine(Cache, kind, Convert.ToHexString(hash.GetHashAndReset())[..32]);
        if (File.Exists(path)) return File.ReadAllBytes(path);
        byte[] result = make();
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string half = $"{path}.{Environment.CurrentManagedThreadId}";
        File.WriteAllBytes(half, result);
        File.Move(half, path, overwrite: true);
        return result;
    }

    /// <summary>Writes a built file, leaving it untouched when nothing changed.</summary>
    public void Write(string name, ReadOnlySpan<byte> bytes)
    {
        string path = Path.Combine(Built, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes)) return;
        File.WriteAllBytes(path, bytes.ToArray());
    }

    /// <summary>Files of the content folder, in the order of their names, as paths from it with forward slashes.</summary>
    public string[] Files(string folder, string pattern)
    {
        string root = Path.Combine(Content, folder);
        if (!Directory.Exists(root)) return [];
        return Directory.GetFiles(root, pattern, SearchOption.AllDirectories)
            .Select(f => Path.GetRelativePath(Content, f).Replace('\\', '/')).Order(StringComparer.Ordinal).ToArray();
    }

    public string Read(string file) => File.ReadAllText(Path.Combine(Content, file));
}
