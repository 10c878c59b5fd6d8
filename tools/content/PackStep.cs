using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Writes the catalogue of downloads from packs.txt: each label's built files with size and hash. It comes last.</summary>
sealed class PackStep : IBuildStep
{
    const string Source = "packs.txt", PictureMark = "picture:", ApartMark = "download-only";

    sealed record Pack(string Label, int Line, bool IsApart, List<string> Files, List<PictureEntry> Pictures);

    public void Build(BuildContext context)
    {
        if (context.Mistakes.Count > 0 || !context.Has(Source)) return;
        var pictures = PictureTable.Read(File.ReadAllBytes(Path.Combine(context.Built, PictureTable.File)));
        var packs = context.Read(Source).Split('\n').Select((line, i) => Read(line, i + 1, pictures, context)).OfType<Pack>().ToList();
        foreach (var twin in packs.GroupBy(pack => pack.Label).SelectMany(same => same.Skip(1))) context.AddMistake(Source, twin.Line, $"'{twin.Label}' is there twice: take one away");
        if (context.Mistakes.Count > 0) return;
        RefuseLaterDays(packs.FindAll(pack => pack.Label.StartsWith("Day", StringComparison.Ordinal)), context);
        var catalogue = packs.ToDictionary(pack => pack.Label, pack => FilesOf(pack, context).Select(file => Describe(file, context)).ToList());
        context.Write("catalogue.json", JsonSerializer.SerializeToUtf8Bytes(catalogue));
        SetApart(packs.FindAll(pack => pack.IsApart), catalogue, pictures, context);
    }

    static void SetApart(List<Pack> packs, Dictionary<string, List<PackFile>> catalogue, List<PictureEntry> pictures, BuildContext context)
    {
        var shipped = pictures.Except(packs.SelectMany(pack => pack.Pictures)).ToList();
        var shippedPages = shipped.SelectMany(picture => picture.Cuts).Select(cut => cut.Page).ToHashSet();
        context.Write(PictureTable.File, PictureTable.Write(shipped));
        foreach (var pack in packs)
            foreach (var file in catalogue[pack.Label])
                if (shippedPages.Contains(file.path)) context.AddMistake(Source, pack.Line, $"{pack.Label} shares a page with pictures that ship: give its pictures a folder of their own");
                else context.Move(file.path, Assets.DownloadOnlyFolder + file.path);
    }

    static Pack? Read(string line, int number, List<PictureEntry> pictures, BuildContext context)
    {
        if (line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries) is not [var label, .. var words]) return null;
        var pack = new Pack(label, number, words.Contains(ApartMark), [], []);
        foreach (string word in words.Where(word => word != ApartMark))
        {
            var meant = pictures.FindAll(picture => word == PictureMark + picture.Name || word == PictureMark + picture.Group);
            if (meant.Count > 0) pack.Pictures.AddRange(meant);
            else if (File.Exists(Path.Combine(context.Built, word + ".json"))) pack.Files.Add(word + ".json");
            else context.AddMistake(Source, number, $"nothing is built as '{word}': name a data file without its ending, or {PictureMark}NAME");
        }
        return pack;
    }

    static void RefuseLaterDays(List<Pack> days, BuildContext context)
    {
        foreach (var (i, day) in days.Index())
        {
            string text = string.Concat(day.Files.Select(file => File.ReadAllText(Path.Combine(context.Built, file), Encoding.UTF8)));
            foreach (var later in days.Skip(i + 1))
                foreach (var picture in later.Pictures.Where(picture => text.Contains($"\"{picture.Name}\"", StringComparison.Ordinal)))
                    context.AddMistake(Source, later.Line, $"{day.Label} already shows '{picture.Name}': move it to that day's line");
        }
    }

    /// <summary>Its pictures come as their pages and a table of their own.</summary>
    static IEnumerable<string> FilesOf(Pack pack, BuildContext context)
    {
        if (pack.Pictures.Count == 0) return pack.Files;
        string table = $"{PictureTable.PacksFolder}{pack.Label}.table";
        context.Write(table, PictureTable.Write(pack.Pictures));
        return [.. pack.Files, .. pack.Pictures.SelectMany(picture => picture.Cuts).Select(cut => cut.Page).Distinct(), table];
    }

    static PackFile Describe(string file, BuildContext context)
    {
        byte[] bytes = File.ReadAllBytes(Path.Combine(context.Built, file));
        return new(file, bytes.Length, Convert.ToHexStringLower(SHA256.HashData(bytes)));
    }
}
