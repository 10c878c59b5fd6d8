using System.Net.Http.Headers;
using System.Security.Cryptography;

namespace Wemble.Online;

/// <summary>
/// The folder of downloaded files. Each is named after the hash of its content. While it is downloaded its name ends in ".part"; it is
/// renamed when it is complete and its hash is right.
/// </summary>
sealed class PackCache(Run run) : IDisposable
{
    const string PartEnding = ".part";
    const int BytesPerRequest = 256 << 10;
    const int PartialContentStatus = 206;

    static readonly TimeSpan timeout = TimeSpan.FromSeconds(30);

    /// <summary>Used if the run has no data folder, as in tests. Deleted at the end.</summary>
    string? temporaryFolder;

    public string Folder
    {
        get
        {
            if (run.Setup.Data != null) return Path.Combine(run.Setup.Data, "downloads");
            temporaryFolder ??= Directory.CreateTempSubdirectory("wemble-downloads-").FullName;
            return temporaryFolder;
        }
    }

    public string PathOf(PackFile file) => Path.Combine(Folder, file.sha256);

    public bool Has(PackFile file)
    {
        var info = new FileInfo(PathOf(file));
        return info.Exists && info.Length == file.size;
    }

    /// <summary>
    /// How much of an unfinished download is already here. A part that is too large doesn't count, because it must be damaged.
    /// </summary>
    public long DownloadedBytesOf(PackFile file)
    {
        var part = new FileInfo(PathOf(file) + PartEnding);
        return part.Exists && part.Length < file.size ? part.Length : 0;
    }

    /// <param name="onBytesArrived">Called after each piece of the file, with its size.</param>
    /// <exception cref="IOException">The file isn't what the catalogue says.</exception>
    public async Task Download(PackFile file, Action<long> onBytesArrived)
    {
        Directory.CreateDirectory(Folder);
        string partPath = PathOf(file) + PartEnding;
        long bytesHere = DownloadedBytesOf(file);
        using (var part = new FileStream(partPath, FileMode.OpenOrCreate))
        {
            part.SetLength(bytesHere);  // if the part is damaged, bytesHere is 0, and the download starts again
            part.Position = bytesHere;
            while (part.Length < file.size)
            {
                byte[] piece = await DownloadPiece(file, part.Length);
                part.Write(piece);
                part.Flush();
                onBytesArrived(piece.Length);
            }
        }

        // PERF: in a real game the check runs on another thread, because the player may be moving the map while an event's pack is
        // downloaded.
        bool isValid = run.Setup.RealTime
            ? await run.ExternalWork(Task.Run(() => IsValid(file, partPath)))
            : IsValid(file, partPath);
        if (!isValid)
        {
            File.Delete(partPath);
            throw new IOException($"{file.path} is damaged, or not what the catalogue says.");
        }
        File.Move(partPath, PathOf(file), overwrite: true);
    }

    /// <summary>
    /// Checks the file's hash. Pictures are also decoded once, because the server's own file may be damaged, and then the hash would still
    /// be right.
    /// </summary>
    bool IsValid(PackFile file, string partPath) =>
        FlushAndHash(partPath) == file.sha256 && (!file.IsPicturePage || Pictures.CanDecode(partPath));

    string FlushAndHash(string partPath)
    {
        using var part = new FileStream(partPath, FileMode.Open);
        part.Flush(flushToDisk: run.Setup.RealTime);  // or a power cut could leave a file that has the right size but lacks content
        return Convert.ToHexStringLower(SHA256.HashData(part));
    }

    /// <param name="names">The names of the files to keep, without their endings.</param>
    public void DeleteAllExcept(HashSet<string> names)
    {
        if (!Directory.Exists(Folder)) return;
        foreach (string file in Directory.GetFiles(Folder))
        {
            if (!names.Contains(Path.GetFileNameWithoutExtension(file))) File.Delete(file);
        }
    }

    async Task<byte[]> DownloadPiece(PackFile file, long start)
    {
        long end = Math.Min(start + BytesPerRequest, file.size);
        var answer = await Get($"files/{file.sha256}", new RangeHeaderValue(start, end - 1));

        // Some servers ignore the range and send the whole file.
        byte[] piece = answer.Status == PartialContentStatus
            ? answer.Bytes
            : answer.Bytes[(int)Math.Min(start, answer.Bytes.Length)..];
        if (piece.Length == 0 || start + piece.Length > file.size)
            throw new IOException($"{file.path} has another size than the catalogue says.");
        return piece;
    }

    /// <summary>Downloads a file from the server's folder of packs.</summary>
    public async Task<WebAnswer> Get(string path, RangeHeaderValue? range = null)
    {
        using var request = new HttpRequestMessage(HttpMethod.Get, ServerAddresses.Of($"packs/{path}")) { Headers = { Range = range } };
        if (!NetUtil.IsReachable(request.RequestUri!)) throw new HttpRequestException("The server is out of reach.");
        var answer = await run.Get<Web>().Send(request, timeout);
        return answer.IsSuccess ? answer : throw new HttpRequestException($"The server answered {answer.Status}.");
    }

    public void Dispose()
    {
        if (temporaryFolder != null) Directory.Delete(temporaryFolder, recursive: true);
    }
}
