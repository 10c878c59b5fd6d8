using System.Security.Cryptography;

namespace Wemble.Foundation;

public static class RandomExtensions
{
    const string TokenSigns = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

    /// <summary>A roll in percent: 0 never, above 100 always.</summary>
    public static bool IsChanceHappened(this Random random, int chance) => chance > 100 || random.NextSingle() * 100 < chance;

    /// <summary>A text that nobody can guess: payments are told apart by it.</summary>
    public static string RandomString(int length) => RandomNumberGenerator.GetString(TokenSigns, length);
}
