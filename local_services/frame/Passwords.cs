using System.Security.Cryptography;
using Microsoft.AspNetCore.Identity;
using Microsoft.Extensions.Options;

namespace Wemble.LocalServices;

/// <summary>Passwords that people choose. Hashing takes long on purpose: never do it inside a transaction.</summary>
static class Passwords
{
    const int MostWrongTries = 5;

    /// <summary>By one caller, whatever the names. A club behind one address mistypes less.</summary>
    const int MostGuesses = 50;

    /// <summary>By one caller: half of the processors stay free for everybody else.</summary>
    static readonly int mostAtOnce = Math.Max(2, Environment.ProcessorCount / 2);

    static readonly TimeSpan locked = TimeSpan.FromMinutes(15);
    static readonly PasswordHasher<string> hasher = new(Options.Create(new PasswordHasherOptions { IterationCount = 220_000 }));

    static readonly Lazy<string> nobodys = new(() => Hash(RandomNumberGenerator.GetHexString(32)));

    public static string Hash(World world, Request request, string password) => world.Limits.AFewAtOnce(request, "hashing", mostAtOnce, () => Hash(password));

    static string Hash(string password) => hasher.HashPassword("", Typed.OnAnyKeyboard(password));

    /// <summary>Wrong tries lock the name for that caller alone, so nobody can lock another out.</summary>
    /// <param name="hash">Null for an unknown name, which takes as long as a wrong password.</param>
    public static bool IsRight(World world, Request request, string name, string? hash, string password) => world.Limits.AFewAtOnce(request, "hashing", mostAtOnce, () =>
    {
        string tries = $"password {request.Address} {name}", guesses = $"guesses {request.Address}";
        if (world.Limits.Count(tries, locked) > MostWrongTries || world.Limits.Count(guesses, locked) > MostGuesses) throw new Refusal(429, "Server/Locked");
        if (!IsRight(hash ?? nobodys.Value, password)) return false;
        world.Limits.Forget(tries);
        world.Limits.TakeBack(guesses);
        return true;
    });

    static bool IsRight(string hash, string password) => Typed.EarlierForms(password).Prepend(Typed.OnAnyKeyboard(password))
        .Any(form => hasher.VerifyHashedPassword("", hash, form) != PasswordVerificationResult.Failed);
}
