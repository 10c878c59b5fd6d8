using System.Security.Cryptography;
using System.Text;

namespace Wemble.LocalServices;

/// <summary>
/// Encrypts the players' saves in the database. Somebody who has only the database can't read them, because the key is derived from the
/// server's key, which is in another file.
/// </summary>
sealed class Vault(byte[]? serverKey)
{
    // SAVE: don't change this prefix, the info "vault" for the key, or the order of the encrypted bytes: nonce, tag, text.
    public const string Prefix = "closed:";
    const int KeyBytes = 32, NonceBytes = 12, TagBytes = 16;

    readonly byte[]? key = serverKey == null
        ? null : HKDF.DeriveKey(HashAlgorithmName.SHA256, serverKey, KeyBytes, info: "vault"u8.ToArray());

    public string Encrypt(string text)
    {
        if (key == null) return text;  // a server in memory doesn't encrypt
        byte[] plain = Encoding.UTF8.GetBytes(text);
        byte[] encrypted = new byte[NonceBytes + TagBytes + plain.Length];
        var nonce = encrypted.AsSpan(0, NonceBytes);
        var tag = encrypted.AsSpan(NonceBytes, TagBytes);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(key, TagBytes);
        cipher.Encrypt(nonce, plain, encrypted.AsSpan(NonceBytes + TagBytes), tag);
        return Prefix + Convert.ToBase64String(encrypted);
    }

    /// <summary>Decrypts a text. Earlier versions didn't encrypt, so a text without the prefix is returned unchanged.</summary>
    /// <returns>Null if the text was encrypted with another key.</returns>
    public string? Decrypt(string? text)
    {
        bool isEncrypted = text?.StartsWith(Prefix, StringComparison.Ordinal) == true;
        if (!isEncrypted) return text;
        if (key == null) return null;
        byte[] encrypted = Convert.FromBase64String(text![Prefix.Length..]);
        byte[] plain = new byte[encrypted.Length - NonceBytes - TagBytes];
        var nonce = encrypted.AsSpan(0, NonceBytes);
        var tag = encrypted.AsSpan(NonceBytes, TagBytes);
        using var cipher = new AesGcm(key, TagBytes);
        try { cipher.Decrypt(nonce, encrypted.AsSpan(NonceBytes + TagBytes), tag, plain); }
        catch (AuthenticationTagMismatchException) { return null; }
        return Encoding.UTF8.GetString(plain);
    }
}
