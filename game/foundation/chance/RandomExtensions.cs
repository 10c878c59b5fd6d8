using System.Security.Cryptography;

namespace Wemble.Foundation;

public static class RandomExtensions
{
    const string TokenCharacters = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

    /// <summary>Returns true with a chance given in percent. Draws a random number, unless the chance is above 100.</summary>
    public static bool IsChanceHappened(this Random random, int chance) => chance > 100 || random.NextSingle() * 100 < chance;

    /// <summary>A random text that nobody can guess, for the ids of payments.</summary>
    public static string RandomString(int length) => RandomNumberGenerator.GetString(TokenCharacters, length);
}
