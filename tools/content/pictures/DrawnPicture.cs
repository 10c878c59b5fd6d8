using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>A job done.</summary>
/// <param name="Key">Stands for everything that went into the pixels.</param>
readonly record struct DrawnPicture(PictureJob Job, RenderedPicture Pixels, string Key)
{
    public bool IsLarge => Host.PictureTable.IsLarge(Pixels.Place);

    public static string KeyOf(IEnumerable<string> parts) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(string.Join('\0', parts))));
}
