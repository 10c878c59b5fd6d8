using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Writes the catalogue of the packs that the game can download: the files of each pack with their sizes and hashes. Which files belong to
/// a pack is written in packs.txt. This step runs last, because the files must be built already.
/// </summary>
sealed class PackStep : IBuildStep
{
    const string Source = "packs.txt", PicturePrefix = "picture:", DownloadOnlyFlag = "download-only";

    /// <param name="Line">The number of its line in packs.txt.</param>
    /// <param name="IsDownloadOnly">True if the game can't use the pack's files until it has downloaded them.</param>
    sealed record Pack(string Label, int Line, bool IsDownloadOnly, List<string> Files, List<PictureEntry> Pictures);

    public void Build(BuildContext context)
    {
        if (context.Mistakes.Count > 0) return;  // after a mistake, some of the built files may be missing
        if (!context.Has(Source)) return;
        var pictures = PictureTable.Read(File.ReadAllBytes(Path.Combine(context.Built, PictureTable.File)));
        string[] lines = context.Read(Source).Split('\n');
        var packs = lines.Select((line, i) => ReadPack(line, i + 1, pictures, context)).OfType<Pack>().ToList();
        foreach (var duplicate in packs.GroupBy(pack => pack.Label).SelectMany(sameLabel => sameLabel.Skip(1)))
            context.AddMistake(Source, duplicate.Line, $"'{duplicate.Label}' is there twice: take one away");
        if (context.Mistakes.Count > 0) return;

        var days = packs.FindAll(pack => pack.Label.StartsWith("Day", StringComparison.Ordinal));
        CheckPicturesOfDays(days, context);
        var catalogue = packs.ToDictionary(
            pack => pack.Label,
            pack => CollectFiles(pack, context).Select(file => Describe(file, context)).ToList());
        context.Write("catalogue.json", JsonSerializer.SerializeToUtf8Bytes(catalogue));
        MoveDownloadOnlyFiles(packs.FindAll(pack => pack.IsDownloadOnly), catalogue, pictures, context);
    }

    /// <summary>
    /// Moves the files of download-only packs to a folder in which only the server looks, and takes their pictures out of the game's table.
    /// </summary>
    static void MoveDownloadOnlyFiles(
        List<Pack> downloadOnly, Dictionary<string, List<PackFile>> catalogue, List<PictureEntry> pictures, BuildContext context)
    {
        var shippedPictures = pictures.Except(downloadOnly.SelectMany(pack => pack.Pictures)).ToList();
        var shippedPages = shippedPictures.SelectMany(picture => picture.StoredSizes).Select(size => size.Page).ToHashSet();
        context.Write(PictureTable.File, PictureTable.Write(shippedPictures));
        foreach (var pack in downloadOnly)
        {
            foreach (var file in catalogue[pack.Label])
            {
                if (shippedPages.Contains(file.path))
                {
                    const string Advice = "give its pictures a folder of their own";
                    context.AddMistake(Source, pack.Line, $"{pack.Label} shares a page with pictures that ship: {Advice}");
                }
                else
                {
                    context.MakeDownloadOnly(file.path);
                }
            }
        }
    }

    /// <summary>Reads a line of packs.txt: the pack's label, then its data files, pictures and flags.</summary>
    /// <returns>Null for an empty line or a comment.</returns>
    static Pack? ReadPack(string line, int lineNumber, List<PictureEntry> pictures, BuildContext context)
    {
        string[] words = line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (words.Length == 0) return null;
        string label = words[0];
        bool isDownloadOnly = words.Skip(1).Contains(DownloadOnlyFlag);
        var pack = new Pack(label, lineNumber, isDownloadOnly, Files: [], Pictures: []);
        foreach (string word in words.Skip(1).Where(word => word != DownloadOnlyFlag))
        {
            // "picture:NAME" may name one picture or a group of them.
            var named = pictures.FindAll(picture => word == PicturePrefix + picture.Name || word == PicturePrefix + picture.Group);
            string dataFile = word + ".json";
            if (named.Count > 0) pack.Pictures.AddRange(named);
            else if (File.Exists(Path.Combine(context.Built, dataFile))) pack.Files.Add(dataFile);
            else
            {
                const string Advice = $"name a data file without its ending, or {PicturePrefix}NAME";
                context.AddMistake(Source, lineNumber, $"nothing is built as '{word}': {Advice}");
            }
        }
        return pack;
    }

    /// <summary>
    /// The days of the story are downloaded one after the other, so each picture must come with the first day that shows it. Reports
    /// pictures that come later.
    /// </summary>
    static void CheckPicturesOfDays(List<Pack> days, BuildContext context)
    {
        foreach (var (index, day) in days.Index())
        {
            string dayText = string.Concat(day.Files.Select(file => File.ReadAllText(Path.Combine(context.Built, file), Encoding.UTF8)));
            foreach (var laterDay in days.Skip(index + 1))
            {
                foreach (var picture in laterDay.Pictures)
                {
                    if (!dayText.Contains($"\"{picture.Name}\"", StringComparison.Ordinal)) continue;
                    context.AddMistake(Source, laterDay.Line, $"{day.Label} already shows '{picture.Name}': move it to that day's line");
                }
            }
        }
    }

    /// <summary>
    /// Returns the pack's data files. If it has pictures, also writes a picture table that lists only these, and returns the table and the
    /// texture pages too.
    /// </summary>
    static IEnumerable<string> CollectFiles(Pack pack, BuildContext context)
    {
        if (pack.Pictures.Count == 0) return pack.Files;
        string table = $"{PictureTable.PacksFolder}{pack.Label}.table";
        context.Write(table, PictureTable.Write(pack.Pictures));
        var pages = pack.Pictures.SelectMany(picture => picture.StoredSizes).Select(size => size.Page).Distinct();
        return [.. pack.Files, .. pages, table];
    }

    static PackFile Describe(string file, BuildContext context)
    {
        byte[] bytes = File.ReadAllBytes(Path.Combine(context.Built, file));
        return new(file, bytes.Length, Convert.ToHexStringLower(SHA256.HashData(bytes)));
    }
}
