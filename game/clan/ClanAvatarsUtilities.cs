using Wemble.LiveOps;

namespace Wemble.Clan;

public static class ClanAvatarsUtilities
{
    const int DefaultIndex = 1;

    /// <param name="avatar">Counts from 1.</param>
    public static string PictureOf(string? avatar) => TournamentAvaterConfig.Current.SelectByIndex(
        string.IsNullOrEmpty(avatar) || avatar.Contains("UserAvatar_Default") ? DefaultIndex : int.TryParse(avatar, out int number) ? number - 1 : -1);
}
