using System.Text;
using System.Text.Json;
using Wemble.ContentBuilder;

namespace Wemble.Stage;

/// <summary>
/// The folder with the content sources: the files that authors write. The game's content is built from them. Commands that change content
/// edit these files.
/// </summary>
/// <param name="options">The command's options. <see cref="LockForEditing"/> checks that the command has read them all.</param>
sealed class Sources(string folder, Options? options = null)
{
    /// <summary>Authors may write comments and trailing commas.</summary>
    static readonly JsonSerializerOptions sourceJson =
        new(Assets.Json) { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public string Folder => folder;

    /// <summary>The sources in <c>--content FOLDER</c>, or without this option those of this repository.</summary>
    public static Sources Of(Options options)
    {
        string folder = options.Has("content") ? options.Text("content", "") : Path.GetDirectoryName(ContentFolder.Find(new()))!;
        bool hasSources = Directory.Exists(Path.Combine(folder, "levels")) || Directory.Exists(Path.Combine(folder, "story"));
        if (!hasSources) throw new FormatException($"'{folder}' holds no sources. Name the content folder with --content.");
        return new(folder, options);
    }

    /// <summary>
    /// Locks the sources until the result is disposed, so that two commands don't overwrite each other's changes. Call this before you read
    /// the files that you will change, and after you have read all options.
    /// </summary>
    /// <exception cref="FormatException">The command line has an option that the command hasn't read. It is probably a mistake.</exception>
    public IDisposable LockForEditing()
    {
        string? unusedOptionMessage = options?.UnusedOptionMessage;
        if (unusedOptionMessage != null) throw new FormatException($"Nothing was changed: {unusedOptionMessage}");
        return BuildLock.Acquire(folder);
    }

    public string PathOf(params string[] names) => Path.Combine([folder, .. names]);

    public static string[] Files(string folder, string pattern) =>
        Directory.Exists(folder) ? [.. Directory.GetFiles(folder, pattern).Order(StringComparer.Ordinal)] : [];

    /// <summary>The files in data/AbTest that describe a group of players.</summary>
    public string[] GroupFiles =>
    [
        .. Files(PathOf("data", "AbTest"), "*.json")
            .Where(file => DataForms.ClassFor($"data/AbTest/{Path.GetFileName(file)}") == typeof(AbTestModel)),
    ];

    /// <param name="cohortIndex">0 stands for the game's own levels, 1 for the first file in <see cref="GroupFiles"/>, and so on.</param>
    public string LevelFolder(int cohortIndex)
    {
        if (cohortIndex == 0) return PathOf("levels");
        string? file = GroupFiles.ElementAtOrDefault(cohortIndex - 1);
        if (file == null) throw new FormatException($"There is no cohort {cohortIndex}: data/AbTest describes {GroupFiles.Length}.");
        return PathOf("levels", ReadGroup(file).Name);
    }

    /// <summary>Reads a group of players.</summary>
    /// <exception cref="FormatException">The file can't be read, or the group's name can't be the name of a folder.</exception>
    public static AbTestModel ReadGroup(string file)
    {
        var group = ReadJson<AbTestModel>(file);
        bool isNameValid = group.Name is { Length: > 0 } && group.Name.All(letter => char.IsLetterOrDigit(letter) || letter is '-' or '_');
        return isNameValid ? group : throw new FormatException($"{file}: a group needs a \"Name\" of letters and digits.");
    }

    public static T ReadJson<T>(string file)
    {
        try
        {
            var content = JsonSerializer.Deserialize<T>(File.ReadAllText(file), sourceJson);
            return content ?? throw new FormatException($"{file}: null is nothing to read.");
        }
        catch (JsonException e) { throw new FormatException($"{file}: {e.Message}"); }
    }

    /// <summary>
    /// Reads a text file. If it begins with a byte order mark, the mark is part of the text, so <see cref="Write"/> writes it again.
    /// </summary>
    public static string Read(string file) => Encoding.UTF8.GetString(File.ReadAllBytes(file));

    /// <summary>Writes a file completely or not at all, even if the program is killed meanwhile.</summary>
    public static void Write(string file, string text)
    {
        if (Directory.Exists(file)) throw new FormatException($"{file} is a folder: name a file in it.");
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        File.WriteAllBytes(file + ".part", Encoding.UTF8.GetBytes(text));
        File.Move(file + ".part", file, overwrite: true);
    }
}
