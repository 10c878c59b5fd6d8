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
    public const string ServersFolder = "packs/";

    /// <summary>Our own files: a mistyped member is an error, not a default value.</summary>
    public static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>PERF: the first JSON that a process reads takes a twentieth of a second longer. On another thread nobody waits for it.</summary>
    public static void WarmUp() => JsonSerializer.Deserialize<Dictionary<string, PackFile>>("""{ "": { "path": "" } }""", Json);

    readonly Dictionary<(Type, string), object> loaded = [];
    SortedDictionary<string, string>? files;

    public string Folder { get; } = ContentFolder.Find(run.Setup);

    /// <summary>Every file by its path without ending, in the order of these paths.</summary>
    SortedDictionary<string, string> Files => files ??= ListFiles();

    SortedDictionary<string, string> ListFiles()
    {
        var list = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (string file in Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories))
            if (Plain(Path.GetRelativePath(Folder, file)) is var path && !path.StartsWith(ServersFolder, StringComparison.Ordinal)) list[path] = file;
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
        var thing = Read<T>(Files[plain]);
        loaded[(typeof(T), plain)] = thing;
        return thing;
    }

    /// <summary>All files of a folder and below it, in the order of their names.</summary>
    public IReadOnlyList<T> LoadAll<T>(string folder) where T : class
    {
        string start = folder.Replace('\\', '/').Trim('/') + "/";
        return [.. Files.Keys.Where(f => f.StartsWith(start, StringComparison.Ordinal)).Select(f => Load<T>(f)!)];
    }

    /// <summary>From now on that path means this file, such as a download; null: none.</summary>
    public void Mount(string path, string? file)
    {
        string plain = Plain(path);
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

    static T Read<T>(string file) where T : class
    {
        if (typeof(T) == typeof(byte[])) return (T)(object)File.ReadAllBytes(file);
        if (typeof(T) == typeof(string)) return (T)(object)File.ReadAllText(file);
        try
        {
            using var stream = File.OpenRead(file);
            return JsonSerializer.Deserialize<T>(stream, Json) ?? throw new InvalidDataException($"{file} holds nothing but null.");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{file} does not fit {typeof(T).Name}: {e.Message}", e);
        }
    }
}
