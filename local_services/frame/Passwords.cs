using System.Security.Cryptography;
using Microsoft.AspNetCore.Identity;
using Microsoft.Extensions.Options;

namespace Wemble.LocalServices;

/// <summary>
/// Hashes and checks the passwords that players choose themselves. Hashing is slow on purpose, so never do it inside a transaction: all
/// other requests would have to wait.
/// </summary>
static class Passwords
{
    /// <summary>How many wrong passwords one caller may try for one name.</summary>
    const int MaxTriesForName = 5;

    /// <summary>
    /// How many wrong passwords one caller may try for all names together. It is enough for a club whose players share an address.
    /// </summary>
    const int MaxTriesForCaller = 50;

    /// <summary>How many passwords are hashed at a time for one caller. Half of the processors stay free for the others.</summary>
    static readonly int maxAtOnce = Math.Max(2, Environment.ProcessorCount / 2);

    static readonly TimeSpan lockTime = TimeSpan.FromMinutes(15);
    static readonly PasswordHasher<string> hasher = new(Options.Create(new PasswordHasherOptions { IterationCount = 220_000 }));

    /// <summary>The hash of a random password, which nobody knows.</summary>
    static readonly Lazy<string> hashForUnknownNames = new(() => Hash(RandomNumberGenerator.GetHexString(32)));

    public static string Hash(World world, Request request, string password) =>
        world.Limits.RunWithLimit(request, "hashing", maxAtOnce, () => Hash(password));

    static string Hash(string password) => hasher.HashPassword("", Typed.WithStandardCharacters(password));

    /// <summary>
    /// Checks a password. After too many wrong ones the name is locked, but only for this caller, so that nobody can lock another player
    /// out.
    /// </summary>
    /// <param name="hash">
    /// Null if the name is unknown. Checking takes as long as for a known name, so that a caller can't find out which names exist.
    /// </param>
    public static bool Verify(World world, Request request, string name, string? hash, string password) =>
        world.Limits.RunWithLimit(request, "hashing", maxAtOnce, () =>
        {
            string nameKey = $"password {request.Address} {name}";
            string callerKey = $"guesses {request.Address}";
            bool isLocked = world.Limits.Count(nameKey, lockTime) > MaxTriesForName
                || world.Limits.Count(callerKey, lockTime) > MaxTriesForCaller;
            if (isLocked) throw new Refusal(429, "Server/Locked");

            if (!IsRight(hash ?? hashForUnknownNames.Value, password)) return false;
            world.Limits.Reset(nameKey);
            world.Limits.TakeBack(callerKey);  // only wrong passwords count
            return true;
        });

    /// <summary>Earlier versions hashed passwords as they were typed, see <see cref="Typed.EarlierForms"/>.</summary>
    static bool IsRight(string hash, string password) => Typed.EarlierForms(password).Prepend(Typed.WithStandardCharacters(password))
        .Any(form => hasher.VerifyHashedPassword("", hash, form) != PasswordVerificationResult.Failed);
}
