using System.Net.Http.Headers;

namespace Wemble.LocalServices;

/// <summary>The catalogue, its files by their hash and in ranges, and mended levels from <c>levels/DEF/N.json</c> in the data folder.</summary>
sealed class DownloadsFeature : Feature
{
    sealed record Listed(string path, long size, string sha256);

    public override void Map(Routes routes)
    {
        routes.Open.MapGet("/packs/catalogue.json", (World world) => Catalogue(world));
        routes.Open.MapGet("/packs/files/{hash}", Send);
        routes.Open.MapGet("/levels/DEF/{number}.json", (World world, int number) =>
            world.Folder != null && Path.Combine(world.Folder, "levels", "DEF", $"{number}.json") is var file && File.Exists(file)
                ? new Reply(200, File.ReadAllBytes(file), "application/json") : throw Refusal.NotFound);
    }

    static Dictionary<string, Listed[]> Catalogue(World world) => world.Content.Read<Dictionary<string, Listed[]>>("catalogue");

    /// <summary>What the game doesn't ship lies in packs/.</summary>
    static string PathOf(Listed listed, BuiltContent content) =>
        Path.Combine(content.Folder, "packs", listed.path) is var apart && File.Exists(apart) ? apart : Path.Combine(content.Folder, listed.path);

    static Reply Send(World world, Request request, string hash)
    {
        var listed = Catalogue(world).Values.SelectMany(files => files).FirstOrDefault(file => file.sha256 == hash) ?? throw Refusal.NotFound;
        var range = RangeHeaderValue.TryParse(request.Header("Range"), out var asked) ? asked.Ranges.First() : null;
        long from = range?.From ?? 0, to = Math.Min(range?.From == null ? listed.size : range.To ?? listed.size, listed.size - 1);
        if (from > to) throw new Refusal(416, "Server/BadRequest");
        using var file = File.OpenHandle(PathOf(listed, world.Content));
        byte[] bytes = new byte[to - from + 1];
        RandomAccess.Read(file, bytes, from);
        var whole = new Reply(200, bytes, "application/octet-stream");
        return range?.From == null ? whole : whole with { Status = 206, Headers = [("Content-Range", $"bytes {from}-{to}/{listed.size}")] };
    }
}
