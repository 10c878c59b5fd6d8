using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Builds one kind of content: reads the source files, reports every mistake in them, and writes the files that the game reads.
/// </summary>
interface IBuildStep
{
    void Build(BuildContext context);
}

/// <summary>
/// What all build steps share: access to the source files and the built files, the list of mistakes, and the cache of earlier results.
/// </summary>
/// <param name="content">The folder of the source files.</param>
/// <param name="built">The folder into which the built files are written.</param>
/// <param name="cache">The folder in which costly results are kept for later builds.</param>
sealed class BuildContext(string content, string built, string? cache = null)
{
    readonly SortedSet<string> mistakes = new(StringComparer.Ordinal);
    readonly Dictionary<Type, object> sharedObjects = [];
    readonly HashSet<string> writtenFiles = [];  // including those that were up to date

    /// <summary>Built files that were copied to the folder of downloads. They are deleted at the end of the build.</summary>
    readonly HashSet<string> copiedToDownloads = [];

    public string Content { get; } = content;
    public string Built { get; } = built;
    public string Cache { get; } = cache ?? Path.Combine(content, ".cache");
    public IReadOnlyCollection<string> Mistakes => mistakes;

    /// <summary>
    /// True when the game is built to be published. Texture pages are then a third as large, but take much longer to compress.
    /// </summary>
    public bool IsRelease { get; init; }

    /// <summary>
    /// True when the built files are up to date, but the game's code has changed. The steps then only check that the game can still read
    /// the content, and nothing is written.
    /// </summary>
    public bool OnlyChecks { get; init; }

    /// <summary>The source files in a folder and below it, sorted by name. The paths are relative to the content folder.</summary>
    public string[] Files(string folder, string pattern)
    {
        string root = Path.Combine(Content, folder);
        if (!Directory.Exists(root)) return [];
        return Directory.GetFiles(root, pattern, SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Content, file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal)
            .ToArray();
    }

    /// <summary>Reports files of these types as mistakes. Without this, the build would ignore them silently.</summary>
    /// <param name="whatToDo">What the author should do instead.</param>
    public void ReportUnreadFiles(string folder, string[] extensions, string whatToDo)
    {
        foreach (string file in Files(folder, "*"))
        {
            string extension = Path.GetExtension(file).ToLowerInvariant();
            if (extensions.Contains(extension)) AddMistake(file, 1, $"{extension} files aren't read here: {whatToDo}");
        }
    }

    public bool Has(string file) => File.Exists(Path.Combine(Content, file));

    public string Read(string file) => File.ReadAllText(Path.Combine(Content, file));

    /// <summary>Reports a mistake in a source file. The build then fails and shows it.</summary>
    /// <param name="message">What is wrong, and what to write instead.</param>
    public void AddMistake(string file, int line, string message)
    {
        // Editors and the build recognise this form and link it to the line.
        string mistake = $"{Path.GetRelativePath(Content, Path.Combine(Content, file))}:{line}: error: {message}";
        lock (mistakes) mistakes.Add(mistake);
    }

    /// <summary>
    /// The one object of this type that all steps share, made when it is first asked for. With it an earlier step hands its results to a
    /// later one: puppets add the pictures that they need to <c>Shared&lt;PictureJobs&gt;()</c>, for example.
    /// </summary>
    public T Shared<T>() where T : new()
    {
        lock (sharedObjects)
        {
            if (sharedObjects.TryGetValue(typeof(T), out object? known)) return (T)known;
            var created = new T();
            sharedObjects[typeof(T)] = created;
            return created;
        }
    }

    /// <summary>
    /// Runs the jobs in parallel and starts them in the given order. At most one job runs per processor, because drawing a picture can take
    /// 250 MB of memory. Without this limit, .NET would keep adding threads while jobs run long.
    /// </summary>
    public static void ForEach<T>(IEnumerable<T> jobs, Action<T> work)
    {
        var inOrder = Partitioner.Create(jobs, EnumerablePartitionerOptions.NoBuffering);
        Parallel.ForEach(inOrder, new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, work);
    }

    /// <summary>
    /// Collects garbage. Call it after a job that leaves about 100 MB behind, like drawing a texture page. Otherwise the garbage of all
    /// threads adds up to gigabytes before .NET collects it.
    /// </summary>
    public static void CollectGarbage() => GC.Collect();

    /// <summary>Like <see cref="GetCachedFile"/>, but returns the result itself.</summary>
    public byte[] GetCached(string folder, IEnumerable<string> inputs, Func<byte[]> make) =>
        File.ReadAllBytes(GetCachedFile(folder, inputs, make)!);

    /// <summary>Returns the path of a result in the cache. If it isn't there yet, it is made and cached.</summary>
    /// <param name="folder">The folder of the cache for results of this kind.</param>
    /// <param name="inputs">Everything that the result depends on, including a version number of the code that makes it.</param>
    /// <returns>Null if <paramref name="make"/> returned null. That isn't cached.</returns>
    public string? GetCachedFile(string folder, IEnumerable<string> inputs, Func<byte[]?> make)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (string text in inputs)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(text));
            hash.AppendData([0]);  // marks the end of the text: "ab" and "c" must not give the hash of "a" and "bc"
        }
        string path = Path.Combine(Cache, folder, Convert.ToHexString(hash.GetHashAndReset())[..32]);
        if (ResultCache.TryUse(path)) return path;
        byte[]? result = make();
        if (result == null) return null;
        WriteAtomically(path, result);
        return path;
    }

    /// <summary>
    /// Writes a built file, unless it has this content already. After a mistake nothing is written any more, because half of the content
    /// may be missing: the files of the last good build stay.
    /// </summary>
    public void Write(string name, ReadOnlySpan<byte> bytes)
    {
        if (OnlyChecks || Mistakes.Count > 0) return;
        string path = Path.Combine(Built, name);
        lock (writtenFiles) writtenFiles.Add(name);
        if (File.Exists(path) && File.ReadAllBytes(path).AsSpan().SequenceEqual(bytes)) return;
        WriteAtomically(path, bytes);
    }

    /// <summary>Writes a file whose name contains a hash of its content. If a file of this name exists, it is up to date.</summary>
    public void WriteOnce(string name, Func<byte[]> make)
    {
        lock (writtenFiles) writtenFiles.Add(name);
        string path = Path.Combine(Built, name);
        if (!File.Exists(path)) WriteAtomically(path, make());
    }

    /// <summary>The files that this build has written to the folder. The folder itself may also hold files of earlier builds.</summary>
    public IReadOnlyList<string> WrittenTo(string folder)
    {
        lock (writtenFiles) return [.. writtenFiles.Where(name => name.StartsWith(folder, StringComparison.Ordinal))];
    }

    /// <summary>Moves a built file to the folder in which only the server looks. The game has to download it.</summary>
    public void MakeDownloadOnly(string name)
    {
        Write(Assets.DownloadOnlyFolder + name, File.ReadAllBytes(Path.Combine(Built, name)));
        // The original is deleted at the end of the build. Until then, another pack with the same file may need it.
        lock (copiedToDownloads) copiedToDownloads.Add(name);
    }

    /// <summary>
    /// Deletes the originals of files that <see cref="MakeDownloadOnly"/> has copied, and old files that no running game can still need.
    /// </summary>
    public void RemoveLeftovers()
    {
        foreach (string file in Directory.GetFiles(Built, "*", SearchOption.AllDirectories))
        {
            string name = Path.GetRelativePath(Built, file).Replace('\\', '/');
            bool isOld = !writtenFiles.Contains(name);
            if (copiedToDownloads.Contains(name) || (isOld && !MayBeInUse(name))) File.Delete(file);
        }
    }

    /// <summary>Whether a game that was started before this build may still read this old file. It only does so with images.</summary>
    bool MayBeInUse(string name)
    {
        if (IsRelease) return false;
        bool isTable = name.EndsWith(".table", StringComparison.Ordinal);
        return name.StartsWith("pictures/", StringComparison.Ordinal) && !isTable;
    }

    /// <summary>Writes to a temporary file and renames it, so that a running game or another build never reads half a file.</summary>
    static void WriteAtomically(string path, ReadOnlySpan<byte> bytes)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string temporary = $"{path}.{Environment.ProcessId}-{Environment.CurrentManagedThreadId}.half";
        File.WriteAllBytes(temporary, bytes);
        File.Move(temporary, path, overwrite: true);
    }
}
