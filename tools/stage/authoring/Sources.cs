using System.Text;
using System.Text.Json;
using Wemble.ContentBuilder;

namespace Wemble.Stage;

/// <summary>The content as people write it. Commands edit these files, never what is built of them.</summary>
sealed class Sources(string folder, Options? options = null)
{
    static readonly JsonSerializerOptions written = new(Assets.Json) { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public string Folder => folder;

    /// <summary>Those of <c>--content</c>, else the ones that the stage was built from.</summary>
    public static Sources Of(Options options)
    {
        string folder = options.Has("content") ? options.Text("content", "") : Path.GetDirectoryName(ContentFolder.Find(new()))!;
        return Directory.Exists(Path.Combine(folder, "levels")) || Directory.Exists(Path.Combine(folder, "story")) ? new(folder, options)
            : throw new FormatException($"'{folder}' holds no sources. Name the content folder with --content.");
    }

    /// <summary>Before a command reads what it will change: only when every option counts, and alone, so that no other's change is lost.</summary>
    public IDisposable Edit() => options?.Unused is { } unused ? throw new FormatException($"Nothing was changed: {unused}") : BuildLock.Acquire(folder);

    public string PathOf(params string[] names) => Path.Combine([folder, .. names]);

    public static string[] Files(string folder, string pattern) =>
        Directory.Exists(folder) ? [.. Directory.GetFiles(folder, pattern).Order(StringComparer.Ordinal)] : [];

    /// <summary>The files that describe a group of players.</summary>
    public string[] Groups => [.. Files(PathOf("data", "AbTest"), "*.json").Where(file => DataForms.Of($"data/AbTest/{Path.GetFileName(file)}") == typeof(AbTestModel))];

    /// <param name="cohortIndex">0: the game's own levels; from 1: the groups in data/AbTest, by the names of their files.</param>
    public string LevelFolder(int cohortIndex)
    {
        if (cohortIndex == 0) return PathOf("levels");
        string file = Groups.ElementAtOrDefault(cohortIndex - 1) ?? throw new FormatException($"There is no cohort {cohortIndex}: data/AbTest describes {Groups.Length}.");
        return PathOf("levels", GroupIn(file).Name);
    }

    /// <exception cref="FormatException">It can't be read, or its name can't be that of a folder.</exception>
    public static AbTestModel GroupIn(string file) =>
        ReadJson<AbTestModel>(file) is { Name.Length: > 0 } group && group.Name.All(letter => char.IsLetterOrDigit(letter) || letter is '-' or '_') ? group
            : throw new FormatException($"{file}: a group needs a \"Name\" of letters and digits.");

    public static T ReadJson<T>(string file)
    {
        try { return JsonSerializer.Deserialize<T>(File.ReadAllText(file), written) ?? throw new FormatException($"{file}: null is nothing to read."); }
        catch (JsonException e) { throw new FormatException($"{file}: {e.Message}"); }
    }

    /// <summary>With the mark at its start, if it has one: written back, it has the same bytes.</summary>
    public static string Read(string file) => Encoding.UTF8.GetString(File.ReadAllBytes(file));

    /// <summary>Whole or not at all.</summary>
    public static void Replace(string file, string text)
    {
        if (Directory.Exists(file)) throw new FormatException($"{file} is a folder: name a file in it.");
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file + ".part", Encoding.UTF8.GetBytes(text));
        File.Move(file + ".part", file, overwrite: true);
    }
}
