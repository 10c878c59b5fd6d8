using System.Net.Http.Headers;

namespace Wemble.LocalServices;

/// <summary>
/// Sends content to games that don't have it: the catalogue of all packs, and the files in it. A host can also replace single levels by
/// files <c>levels/DEF/N.json</c> in the server's data folder.
/// </summary>
sealed class DownloadsFeature : Feature
{
    sealed record ListedFile(string path, long size, string sha256);

    public override void Map(Routes routes)
    {
        routes.Open.MapGet("/packs/catalogue.json", (World world) => Catalogue(world));
        routes.Open.MapGet("/packs/files/{hash}", SendFile);
        routes.Open.MapGet("/levels/DEF/{number}.json", SendLevel);
    }

    static Dictionary<string, ListedFile[]> Catalogue(World world) => world.Content.Read<Dictionary<string, ListedFile[]>>("catalogue");

    /// <summary>Sends a file, or the part of it that the game asks for to continue a download.</summary>
    static Reply SendFile(World world, Request request, string hash)
    {
        var listedFile = Catalogue(world).Values.SelectMany(files => files).FirstOrDefault(file => file.sha256 == hash)
            ?? throw Refusal.NotFound;

        // Only ranges such as "bytes=100-" or "bytes=100-199" are supported. Otherwise the whole file is sent.
        var range = RangeHeaderValue.TryParse(request.Header("Range"), out var header) ? header.Ranges.First() : null;
        bool isPart = range?.From != null;
        long lastOfFile = listedFile.size - 1;
        long first = range?.From ?? 0;
        long last = isPart ? Math.Min(range!.To ?? lastOfFile, lastOfFile) : lastOfFile;
        if (first > last) throw new Refusal(416, "Server/BadRequest");

        using var file = File.OpenHandle(PathOf(listedFile, world.Content));
        byte[] bytes = new byte[last - first + 1];
        RandomAccess.Read(file, bytes, first);
        var reply = new Reply(200, bytes, "application/octet-stream");
        return isPart ? reply with { Status = 206, Headers = [("Content-Range", $"bytes {first}-{last}/{listedFile.size}")] } : reply;
    }

    /// <summary>The builder puts files that aren't part of the published game into the folder packs/.</summary>
    static string PathOf(ListedFile listedFile, BuiltContent content)
    {
        string inPacks = Path.Combine(content.Folder, "packs", listedFile.path);
        return File.Exists(inPacks) ? inPacks : Path.Combine(content.Folder, listedFile.path);
    }

    /// <summary>Sends a level that the host has put into the server's data folder.</summary>
    static Reply SendLevel(World world, int number)
    {
        if (world.Folder == null) throw Refusal.NotFound;
        string file = Path.Combine(world.Folder, "levels", "DEF", $"{number}.json");
        if (!File.Exists(file)) throw Refusal.NotFound;
        return new(200, File.ReadAllBytes(file), "application/json");
    }
}
