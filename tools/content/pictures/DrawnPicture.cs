using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>A job done.</summary>
/// <param name="Key">Stands for everything that went into the pixels.</param>
readonly record struct DrawnPicture(PictureJob Job, RenderedPicture Pixels, string Key)
{
    const int LargeSide = 900;

    /// <summary>Backgrounds and the like get a page of their own: a screen loads its one, not all.</summary>
    public bool IsLarge => Math.Max(Pixels.Place.Width, Pixels.Place.Height) > LargeSide;

    public static string KeyOf(IEnumerable<string> parts) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\0', parts))));
}
