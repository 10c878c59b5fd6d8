using System.Text;
using System.Text.Json;

namespace Wemble.Stage;

/// <summary>The content as people write it. Commands edit these files, never what is built of them.</summary>
sealed class Sources(string folder)
{
    static readonly JsonSerializerOptions written = new(Assets.Json) { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public string Folder => folder;

    /// <summary>Those of <c>--content</c>, else the ones that the stage was built from.</summary>
    public static Sources Of(Options options)
    {
        string folder = options.Has("content") ? options.Text("content", "") : Path.GetDirectoryName(ContentFolder.Find(new()))!;
        return Directory.Exists(Path.Combine(folder, "levels")) || Directory.Exists(Path.Combine(folder, "story")) ? new(folder)
            : throw new FormatException($"'{folder}' holds no sources. Name the content folder with --content.");
    }

    public string PathOf(params string[] names) => Path.Combine([folder, .. names]);

    public static string[] Files(string folder, string pattern) =>
        Directory.Exists(folder) ? [.. Directory.GetFiles(folder, pattern).Order(StringComparer.Ordinal)] : [];

    /// <param name="cohortIndex">0: the game's own levels; from 1: the groups in data/AbTest, by the names of their files.</param>
    public string LevelFolder(int cohortIndex)
    {
        if (cohortIndex == 0) return PathOf("levels");
        string[] cohorts = [.. Files(PathOf("data", "AbTest"), "*.json").Where(file => Path.GetFileName(file) != "AbTestRepo.json")];
        string file = cohorts.ElementAtOrDefault(cohortIndex - 1) ?? throw new FormatException($"There is no cohort {cohortIndex}: data/AbTest describes {cohorts.Length}.");
        string name = NameIn(file);
        return name.Length > 0 && name.All(letter => char.IsLetterOrDigit(letter) || letter is '-' or '_') ? PathOf("levels", name)
            : throw new FormatException($"{file}: '{name}' can't name a folder. Write letters and digits.");
    }

    static string NameIn(string file)
    {
        try { return JsonSerializer.Deserialize<AbTestModel>(File.ReadAllText(file), written)?.Name ?? ""; }
        catch (JsonException e) { throw new FormatException($"{file}: {e.Message}"); }
    }

    /// <summary>With the mark at its start, if it has one: written back, it has the same bytes.</summary>
    public static string Read(string file) => Encoding.UTF8.GetString(File.ReadAllBytes(file));

    /// <summary>Whole or not at all.</summary>
    public static void Replace(string file, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file + ".part", Encoding.UTF8.GetBytes(text));
        File.Move(file + ".part", file, overwrite: true);
    }
}
