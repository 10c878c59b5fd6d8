using System.Security.Cryptography;
using System.Text;

namespace Wemble.Foundation;

/// <summary>Who the player is, for servers and screens.</summary>
public static class GeneralSettingPref
{
    const int ShownLetters = 12;

    /// <summary>The key to the player's places at servers that know nothing else of them. For their requests alone: no screen, clipboard, mail, link or log gets it.</summary>
    public static string GetUserId() => ABTestRepository.GetAdvertisementId();

    /// <summary>
    /// What they may show and send about themselves. It opens nothing: the id can't be told from it. Servers keep the same hash, so support finds them by
    /// how it begins.
    /// </summary>
    public static string GetShownNumber() => !ABTestRepository.HasAdvertisementId() ? GetUserId() : Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(GetUserId())))[..ShownLetters];

    public static string? GetUsername() => TournamentPref.Username;
    public static bool IsUsernameSet() => !string.IsNullOrWhiteSpace(GetUsername());
}
