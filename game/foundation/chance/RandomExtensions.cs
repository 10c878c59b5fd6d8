using System.Security.Cryptography;

namespace Wemble.Foundation;

public static class RandomExtensions
{
    const string TokenSigns = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

    /// <summary>A roll in percent: 0 never, above 100 always.</summary>
    public static bool IsChanceHappened(this Random random, int chance) => chance > 100 || random.NextSingle() * 100 < chance;

    /// <summary>A text that nobody can guess: payments are told apart by it.</summary>
    public static string RandomString(this RandomNumberGenerator secrets, int length)
    {
        // Bytes from here on would make the first signs of the list more likely than the others.
        int limit = 256 / TokenSigns.Length * TokenSigns.Length;
        var text = new char[length];
        Span<byte> drawn = stackalloc byte[1];
        for (int i = 0; i < length;)
        {
            secrets.GetBytes(drawn);
            if (drawn[0] < limit) text[i++] = TokenSigns[drawn[0] % TokenSigns.Length];
        }
        return new(text);
    }
}
