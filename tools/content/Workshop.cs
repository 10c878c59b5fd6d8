using System.Collections.Concurrent;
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
sealed class Workshop(string content, string built, string? cache = null)
{
    readonly SortedSet<string> mistakes = new(StringComparer.Ordinal);
    readonly Dictionary<Type, object> shared = [];
    readonly HashSet<string> written = [], moved = [];

    public string Content { get; } = content;
    public string Built { get; } = built;
    public string Cache { get; } = cache ?? Path.Combine(content, ".cache");
    public IReadOnlyCollection<string> Mistakes => mistakes;

    /// <summary>For a game that is published: pages take a third of the room, and much longer to pack.</summary>
    public bool PacksTight { get; init; }

    /// <summary>Nothing is written: all is built, and the game that reads it has changed.</summary>
    public bool OnlyChecks { get; init; }

    /// <summary>
    /// On all processors, begun in their order. No more at once: pictures take a quarter of a gigabyte each, and left to itself the
    /// system adds a thread every moment to work that lasts.
    /// </summary>
    public static void ForEach<T>(IEnumerable<T> jobs, Action<T> work) =>
        Parallel.ForEach(Partitioner.Create(jobs, EnumerablePartitionerOptions.NoBuffering), new() { MaxDegreeOfParallelism = Environment.ProcessorCount }, work);

    /// <summary>A scene, a page or a tune leaves a hundred megabytes behind. Left to itself the runtime lets those of all threads pile up to gigabytes.</summary>
    public static void ClearUp() => GC.Collect();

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
    public byte[] Kept(string kind, IEnumerable<string> madeOf, Func<byte[]> make) => File.ReadAllBytes(KeptFile(kind, madeOf, make)!);

    /// <summary>The file of such a result. The work may fail: null is handed on and not kept.</summary>
    public string? KeptFile(string kind, IEnumerable<string> madeOf, Func<byte[]?> make)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string text in madeOf)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(text));
            hash.AppendData([0]);
        }
        string path = Path.Combine(Cache, kind, Convert.ToHexString(hash.GetHashAndReset())[..32]);
        if (ResultCache.Use(path)) return path;
        if (make() is not { } result) return null;
        WriteWhole(path, result);
        return path;
    }

    /// <summary>Writes a built file, leaving it untouched when nothing changed. After a mistake the last good one stays: half of the content may be missing.</summary>
    public void Write(string name, ReadOnlySpan<byte> bytes)
    {
        if (OnlyChecks || Mistakes.Count > 0) return;
        string path = Path.Combine(Built, name);
        lock (written) written.Add(name);
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes)) return;
        WriteWhole(path, bytes);
    }

    /// <summary>For a file whose name tells its content: when it is there, it is right.</summary>
    public void WriteOnce(string name, Func<byte[]> make)
    {
        lock (written) written.Add(name);
        string path = Path.Combine(Built, name);
        if (!File.Exists(path)) WriteWhole(path, make());
    }

    /// <summary>What steps have written there this time. Leftovers of earlier builds lie there too.</summary>
    public IReadOnlyList<string> WrittenTo(string folder)
    {
        lock (written) return [.. written.Where(name => name.StartsWith(folder, StringComparison.Ordinal))];
    }

    /// <summary>Gives a built file another name; the first one goes with the leftovers.</summary>
    public void Move(string name, string to)
    {
        Write(to, File.ReadAllBytes(Path.Combine(Built, name)));
        lock (written)
        {
            written.Remove(name);
            moved.Add(name);
        }
    }

    /// <summary>Under another name first: a game or a build that reads at this moment never sees half a file.</summary>
    static void WriteWhole(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string half = $"{path}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}.half";
        File.WriteAllBytes(half, bytes);
        File.Move(half, path, overwrite: true);
    }

    /// <summary>Deletes built files that no step wrote this time. Old pages of pictures stay until the game is published, since a running game may still read them.</summary>
    public void RemoveLeftovers()
    {
        foreach (string file in Directory.GetFiles(Built, "*", SearchOption.AllDirectories))
        {
            string name = Path.GetRelativePath(Built, file).Replace('\\', '/');
            bool isOldPage = name.StartsWith("pictures/", StringComparison.Ordinal) && !name.EndsWith(".table", StringComparison.Ordinal) && !moved.Contains(name);
            if (!written.Contains(name) && (PacksTight || !isOldPage)) File.Delete(file);
        }
    }

    /// <summary>Files of the content folder, in the order of their names, as paths from it with forward slashes.</summary>
    public string[] Files(string folder, string pattern)
    {
        string root = Path.Combine(Content, folder);
        if (!Directory.Exists(root)) return [];
        return Directory.GetFiles(root, pattern, SearchOption.AllDirectories)
            .Select(f => Path.GetRelativePath(Content, f).Replace('\\', '/')).Order(StringComparer.Ordinal).ToArray();
    }

    public bool Has(string file) => File.Exists(Path.Combine(Content, file));

    public string Read(string file) => File.ReadAllText(Path.Combine(Content, file));
}
