using Wemble.LiveOps;

namespace Wemble.Clan;

/// <summary>Finds the pictures of players' avatars.</summary>
public static class ClanAvatarsUtilities
{
    const int DefaultIndex = 1;

    /// <param name="avatar">The avatar's number, from 1, as the server sends it.</param>
    public static string PictureOf(string? avatar) => TournamentAvaterConfig.Current.SelectByIndex(IndexOf(avatar));

    static int IndexOf(string? avatar)
    {
        bool isDefault = string.IsNullOrEmpty(avatar) || avatar.Contains("UserAvatar_Default");
        if (isDefault) return DefaultIndex;
        return int.TryParse(avatar, out int number) ? number - 1 : -1;  // -1 gives the picture for unknown avatars
    }
}
