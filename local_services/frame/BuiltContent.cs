using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>Reads files of the game's built content. The paths must come from the server's code, never from a request.</summary>
sealed class BuiltContent(string folder)
{
    static readonly Lazy<BuiltContent> found = new(() => new(Find()));

    readonly ConcurrentDictionary<(Type, string), object> cache = [];
    readonly Lazy<int> lastLevel = new(() => Directory.EnumerateFiles(Path.Combine(folder, "data", "levels"))
        .Max(file => int.TryParse(Path.GetFileNameWithoutExtension(file), out int number) ? number : 0));

    /// <summary>The content beside the program, or in the source folder that holds the program.</summary>
    public static BuiltContent Found => found.Value;

    public string Folder => folder;
    public int LastLevel => lastLevel.Value;

    /// <summary>Reads a JSON file. All callers get the same object, so they must not change it.</summary>
    /// <param name="path">Without ".json".</param>
    public T Read<T>(string path) where T : class =>
        (T)cache.GetOrAdd((typeof(T), path), _ => JsonSerializer.Deserialize<T>(ReadText(path), Json.Options)!);

    /// <summary>Reads a JSON file as a new tree, which the caller may change.</summary>
    public JsonNode Tree(string path) => JsonNode.Parse(ReadText(path))!;

    string ReadText(string path) =>
        (string)cache.GetOrAdd((typeof(string), path), _ => File.ReadAllText(Path.Combine(folder, path + ".json")));

    /// <summary>Returns a text for players.</summary>
    /// <param name="term">Its key in content/texts.</param>
    /// <exception cref="KeyNotFoundException">There is no such key.</exception>
    public string Term(string term, string language = "fa") =>
        Read<Dictionary<string, string>>(language == "en" ? "texts/en" : "texts/fa")[term];

    static string Find()
    {
        string besideProgram = Path.Combine(AppContext.BaseDirectory, "content");
        if (Directory.Exists(besideProgram)) return besideProgram;
        for (var parent = new DirectoryInfo(AppContext.BaseDirectory); parent != null; parent = parent.Parent)
        {
            string built = Path.Combine(parent.FullName, "content", ".built");
            if (Directory.Exists(built)) return built;
        }
        throw new DirectoryNotFoundException("The content is not built: run 'dotnet build content' in the source folder.");
    }
}
