using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace Wemble.Host;

/// <summary>A file of a download, as the catalogue lists it.</summary>
/// <param name="path">Its name in the content; never one on the disk.</param>
public sealed partial record PackFile(string path, long size, string sha256)
{
    /// <summary>What it is in any version of its pack.</summary>
    [JsonIgnore] public string PathWithoutVersion => WithoutVersion(path);

    /// <summary>A page of pictures.</summary>
    [JsonIgnore] public bool IsPicturePage => PathWithoutVersion != path;

    /// <summary>Tells where its pictures lie on their pages.</summary>
    [JsonIgnore] public bool IsPictureTable => path.StartsWith(PictureTable.PacksFolder, StringComparison.Ordinal);

    /// <summary>The path; of a page only its folder of pictures: its number and hash change with them.</summary>
    internal static string WithoutVersion(string path) => EndOfPage.Replace(path, "");

    [GeneratedRegex(@"-\d+-[\d.]+x-[0-9a-f]{12}\.\w+\z")] private static partial Regex EndOfPage { get; }
}
