using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Wemble.Online;

/// <summary>
/// The list of packs that the game can download, by label. A pack is a list of files. It can be mounted, which makes its files available to
/// the game, when all of them are on this computer: shipped with the game or downloaded. The server may send newer versions of the files,
/// but no files that the game's own catalogue doesn't list. Packs contain data, never code.
/// </summary>
public sealed class Catalogue(Run run)
{
    const long MaxFileBytes = 64 << 20;

    readonly PackCache cache = run.Get<PackCache>();

    /// <summary>The packs that the game uses at the moment, by label. Their files may be older than those of the newest packs.</summary>
    readonly Dictionary<string, PackFile[]> mountedPacks = [];

    Dictionary<string, PackFile[]>? newestPacks;

    Task<bool>? currentUpdate;

    /// <summary>Whether the server has sent its catalogue since the game started.</summary>
    bool isUpToDate;

    string BuiltInText => run.Get<Assets>().Load<string>("catalogue") ?? "{}";
    Dictionary<string, PackFile[]> BuiltIn => field ??= Parse(BuiltInText);

    /// <summary>
    /// The files that come with the game. The game's catalogue also lists others. Must be read before the first pack is mounted, because
    /// after that downloaded files look the same.
    /// </summary>
    HashSet<PackFile> Shipped =>
        field ??= [.. BuiltIn.Values.SelectMany(files => files).Where(file => run.Get<Assets>().Has(file.path))];

    bool IsShipped(PackFile file) => Shipped.Contains(file);
    bool IsOnThisComputer(PackFile file) => IsShipped(file) || cache.Has(file);

    public IReadOnlyList<string> Labels => [.. NewestPacks.Keys];

    /// <summary>
    /// The packs of the server's last catalogue, or of the game's own if the server has sent none. If the server hasn't answered yet, the
    /// first read also deletes unused downloads.
    /// </summary>
    Dictionary<string, PackFile[]> NewestPacks
    {
        get
        {
            if (newestPacks != null) return newestPacks;
            var packs = ReadStored() ?? BuiltIn;
            DeleteUnusedDownloads(packs);
            newestPacks = packs;
            return packs;
        }
    }

    Dictionary<string, PackFile[]>? ReadStored()
    {
        try { return File.Exists(StoredPath) ? MergeWithBuiltIn(Parse(File.ReadAllText(StoredPath))) : null; }
        catch (Exception e) when (IsFileOrNetworkFailure(e)) { return null; }
    }

    /// <summary>
    /// Where the server's last catalogue is stored. The name contains a hash of the game's own catalogue, so a newer version of the game
    /// doesn't use what was stored for an older one.
    /// </summary>
    string StoredPath
    {
        get
        {
            byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(BuiltInText));
            return Path.Combine(cache.Folder, $"catalogue-{Convert.ToHexStringLower(hash)[..16]}.json");
        }
    }

    /// <summary>
    /// Deletes downloads that aren't in any pack now, such as pictures of past events. Called only before the first pack is mounted,
    /// because mounted pictures are read from their files when they are needed.
    /// </summary>
    void DeleteUnusedDownloads(Dictionary<string, PackFile[]> packs)
    {
        try
        {
            string storedCatalogue = Path.GetFileNameWithoutExtension(StoredPath);
            var hashes = packs.Values.SelectMany(files => files).Select(file => file.sha256);
            cache.DeleteAllExcept([storedCatalogue, .. hashes]);
        }
        catch (Exception e) when (IsFileOrNetworkFailure(e)) { run.Note($"Old downloads could not be removed: {e.Message}"); }
    }

    /// <summary>
    /// Asks the server for its catalogue, unless it has already sent it since the game started. Calls at the same time share one request.
    /// </summary>
    /// <returns>False if the server didn't answer.</returns>
    public async Task<bool> Update()
    {
        if (isUpToDate) return true;
        if (currentUpdate == null || currentUpdate.IsCompleted) currentUpdate = DownloadCatalogue();
        return await currentUpdate;
    }

    Task<bool> DownloadCatalogue() => TryToDownload("the catalogue", async () =>
    {
        string text = (await cache.Get("catalogue.json")).Text;
        var packs = MergeWithBuiltIn(Parse(text));
        Directory.CreateDirectory(cache.Folder);
        File.WriteAllText(StoredPath + ".part", text);
        File.Move(StoredPath + ".part", StoredPath, overwrite: true);
        newestPacks = packs;
        isUpToDate = true;
    });

    /// <summary>
    /// Takes over the packs of the server. A pack must consist of the same paths as in the game's own catalogue, so that a server can't
    /// replace other files of the game.
    /// </summary>
    Dictionary<string, PackFile[]> MergeWithBuiltIn(Dictionary<string, PackFile[]> fromServer)
    {
        var merged = new Dictionary<string, PackFile[]>();
        foreach (var (label, builtInFiles) in BuiltIn)
        {
            merged[label] = builtInFiles;
            if (!fromServer.TryGetValue(label, out var files)) continue;
            if (files.All(IsValid) && HaveSamePaths(files, builtInFiles)) merged[label] = files;
            else run.Note($"The server's pack '{label}' is passed over: it has other files than the game knows.");
        }
        return merged;
    }

    static bool HaveSamePaths(PackFile[] files, PackFile[] others) =>
        files.Select(file => file.PathWithoutVersion).ToHashSet().SetEquals(others.Select(file => file.PathWithoutVersion));

    static bool IsValid(PackFile? file) =>
        file is { path: not null, sha256.Length: 64, size: > 0 and <= MaxFileBytes } && file.sha256.All(char.IsAsciiHexDigitLower);

    static Dictionary<string, PackFile[]> Parse(string text) =>
        StoredJson.Read<Dictionary<string, PackFile[]>>(text) ?? throw new JsonException("The catalogue is empty.");

    /// <summary>How many bytes must be downloaded before the pack can be used.</summary>
    /// <returns>
    /// Null if the server doesn't answer and the pack isn't complete on this computer. A complete pack needs 0 bytes, even without a
    /// server.
    /// </returns>
    public async Task<long?> MissingBytes(string label)
    {
        bool hasServerAnswered = await Update();
        var missingFiles = NewestPacks.GetValueOrDefault(label, []).Where(file => !IsOnThisComputer(file));
        long missingBytes = missingFiles.Sum(file => file.size - cache.DownloadedBytesOf(file));
        if (hasServerAnswered && missingBytes > 0) return missingBytes;
        return TryToMount(label) ? 0 : null;
    }

    /// <summary>Downloads the pack's missing files and makes the pack available. An interrupted download is continued.</summary>
    public async Task<bool> Download(string label, DownloadStatus status)
    {
        long? missingBytes = await MissingBytes(label);
        if (missingBytes == null) return false;
        status.TotalByte = missingBytes.Value;
        bool isDownloaded = await TryToDownload(label, async () =>
        {
            foreach (var file in NewestPacks[label])
            {
                if (!IsOnThisComputer(file)) await cache.Download(file, bytes => status.DownloadedByte += bytes);
            }
        });
        return isDownloaded && TryToMount(label);
    }

    /// <returns>False if the download failed. The reason is in the log.</returns>
    async Task<bool> TryToDownload(string name, Func<Task> download)
    {
        try { await download(); }
        catch (Exception e) when (IsFileOrNetworkFailure(e))
        {
            run.Note($"The download of {name} failed: {e.Message}");
            return false;
        }
        return true;
    }

    static bool IsFileOrNetworkFailure(Exception e) =>
        e is HttpRequestException or OperationCanceledException or IOException or UnauthorizedAccessException or JsonException;

    /// <summary>
    /// Makes the newest version of the pack available to the game, if all its files are on this computer. Otherwise an earlier version that
    /// was mounted since the game started stays in use.
    /// </summary>
    /// <returns>Whether the game can use any version of the pack.</returns>
    public bool TryToMount(string label)
    {
        if (NewestPacks.TryGetValue(label, out var files))
        {
            bool isMounted = mountedPacks.GetValueOrDefault(label)?.SequenceEqual(files) == true;
            if (!isMounted && files.All(IsOnThisComputer) && TryToMountFiles(files)) mountedPacks[label] = files;
        }
        return mountedPacks.ContainsKey(label);
    }

    /// <returns>False if a downloaded table of pictures can't be used. The files aren't mounted then.</returns>
    bool TryToMountFiles(PackFile[] files)
    {
        var assets = run.Get<Assets>();
        var pictures = run.Get<Pictures>();
        HashSet<string> pathsInPack = [.. files.Select(file => file.path)];
        foreach (var file in files)
        {
            if (!file.IsPictureTable || IsShipped(file)) continue;

            // A table is refused if it names a picture file that isn't in the pack.
            if (!pictures.TryAddDownloaded(cache.PathOf(file), pathsInPack)) return false;
        }
        foreach (var file in files)
        {
            if (IsShipped(file)) assets.Unmount(file.path);  // the game's own file is the right version
            else assets.Mount(file.path, cache.PathOf(file));
        }
        return true;
    }

    /// <summary>Hides the pack's files, as if the game came without them. For trying the downloads.</summary>
    public void Hide(string label)
    {
        foreach (var file in BuiltIn.GetValueOrDefault(label, []))
        {
            if (Shipped.Remove(file)) run.Get<Assets>().Hide(file.path);
        }
    }

    /// <summary>Deletes the pack's downloaded files, so that they are downloaded again.</summary>
    public void ClearCache(string label)
    {
        mountedPacks.Remove(label);
        foreach (var file in NewestPacks.GetValueOrDefault(label, []).Where(cache.Has)) File.Delete(cache.PathOf(file));
    }
}

/// <summary>The progress of a download. It changes while the download is running.</summary>
public sealed class DownloadStatus
{
    public long TotalByte { get; internal set; }
    public long DownloadedByte { get; internal set; }
    public float DownloadPercentage => TotalByte == 0 ? 0 : 100f * DownloadedByte / TotalByte;
}
