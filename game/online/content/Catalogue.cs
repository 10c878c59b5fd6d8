using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Wemble.Online;

/// <summary>
/// What can be downloaded, by label. A file is present when the built-in content or the cache has its hash; the content sees a pack only
/// when it is whole. Packs hold data, never code, and a server's pack brings no other files than the game's own catalogue lists for it.
/// </summary>
public sealed class Catalogue(Run run)
{
    const long LargestFile = 64 << 20;

    readonly PackCache cache = run.Get<PackCache>();
    readonly Dictionary<string, PackFile[]> mounted = [];
    Dictionary<string, PackFile[]>? newest;
    Task<bool>? asking;
    bool isFresh;

    string BuiltInText => run.Get<Assets>().Load<string>("catalogue") ?? "{}";
    Dictionary<string, PackFile[]> BuiltIn => field ??= Read(BuiltInText);

    /// <summary>The game lists more than it ships. It is first asked before anything is mounted.</summary>
    HashSet<PackFile> Shipped => field ??= [.. BuiltIn.Values.SelectMany(files => files).Where(file => run.Get<Assets>().Has(file.path))];

    /// <summary>Named after the built-in one: a newer game must not go back to what an older one was told.</summary>
    string KeptPath => Path.Combine(cache.Folder, $"catalogue-{Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(BuiltInText)))[..16]}.json");

    Dictionary<string, PackFile[]> Newest => newest ??= Tidied(Kept() ?? BuiltIn);

    /// <summary>Pictures' pages may have changed, but nothing comes in under a name that the game has for something else.</summary>
    Dictionary<string, PackFile[]> KnownPacksOf(Dictionary<string, PackFile[]> told) => BuiltIn.ToDictionary(pack => pack.Key, pack =>
    {
        if (!told.TryGetValue(pack.Key, out var files)) return pack.Value;
        if (files.All(IsSound) && files.Select(file => file.PathWithoutVersion).ToHashSet().SetEquals(pack.Value.Select(file => file.PathWithoutVersion))) return files;
        run.Note($"The server's pack '{pack.Key}' is passed over: it has other files than the game knows.");
        return pack.Value;
    });

    /// <summary>Every event's new pictures would stay for ever. Only before the first mount: pages are read when they are needed.</summary>
    Dictionary<string, PackFile[]> Tidied(Dictionary<string, PackFile[]> packs)
    {
        try { cache.KeepOnly([Path.GetFileNameWithoutExtension(KeptPath), .. packs.Values.SelectMany(files => files).Select(file => file.sha256)]); }
        catch (Exception e) when (IsTrouble(e)) { run.Note($"Old downloads could not be removed: {e.Message}"); }
        return packs;
    }

    Dictionary<string, PackFile[]>? Kept()
    {
        try { return File.Exists(KeptPath) ? KnownPacksOf(Read(File.ReadAllText(KeptPath))) : null; }
        catch (Exception e) when (IsTrouble(e)) { return null; }
    }

    static Dictionary<string, PackFile[]> Read(string text) => StoredJson.Read<Dictionary<string, PackFile[]>>(text) ?? throw new JsonException("The catalogue is empty.");

    static bool IsSound(PackFile? file) => file is { path: not null, sha256.Length: 64, size: > 0 and <= LargestFile } && file.sha256.All(char.IsAsciiHexDigitLower);

    static bool IsTrouble(Exception e) => e is HttpRequestException or OperationCanceledException or IOException or UnauthorizedAccessException or JsonException;

    public IReadOnlyList<string> Labels => [.. Newest.Keys];

    /// <summary>As if the game had shipped without it.</summary>
    public void Hide(string label)
    {
        foreach (var file in BuiltIn.GetValueOrDefault(label, []).Where(Shipped.Remove)) run.Get<Assets>().Hide(file.path);
    }

    /// <summary>Its downloaded files go, so that it has to be fetched again.</summary>
    public void ClearCache(string label)
    {
        mounted.Remove(label);
        foreach (var file in Newest.GetValueOrDefault(label, []).Where(cache.Has)) File.Delete(cache.PathOf(file));
    }

    bool IsBuiltIn(PackFile file) => Shipped.Contains(file);
    bool IsPresent(PackFile file) => IsBuiltIn(file) || cache.Has(file);

    /// <summary>Shows the pack to the content, if all of it is on the device. Until a newer one is, this run's counts on.</summary>
    public bool TryToMount(string label)
    {
        if (Newest.TryGetValue(label, out var files) && mounted.GetValueOrDefault(label)?.SequenceEqual(files) != true && files.All(IsPresent) && TryToMount(files)) mounted[label] = files;
        return mounted.ContainsKey(label);
    }

    bool TryToMount(PackFile[] files)
    {
        var (assets, pictures) = (run.Get<Assets>(), run.Get<Pictures>());
        if (!files.Where(file => file.IsPictureTable && !IsBuiltIn(file)).All(table => pictures.TryAddDownloaded(cache.PathOf(table), [.. files.Select(file => file.path)]))) return false;
        foreach (var file in files)
            if (IsBuiltIn(file)) assets.Unmount(file.path);
            else assets.Mount(file.path, cache.PathOf(file));
        return true;
    }

    /// <summary>Asks the server what there is; once a run. Those who ask at one time share the question.</summary>
    public async Task<bool> Update() => isFresh || await (asking is { IsCompleted: false } ? asking : asking = Ask());

    Task<bool> Ask() => Tried("the catalogue", async () =>
    {
        string text = (await cache.Get("catalogue.json")).Text;
        var read = KnownPacksOf(Read(text));
        Directory.CreateDirectory(cache.Folder);
        File.WriteAllText(KeptPath + ".part", text);
        File.Move(KeptPath + ".part", KeptPath, overwrite: true);
        (newest, isFresh) = (read, true);
    });

    /// <returns>Null where nobody can tell. Without a server, what is whole on the device needs nothing.</returns>
    public async Task<long?> MissingBytes(string label)
    {
        bool isTold = await Update();
        long missing = Newest.GetValueOrDefault(label, []).Where(file => !IsPresent(file)).Sum(file => file.size - cache.BytesOf(file));
        return isTold && missing > 0 ? missing : TryToMount(label) ? 0 : null;
    }

    /// <summary>Goes on from where an earlier one ended.</summary>
    public async Task<bool> Download(string label, DownloadStatus status)
    {
        if (await MissingBytes(label) is not { } missing) return false;
        status.TotalByte = missing;
        return await Tried(label, async () =>
        {
            foreach (var file in Newest[label].Where(file => !IsPresent(file))) await cache.Fetch(file, bytes => status.DownloadedByte += bytes);
        }) && TryToMount(label);
    }

    async Task<bool> Tried(string what, Func<Task> work)
    {
        try { await work(); }
        catch (Exception e) when (IsTrouble(e))
        {
            run.Note($"The download of {what} failed: {e.Message}");
            return false;
        }
        return true;
    }
}

/// <summary>How far a download has come, for whoever shows it.</summary>
public sealed class DownloadStatus
{
    public long TotalByte { get; internal set; }
    public long DownloadedByte { get; internal set; }
    public float DownloadPercentage => TotalByte == 0 ? 0 : 100f * DownloadedByte / TotalByte;
}
