namespace Wemble.Foundation;

/// <summary>Who the player is, for servers and screens.</summary>
public static class GeneralSettingPref
{
    public static string GetUserId() => ABTestRepository.GetAdvertisementId();
    public static string? GetUsername() => TournamentPref.Username;
    public static bool IsUsernameSet() => !string.IsNullOrWhiteSpace(GetUsername());
    public static string? GetAvatar() => TournamentPref.Avatar;
}
