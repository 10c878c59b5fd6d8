using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Wemble.Online;

/// <summary>
/// What can be downloaded, by label. A file is present when the built-in content or the cache has its hash; the content sees a pack only
/// when it is whole. Packs hold data, never code.
/// </summary>
public sealed class Catalogue(Run run)
{
    const long LargestFile = 64 << 20;

    readonly PackCache cache = run.Get<PackCache>();
    readonly HashSet<string> mounted = [];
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

    /// <summary>Every event's new pictures would stay for ever. Only before the first mount: pages are read when they are needed.</summary>
    Dictionary<string, PackFile[]> Tidied(Dictionary<string, PackFile[]> packs)
    {
        try { cache.KeepOnly([Path.GetFileNameWithoutExtension(KeptPath), .. packs.Values.SelectMany(files => files).Select(file => file.sha256)]); }
        catch (Exception e) when (IsTrouble(e)) { run.Note($"Old downloads could not be removed: {e.Message}"); }
        return packs;
    }

    Dictionary<string, PackFile[]>? Kept()
    {
        try { return File.Exists(KeptPath) ? Read(File.ReadAllText(KeptPath)) : null; }
        catch (Exception e) when (IsTrouble(e)) { return null; }
    }

    static Dictionary<string, PackFile[]> Read(string text)
    {
        var packs = StoredJson.Read<Dictionary<string, PackFile[]>>(text) ?? throw new JsonException("The catalogue is empty.");
        return packs.Values.All(files => files != null && files.All(IsSound)) ? packs : throw new JsonException("The catalogue names a file that can't be.");
    }

    static bool IsSound(PackFile? file) => file is { path.Length: > 0, sha256.Length: 64, size: > 0 and <= LargestFile }
        && file.sha256.All(char.IsAsciiHexDigitLower) && !file.path.Contains("..", StringComparison.Ordinal) && !Path.IsPathRooted(file.path);

    static bool IsTrouble(Exception e) => e is HttpRequestException or OperationCanceledException or IOException or UnauthorizedAccessException or JsonException;

    public IReadOnlyList<string> Labels => [.. Newest.Keys];

    /// <summary>As if the game had shipped without it.</summary>
    public void Hide(string label)
    {
        foreach (var file in BuiltIn.GetValueOrDefault(label, []).Where(Shipped.Remove)) run.Get<Assets>().Mount(file.path, null);
    }

    /// <summary>Its downloaded files go, so that it has to be fetched again.</summary>
    public void ClearCache(string label)
    {
        mounted.Remove(label);
        foreach (var file in Newest.GetValueOrDefault(label, []).Where(cache.Has)) File.Delete(cache.PathOf(file));
    }

    bool IsBuiltIn(PackFile file) => Shipped.Contains(file);
    bool IsPresent(PackFile file) => IsBuiltIn(file) || cache.Has(file);

    /// <summary>Shows the pack to the content, if all of it is on the device.</summary>
    public bool TryToMount(string label)
    {
        if (mounted.Contains(label)) return true;
        if (!Newest.TryGetValue(label, out var files) || !files.All(IsPresent)) return false;
        foreach (var file in files.Where(file => !IsBuiltIn(file))) run.Get<Assets>().Mount(file.path, cache.PathOf(file));
        foreach (var file in files.Where(file => !IsBuiltIn(file))) run.Get<Pictures>().LearnOf(file.path);
        return mounted.Add(label);
    }

    /// <summary>Asks the server what there is; once a run. Those who ask at one time share the question.</summary>
    public async Task<bool> Update() => isFresh || await (asking is { IsCompleted: false } ? asking : asking = Ask());

    Task<bool> Ask() => Tried("the catalogue", async () =>
    {
        string text = (await cache.Get("catalogue.json")).Text;
        var read = Read(text);
        Directory.CreateDirectory(cache.Folder);
        File.WriteAllText(KeptPath + ".part", text);
        File.Move(KeptPath + ".part", KeptPath, overwrite: true);
        (newest, isFresh) = (read, true);
        mounted.Clear();
    });

    /// <returns>Null where nobody can tell. Without a server, what is whole on the device needs nothing.</returns>
    public async Task<long?> MissingBytes(string label)
    {
        bool isTold = await Update();
        if (TryToMount(label)) return 0;
        return isTold && Newest.TryGetValue(label, out var files) ? files.Where(file => !IsPresent(file)).Sum(file => file.size - cache.BytesOf(file)) : null;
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
