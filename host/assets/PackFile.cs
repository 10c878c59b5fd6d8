using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace Wemble.Host;

/// <summary>A file of a pack, as the server's catalogue lists it. A pack is a group of files that are downloaded together.</summary>
/// <param name="path">The file's path in the game's content, not on the disk.</param>
public sealed partial record PackFile(string path, long size, string sha256)
{
    /// <summary>The path without the part that differs between versions of the pack.</summary>
    [JsonIgnore] public string PathWithoutVersion => WithoutVersion(path);

    /// <summary>Whether the file is a large image that holds many pictures.</summary>
    [JsonIgnore] public bool IsPicturePage => PathWithoutVersion != path;  // only the names of pages contain a version

    /// <summary>Whether the file tells where each of the pack's pictures lies on its page.</summary>
    [JsonIgnore] public bool IsPictureTable => path.StartsWith(PictureTable.PacksFolder, StringComparison.Ordinal);

    /// <summary>
    /// Cuts number, density and hash off the name of a picture page, because these change with the pictures. Other paths stay as they are.
    /// </summary>
    internal static string WithoutVersion(string path) => EndOfPageName.Replace(path, "");

    [GeneratedRegex(@"-\d+-[\d.]+x-[0-9a-f]{12}\.\w+\z")] private static partial Regex EndOfPageName { get; }
}
