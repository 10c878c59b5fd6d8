using System.Security.Cryptography;

namespace Wemble.Online;

/// <summary>Downloaded files, named by their hash. One grows as ".part", never beyond its listed size, is checked, and then renamed.</summary>
sealed class PackCache(Run run) : IDisposable
{
    const int PieceBytes = 256 << 10;

    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(30);

    string? temporary;

    public string Folder => run.Setup.Data is { } data ? Path.Combine(data, "downloads") : temporary ??= Directory.CreateTempSubdirectory("wemble-downloads-").FullName;

    public string PathOf(PackFile file) => Path.Combine(Folder, file.sha256);
    public bool Has(PackFile file) => new FileInfo(PathOf(file)) is { Exists: true } there && there.Length == file.size;

    /// <summary>Of a file that is not whole yet.</summary>
    public long BytesOf(PackFile file) => new FileInfo(PathOf(file) + ".part") is { Exists: true } part && part.Length < file.size ? part.Length : 0;

    /// <param name="arrived">Hears the bytes of each piece.</param>
    public async Task Fetch(PackFile file, Action<long> arrived)
    {
        Directory.CreateDirectory(Folder);
        string partPath = PathOf(file) + ".part";
        long had = BytesOf(file);
        using (var part = new FileStream(partPath, FileMode.OpenOrCreate))
        {
            part.SetLength(part.Position = had);
            while (part.Length < file.size)
            {
                byte[] piece = await Piece(file, part.Length);
                part.Write(piece);
                part.Flush();
                arrived(piece.Length);
            }
        }
        // PERF: events' packs arrive while the map moves.
        bool isRight = run.Setup.RealTime ? await run.ExternalWork(Task.Run(() => IsRight(file, partPath))) : IsRight(file, partPath);
        if (isRight) File.Move(partPath, PathOf(file), overwrite: true);
        else File.Delete(partPath);
        if (!isRight) throw new IOException($"{file.path} is damaged, or not what the catalogue says.");
    }

    /// <summary>A server may list half a picture too, with its right sum.</summary>
    bool IsRight(PackFile file, string partPath) => SumOf(partPath) == file.sha256 && (!file.IsPicturePage || Pictures.CanDecode(partPath));

    string SumOf(string partPath)
    {
        using var part = new FileStream(partPath, FileMode.Open);
        part.Flush(flushToDisk: run.Setup.RealTime);
        return Convert.ToHexStringLower(SHA256.HashData(part));
    }

    /// <param name="names">Without ending.</param>
    public void KeepOnly(HashSet<string> names)
    {
        if (!Directory.Exists(Folder)) return;
        foreach (string file in Directory.GetFiles(Folder).Where(file => !names.Contains(Path.GetFileNameWithoutExtension(file)))) File.Delete(file);
    }

    async Task<byte[]> Piece(PackFile file, long from)
    {
        var answer = await Get($"files/{file.sha256}", new(from, Math.Min(from + PieceBytes, file.size) - 1));
        // A server that knows no ranges sends all of it.
        byte[] piece = answer.Status == 206 ? answer.Bytes : answer.Bytes[(int)Math.Min(from, answer.Bytes.Length)..];
        return piece.Length > 0 && from + piece.Length <= file.size ? piece : throw new IOException($"{file.path} has another size than the catalogue says.");
    }

    public async Task<WebAnswer> Get(string path, System.Net.Http.Headers.RangeHeaderValue? range = null)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, ServerAddresses.Of($"packs/{path}")) { Headers = { Range = range } };
        if (!NetUtil.IsReachable(request.RequestUri!)) throw new HttpRequestException("The server is out of reach.");
        var answer = await run.Get<Web>().Send(request, longestWait);
        return answer.IsSuccess ? answer : throw new HttpRequestException($"The server answered {answer.Status}.");
    }

    public void Dispose()
    {
        if (temporary != null) Directory.Delete(temporary, recursive: true);
    }
}
