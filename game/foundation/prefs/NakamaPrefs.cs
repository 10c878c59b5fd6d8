namespace Wemble.Foundation;

/// <summary>A kind of login at the game server. Only developers can choose it. SAVE: don't change the numbers.</summary>
public enum AuthType { Custom = 0, Email = 1, Google = 2 }

/// <summary>
/// The state of the player's account at the game server. SAVE: don't change the key names, including the incomplete last one.
/// </summary>
public static class NakamaPrefs
{
    const string LoggedInKey = "Nakama_Is_User_Logged_In", TypeKey = "Nakama_Auth_Type", BadgeKey = "Nakama_Should_ShowNotif",
        DeleteKey = "Nakama_Should_Delete_Data_When_Logou";

    public static bool IsUserLoggedIn() => PlayerPrefHelper.GetBool(LoggedInKey);
    public static void SetUserLogin() => PlayerPrefHelper.SetBool(LoggedInKey, true);
    public static void SetUserLogout() => PlayerPrefHelper.SetBool(LoggedInKey, false);

    public static AuthType GetAuthType() => (AuthType)Run.Current.Get<Prefs>().Int(TypeKey);
    public static void SetAuthType(AuthType type) => Run.Current.Get<Prefs>().Set(TypeKey, (int)type);

    /// <summary>Whether the account button in the settings has a "new" badge.</summary>
    public static bool GetIconNotif() => PlayerPrefHelper.GetBool(BadgeKey, true);
    public static void SetIconNotif(bool hasBadge) => PlayerPrefHelper.SetBool(BadgeKey, hasBadge);

    /// <summary>A setting of the server. Only stored: the game doesn't use it.</summary>
    public static bool GetShouldDeleteWhenLogOut() => PlayerPrefHelper.GetBool(DeleteKey);
    public static void SetShouldDeleteWhenLogOut(bool shouldDelete) => PlayerPrefHelper.SetBool(DeleteKey, shouldDelete);
}
