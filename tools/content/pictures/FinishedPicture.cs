using System.Security.Cryptography;
using System.Text;

namespace Wemble.ContentBuilder;

/// <summary>The result of a <see cref="PictureJob"/>: a picture that was rendered, or taken from the cache.</summary>
/// <param name="Key">A hash of everything that decides how the picture looks. The same key means the same pixels.</param>
readonly record struct FinishedPicture(PictureJob Job, RenderedPicture Rendered, string Key)
{
    /// <summary>Whether the picture gets a page of its own.</summary>
    public bool IsLarge => Host.PictureTable.IsLarge(Rendered.DrawnArea);

    public static string HashOf(IEnumerable<string> inputs)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(string.Join('\0', inputs));
        return Convert.ToHexString(SHA256.HashData(bytes));
    }
}
