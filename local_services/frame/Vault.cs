using System.Security.Cryptography;
using System.Text;

namespace Wemble.LocalServices;

/// <summary>
/// Closes texts that nobody must read who has got hold of the database alone: its key comes from the file beside it. A world in memory has no such
/// file, and closes nothing.
/// </summary>
sealed class Vault(byte[]? serverKey)
{
    // SAVE: the mark, the key's name, and the order nonce, tag, text.
    public const string Mark = "closed:";
    const int KeyBytes = 32, NonceBytes = 12, TagBytes = 16;

    readonly byte[]? key = serverKey == null ? null : HKDF.DeriveKey(HashAlgorithmName.SHA256, serverKey, KeyBytes, info: "vault"u8.ToArray());

    public string Close(string text)
    {
        if (key == null) return text;
        byte[] open = Encoding.UTF8.GetBytes(text), closed = new byte[NonceBytes + TagBytes + open.Length];
        RandomNumberGenerator.Fill(closed.AsSpan(0, NonceBytes));
        using var cipher = new AesGcm(key, TagBytes);
        cipher.Encrypt(closed.AsSpan(0, NonceBytes), open, closed.AsSpan(NonceBytes + TagBytes), closed.AsSpan(NonceBytes, TagBytes));
        return Mark + Convert.ToBase64String(closed);
    }

    /// <returns>What an earlier version has left open, as it stands. Null: it was closed with another key.</returns>
    public string? Open(string? text)
    {
        if (text?.StartsWith(Mark, StringComparison.Ordinal) != true) return text;
        if (key == null) return null;
        byte[] closed = Convert.FromBase64String(text[Mark.Length..]), open = new byte[closed.Length - NonceBytes - TagBytes];
        using var cipher = new AesGcm(key, TagBytes);
        try { cipher.Decrypt(closed.AsSpan(0, NonceBytes), closed.AsSpan(NonceBytes + TagBytes), closed.AsSpan(NonceBytes, TagBytes), open); }
        catch (AuthenticationTagMismatchException) { return null; }
        return Encoding.UTF8.GetString(open);
    }
}
