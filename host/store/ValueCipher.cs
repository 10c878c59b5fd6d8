using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Wemble.Host;

/// <summary>
/// Encrypts single values with a key of this installation. The key is in a file of its own. An encrypted value can only be decrypted under
/// the name under which it was stored, so players can't copy one value over another.
/// </summary>
/// <param name="storedKey">The content of the key file. Null if there is none.</param>
/// <param name="saveKey">Stores a new key. Called before the first value is encrypted with it.</param>
sealed class ValueCipher(byte[]? storedKey, Action<byte[]> saveKey)
{
    const int KeyLength = 32, NonceLength = 12, TagLength = 16;

    /// <summary>Null if nothing was encrypted yet. A new key is made for the first value.</summary>
    public byte[]? Key { get; private set; } = storedKey is { Length: KeyLength } ? storedKey : null;

    /// <returns>
    /// The nonce, the tag, and the encrypted type and value. SAVE: don't change this order, because the save contains these bytes.
    /// </returns>
    public byte[] Encrypt(Shelf shelf, string name, object value)
    {
        byte[] plain = ToBytes(value);
        byte[] result = new byte[NonceLength + TagLength + plain.Length];
        var nonce = result.AsSpan(0, NonceLength);
        var tag = result.AsSpan(NonceLength, TagLength);
        var encrypted = result.AsSpan(NonceLength + TagLength);
        RandomNumberGenerator.Fill(nonce);
        Key ??= MakeKey();
        using var cipher = new AesGcm(Key, TagLength);
        // The value can't be decrypted under another name.
        cipher.Encrypt(nonce, plain, encrypted, tag, associatedData: PlaceOf(shelf, name));
        return result;
    }

    /// <returns>Null if the value was encrypted with another key or under another name.</returns>
    public object? Decrypt(Shelf shelf, string name, ReadOnlySpan<byte> bytes)
    {
        if (Key == null || bytes.Length <= NonceLength + TagLength) return null;
        var nonce = bytes[..NonceLength];
        var tag = bytes.Slice(NonceLength, TagLength);
        var encrypted = bytes[(NonceLength + TagLength)..];
        byte[] plain = new byte[encrypted.Length];
        using var cipher = new AesGcm(Key, TagLength);
        try { cipher.Decrypt(nonce, encrypted, tag, plain, PlaceOf(shelf, name)); }
        catch (AuthenticationTagMismatchException) { return null; }
        return FromBytes(plain);
    }

    /// <summary>The cipher gets this with each value, so that the value can't be decrypted under another name.</summary>
    static byte[] PlaceOf(Shelf shelf, string name) => Encoding.UTF8.GetBytes($"{(int)shelf}:{name}");

    /// <summary>The first byte tells the type: text, integer or number.</summary>
    static byte[] ToBytes(object value)
    {
        if (value is string text) return [(byte)'t', .. Encoding.UTF8.GetBytes(text)];
        byte[] bytes = new byte[5];
        if (value is int whole)
        {
            bytes[0] = (byte)'i';
            BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(1), whole);
        }
        else
        {
            bytes[0] = (byte)'n';
            BinaryPrimitives.WriteSingleLittleEndian(bytes.AsSpan(1), (float)value);
        }
        return bytes;
    }

    static object? FromBytes(ReadOnlySpan<byte> bytes) => (char)bytes[0] switch
    {
        't' => Encoding.UTF8.GetString(bytes[1..]),
        'i' => BinaryPrimitives.ReadInt32LittleEndian(bytes[1..]),
        'n' => BinaryPrimitives.ReadSingleLittleEndian(bytes[1..]),
        _ => null,
    };

    byte[] MakeKey()
    {
        byte[] key = RandomNumberGenerator.GetBytes(KeyLength);
        saveKey(key);
        return key;
    }
}
