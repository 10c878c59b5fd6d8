using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Wemble.Host;

/// <summary>
/// Encrypts single values with a key of this installation, which lies in a file of its own that only the player can read.
/// Each value is bound to its place: copied to another name it can't be opened.
/// </summary>
/// <param name="found">What that file holds.</param>
/// <param name="keep">Makes a new key safe: nothing is encrypted before that.</param>
sealed class Sealer(byte[]? found, Action<byte[]> keep)
{
    const int KeyLength = 32, NonceLength = 12, TagLength = 16;

    /// <summary>Null until the first value is sealed.</summary>
    public byte[]? Key { get; private set; } = found is { Length: KeyLength } ? found : null;

    /// <summary>The sealed bytes: nonce, tag, then the encrypted kind and value. SAVE: this form stands in the file.</summary>
    public byte[] Close(Shelf shelf, string name, object value)
    {
        byte[] open = ToBytes(value), result = new byte[NonceLength + TagLength + open.Length];
        var nonce = result.AsSpan(0, NonceLength);
        RandomNumberGenerator.Fill(nonce);
        using var cipher = new AesGcm(Key ??= MakeKey(), TagLength);
        cipher.Encrypt(nonce, open, result.AsSpan(NonceLength + TagLength), result.AsSpan(NonceLength, TagLength), Place(shelf, name));
        return result;
    }

    /// <returns>Null when it was not sealed with this key for this place.</returns>
    public object? Open(Shelf shelf, string name, ReadOnlySpan<byte> bytes)
    {
        if (Key == null || bytes.Length <= NonceLength + TagLength) return null;
        byte[] open = new byte[bytes.Length - NonceLength - TagLength];
        using var cipher = new AesGcm(Key, TagLength);
        try
        {
            cipher.Decrypt(bytes[..NonceLength], bytes[(NonceLength + TagLength)..], bytes.Slice(NonceLength, TagLength), open, Place(shelf, name));
        }
        catch (AuthenticationTagMismatchException) { return null; }
        return FromBytes(open);
    }

    static byte[] Place(Shelf shelf, string name) => Encoding.UTF8.GetBytes($"{(int)shelf}:{name}");

    static byte[] ToBytes(object value)
    {
        if (value is string text) return [(byte)'t', .. Encoding.UTF8.GetBytes(text)];
        byte[] bytes = new byte[5];
        bytes[0] = value is int ? (byte)'i' : (byte)'n';
        if (value is int whole) BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(1), whole);
        else BinaryPrimitives.WriteSingleLittleEndian(bytes.AsSpan(1), (float)value);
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
        keep(key);
        return key;
    }
}
