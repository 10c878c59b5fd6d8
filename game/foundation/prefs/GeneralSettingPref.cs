using System.Security.Cryptography;
using System.Text;

namespace Wemble.Foundation;

/// <summary>The player's ids and name.</summary>
public static class GeneralSettingPref
{
    const int PublicIdLength = 12;

    /// <summary>
    /// The secret id by which servers know the player. Whoever has it can act as this player, so it may only be sent in requests to these
    /// servers. It must never appear on a screen, in the clipboard, in mails, links or logs.
    /// </summary>
    public static string GetUserId() => ABTestRepository.GetAdvertisementId();

    /// <summary>
    /// A number that the player can see and send to the support: the beginning of the id's hash. The id can't be calculated from it.
    /// Servers store the same hash, so the support can find the player.
    /// </summary>
    public static string GetPublicId()
    {
        if (!ABTestRepository.HasAdvertisementId()) return GetUserId();  // "0000", which is no secret
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(GetUserId()));
        return Convert.ToHexStringLower(hash)[..PublicIdLength];
    }

    public static string? GetUsername() => TournamentPref.Username;
    public static bool IsUsernameSet() => !string.IsNullOrWhiteSpace(GetUsername());
}
