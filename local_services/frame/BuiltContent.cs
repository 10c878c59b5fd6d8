using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>The game's built content, as far as the server reads it. Paths are the server's own words, never a request's.</summary>
sealed class BuiltContent(string folder)
{
    static readonly Lazy<BuiltContent> found = new(() => new(Find()));

    readonly ConcurrentDictionary<(Type, string), object> read = [];
    readonly Lazy<int> lastLevel = new(() => Directory.EnumerateFiles(Path.Combine(folder, "data", "levels"))
        .Max(file => int.TryParse(Path.GetFileNameWithoutExtension(file), out int number) ? number : 0));

    /// <summary>Beside the program, or in the source tree above it.</summary>
    public static BuiltContent Found => found.Value;

    public string Folder => folder;
    public int LastLevel => lastLevel.Value;

    /// <summary>A JSON file by its path without ending. All worlds share the object: never change it.</summary>
    public T Read<T>(string path) where T : class =>
        (T)read.GetOrAdd((typeof(T), path), _ => JsonSerializer.Deserialize<T>(Text(path), Json.Options)!);

    /// <summary>The same as a tree of one's own, to change and to put into a reply.</summary>
    public JsonNode Tree(string path) => JsonNode.Parse(Text(path))!;

    string Text(string path) => (string)read.GetOrAdd((typeof(string), path), _ => File.ReadAllText(Path.Combine(folder, path + ".json")));

    /// <exception cref="KeyNotFoundException">There is no such term in content/texts.</exception>
    public string Term(string term, string language = "fa") => Read<Dictionary<string, string>>(language == "en" ? "texts/en" : "texts/fa")[term];

    static string Find()
    {
        string beside = Path.Combine(AppContext.BaseDirectory, "content");
        if (Directory.Exists(beside)) return beside;
        for (var above = new DirectoryInfo(AppContext.BaseDirectory); above != null; above = above.Parent)
            if (Path.Combine(above.FullName, "content", ".built") is var built && Directory.Exists(built)) return built;
        throw new DirectoryNotFoundException("The content is not built: run 'dotnet build content' in the source folder.");
    }
}
