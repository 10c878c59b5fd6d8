using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.Host;

/// <summary>
/// Content by its path, written with either slash, with or without ending. One path gives one object in a run;
/// another run gets its own, since game code changes loaded configurations in memory.
/// </summary>
public sealed class Assets(Run run)
{
    /// <summary>What is built into it is the server's: the game gets it only as a download.</summary>
    public const string DownloadOnlyFolder = "packs/";

    /// <summary>Our own files: a mistyped member is an error, not a default value.</summary>
    public static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>PERF: the first JSON that a process reads takes a twentieth of a second longer. On another thread nobody waits for it.</summary>
    public static void WarmUp() => JsonSerializer.Deserialize<Dictionary<string, PackFile>>("""{ "": { "path": "" } }""", Json);

    /// <summary>Downloads may come from a server of another version: what is unknown is passed over, but nothing that the game needs may be missing.</summary>
    static readonly JsonSerializerOptions forDownloads = new(Json)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Skip,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    readonly Dictionary<(Type, string), object> loaded = [];

    /// <summary>The paths that mean downloads, each with the game's own file, if it has one there.</summary>
    readonly Dictionary<string, string?> covered = [];
    SortedDictionary<string, string>? files;

    public string Folder { get; } = ContentFolder.Find(run.Setup);

    /// <summary>Every file by its path without ending, in the order of these paths.</summary>
    SortedDictionary<string, string> Files => files ??= ListFiles();

    SortedDictionary<string, string> ListFiles()
    {
        var list = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (string file in Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories))
            if (Plain(Path.GetRelativePath(Folder, file)) is var path && !path.StartsWith(DownloadOnlyFolder, StringComparison.Ordinal)) list[path] = file;
        return list;
    }

    static string Plain(string path)
    {
        path = path.Replace('\\', '/').Trim('/');
        int name = path.LastIndexOf('/') + 1, ending = path.LastIndexOf('.');
        return ending > name ? path[..ending] : path;
    }

    /// <summary>The same object each time; null when there is no such file. Text and bytes come as they are, all else is read from JSON.</summary>
    public T? Load<T>(string path) where T : class
    {
        string plain = Find(path);
        if (plain == "") return null;
        if (loaded.TryGetValue((typeof(T), plain), out var known)) return (T)known;
        var thing = covered.ContainsKey(plain) ? ReadDownload<T>(plain) : Read<T>(Files[plain], Json);
        if (thing != null) loaded[(typeof(T), plain)] = thing;
        return thing;
    }

    /// <summary>One that can't be used counts as if it had never come.</summary>
    T? ReadDownload<T>(string path) where T : class
    {
        try { return Read<T>(Files[path], forDownloads); }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            run.Note($"The download of {path} can't be used: {e.Message}");
            Unmount(path);
            return Load<T>(path);
        }
    }

    /// <summary>All files of a folder and below it, in the order of their names.</summary>
    public IReadOnlyList<T> LoadAll<T>(string folder) where T : class
    {
        string start = folder.Replace('\\', '/').Trim('/') + "/";
        return [.. Files.Keys.Where(f => f.StartsWith(start, StringComparison.Ordinal)).Select(f => Load<T>(f)!)];
    }

    /// <summary>From now on that path means this download.</summary>
    public void Mount(string path, string file)
    {
        covered.TryAdd(Plain(path), Files.GetValueOrDefault(Plain(path)));
        Put(Plain(path), file);
    }

    /// <summary>The game's own file counts again, if it has one there.</summary>
    public void Unmount(string path)
    {
        if (covered.Remove(Plain(path), out string? own)) Put(Plain(path), own);
    }

    /// <summary>As if the game had none there.</summary>
    public void Hide(string path)
    {
        covered.Remove(Plain(path));
        Put(Plain(path), null);
    }

    void Put(string plain, string? file)
    {
        if (file == null) Files.Remove(plain);
        else Files[plain] = file;
        foreach (var stale in loaded.Keys.Where(key => key.Item2 == plain).ToList()) loaded.Remove(stale);
    }

    /// <summary>The next to ask for it gets it read anew.</summary>
    public void Release(object asset)
    {
        foreach (var (key, _) in loaded.Where(known => known.Value == asset).ToList()) loaded.Remove(key);
    }

    /// <summary>On the disk. A download may name the path, so only its last piece is looked for among the pictures that ship.</summary>
    internal string FileOf(string page) => files?.GetValueOrDefault(Plain(page)) ?? Path.Combine(Folder, "pictures", Path.GetFileName(page));

    public bool Has(string path) => Find(path) != "";

    /// <summary>A name may hold a dot of its own: it is tried as written before its last piece is taken for an ending.</summary>
    string Find(string path)
    {
        string whole = path.Replace('\\', '/').Trim('/');
        return Files.ContainsKey(whole) ? whole : Files.ContainsKey(Plain(path)) ? Plain(path) : "";
    }

    static T Read<T>(string file, JsonSerializerOptions options) where T : class
    {
        if (typeof(T) == typeof(byte[])) return (T)(object)File.ReadAllBytes(file);
        if (typeof(T) == typeof(string)) return (T)(object)File.ReadAllText(file);
        try
        {
            using var stream = File.OpenRead(file);
            return JsonSerializer.Deserialize<T>(stream, options) ?? throw new InvalidDataException($"{file} holds nothing but null.");
        }
        catch (Exception e) when (e is JsonException or NotSupportedException)
        {
            throw new InvalidDataException($"{file} does not fit {typeof(T).Name}: {e.Message}", e);
        }
    }
}
