using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wemble.Host;

/// <summary>
/// Loads files of the game's content by their path. The path may be written with / or \, with or without the file's extension. Downloads
/// can replace files or add some. Within one run, the same path returns the same object until it is released or replaced. Each run has its
/// own objects, because game code changes loaded configurations.
/// </summary>
public sealed class Assets(Run run)
{
    /// <summary>Files that the game doesn't have from the start. The server offers them as downloads.</summary>
    public const string DownloadOnlyFolder = "packs/";

    /// <summary>For the game's own files. An unknown member is an error, so that a mistyped name is noticed.</summary>
    public static readonly JsonSerializerOptions Json = new()
    {
        IncludeFields = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    /// <summary>
    /// For downloads. Their server may have a newer version than the game, so unknown members are skipped. A missing constructor argument
    /// is an error, and so is a null where none is allowed.
    /// </summary>
    static readonly JsonSerializerOptions jsonOfDownloads = new(Json)
    {
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Skip,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
    };

    readonly Dictionary<(Type, string), object> loaded = [];

    /// <summary>
    /// The paths at which a download is mounted. The value is the place of the game's own file on the disk, or null if it has none.
    /// </summary>
    readonly Dictionary<string, string?> replacedFiles = [];
    SortedDictionary<string, string>? files;

    public string Folder { get; } = ContentFolder.Find(run.Setup);

    /// <summary>The place on the disk of each file that can be loaded, sorted by its path in the content without the extension.</summary>
    SortedDictionary<string, string> Files => files ??= ListFiles();

    SortedDictionary<string, string> ListFiles()
    {
        var list = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (string file in Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories))
        {
            string path = WithoutExtension(Path.GetRelativePath(Folder, file));
            bool isDownloadOnly = path.StartsWith(DownloadOnlyFolder, StringComparison.Ordinal);
            if (!isDownloadOnly) list[path] = file;  // the others are only here for the built-in server, which offers them as downloads
        }
        return list;
    }

    /// <summary>
    /// PERF: the first JSON that a process reads takes 50 ms longer. Called on another thread, so that the game doesn't wait for it.
    /// </summary>
    public static void WarmUp() => JsonSerializer.Deserialize<Dictionary<string, PackFile>>("""{ "": { "path": "" } }""", Json);

    /// <summary>
    /// Returns the content of a file: as text for <c>string</c>, as bytes for <c>byte[]</c>, and otherwise read from JSON. Returns null if
    /// there is no such file.
    /// </summary>
    public T? Load<T>(string path) where T : class
    {
        string contentPath = FindPath(path);
        if (contentPath == "") return null;
        if (loaded.TryGetValue((typeof(T), contentPath), out var known)) return (T)known;
        bool isDownload = replacedFiles.ContainsKey(contentPath);
        var read = isDownload ? ReadDownload<T>(contentPath) : Read<T>(Files[contentPath], Json);
        if (read != null) loaded[(typeof(T), contentPath)] = read;
        return read;
    }

    /// <summary>If the download is damaged, it is ignored from now on, and the game's own file is loaded instead.</summary>
    T? ReadDownload<T>(string path) where T : class
    {
        try { return Read<T>(Files[path], jsonOfDownloads); }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            run.Note($"The download of {path} can't be used: {e.Message}");
            Unmount(path);
            return Load<T>(path);
        }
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

    /// <summary>Loads all files of a folder and its subfolders, in the order of their paths.</summary>
    public IReadOnlyList<T> LoadAll<T>(string folder) where T : class
    {
        string start = folder.Replace('\\', '/').Trim('/') + "/";
        return [.. Files.Keys.Where(f => f.StartsWith(start, StringComparison.Ordinal)).Select(f => Load<T>(f)!)];
    }

    public bool Has(string path) => FindPath(path) != "";

    /// <summary>
    /// Returns the path under which the file is listed, or "" if there is none. The path is tried as written first, because a dot may
    /// belong to the name instead of starting an extension.
    /// </summary>
    string FindPath(string path)
    {
        string asWritten = path.Replace('\\', '/').Trim('/');
        if (Files.ContainsKey(asWritten)) return asWritten;
        string withoutExtension = WithoutExtension(path);
        return Files.ContainsKey(withoutExtension) ? withoutExtension : "";
    }

    /// <summary>Also replaces backslashes by slashes.</summary>
    static string WithoutExtension(string path)
    {
        path = path.Replace('\\', '/').Trim('/');
        int nameStart = path.LastIndexOf('/') + 1;
        int dot = path.LastIndexOf('.');
        return dot > nameStart ? path[..dot] : path;
    }

    /// <summary>From now on, this path loads a downloaded file instead of the game's own one.</summary>
    /// <param name="file">The download's place on the disk.</param>
    public void Mount(string path, string file)
    {
        string contentPath = WithoutExtension(path);
        replacedFiles.TryAdd(contentPath, Files.GetValueOrDefault(contentPath));
        SetFile(contentPath, file);
    }

    /// <summary>From now on, this path loads the game's own file again, if there is one.</summary>
    public void Unmount(string path)
    {
        string contentPath = WithoutExtension(path);
        if (replacedFiles.Remove(contentPath, out string? ownFile)) SetFile(contentPath, ownFile);
    }

    /// <summary>From now on, there is no file at this path. Used to try the downloads of files that ship with the game.</summary>
    public void Hide(string path)
    {
        string contentPath = WithoutExtension(path);
        replacedFiles.Remove(contentPath);
        SetFile(contentPath, null);
    }

    void SetFile(string contentPath, string? file)
    {
        if (file == null) Files.Remove(contentPath);
        else Files[contentPath] = file;
        foreach (var outdated in loaded.Keys.Where(key => key.Item2 == contentPath).ToList()) loaded.Remove(outdated);
    }

    /// <summary>Forgets a loaded object. The next <see cref="Load"/> reads its file again.</summary>
    public void Release(object asset)
    {
        foreach (var (key, _) in loaded.Where(known => known.Value == asset).ToList()) loaded.Remove(key);
    }

    /// <summary>
    /// Returns the place of a picture page on the disk. A page that isn't listed is searched among the game's own pictures, by its name
    /// alone: the path may come from a download, so its folders can't be trusted.
    /// </summary>
    internal string FileOfPage(string page) =>
        Files.GetValueOrDefault(WithoutExtension(page)) ?? Path.Combine(Folder, "pictures", Path.GetFileName(page));
}
