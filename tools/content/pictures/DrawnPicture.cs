using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>A picture that was rendered, or taken from the cache.</summary>
/// <param name="Key">A hash of everything that decides how the picture looks. The same key means the same pixels.</param>
readonly record struct DrawnPicture(PictureJob Job, RenderedPicture Pixels, string Key)
{
    public bool IsLarge => Host.PictureTable.IsLarge(Pixels.DrawnArea);

    public static string KeyOf(IEnumerable<string> inputs)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(string.Join('\0', inputs));
        return Convert.ToHexString(SHA256.HashData(bytes));
    }
}
