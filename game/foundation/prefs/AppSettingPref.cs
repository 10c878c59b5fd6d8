namespace Wemble.Foundation;

/// <summary>
/// Whether music and sounds are on, and which tabs of the settings dialog have a "new" badge. SAVE: don't change the key names.
/// </summary>
public static class AppSettingPref
{
    const string MusicKey = "app_setting_music", SoundKey = "app_setting_sfx", SettingTabKey = "app_setting_setting_tab_notifications",
        NewsTabKey = "app_setting_news_tab_notifications", ContactTabKey = "app_setting_contact_us_tab_notifications",
        AboutTabKey = "app_setting_about_us_tab_notifications";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>Switches music and sounds on or off, as the player has set them. Also called when the game starts.</summary>
    public static void ApplySoundSettings()
    {
        Run.Current.Get<Music>().On = GetMusic();
        Run.Current.Get<Sounds>().On = GetSFX();
    }

    public static bool GetMusic() => Prefs.Int(MusicKey, 1) != 0;
    public static void SetMusic(bool isOn)
    {
        Stored.Set(MusicKey, isOn);
        ApplySoundSettings();
    }

    public static void ToggleMusic() => SetMusic(!GetMusic());

    public static bool GetSFX() => Prefs.Int(SoundKey, 1) != 0;
    public static void SetSFX(bool isOn)
    {
        Stored.Set(SoundKey, isOn);
        ApplySoundSettings();
    }

    public static void ToggleSFX() => SetSFX(!GetSFX());

    public static bool GetSettingTabNewNotifications() => PlayerPrefHelper.GetBool(SettingTabKey, true);
    public static void SetSettingTabNewNotifications(bool hasBadge) => PlayerPrefHelper.SetBool(SettingTabKey, hasBadge);
    public static bool GetNewsTabNewNotifications() => PlayerPrefHelper.GetBool(NewsTabKey);
    public static void SetNewsTabNewNotifications(bool hasBadge) => PlayerPrefHelper.SetBool(NewsTabKey, hasBadge);
    public static bool GetContactUsNewNotifications() => PlayerPrefHelper.GetBool(ContactTabKey);
    public static void SetContactUsTabNewNotifications(bool hasBadge) => PlayerPrefHelper.SetBool(ContactTabKey, hasBadge);
    public static bool GetAboutUsNewNotifications() => PlayerPrefHelper.GetBool(AboutTabKey);
    public static void SetAboutUsTabNewNotifications(bool hasBadge) => PlayerPrefHelper.SetBool(AboutTabKey, hasBadge);

    /// <summary>
    /// Whether the settings button on the map has a badge, because any tab has one. The settings tab of a new player has a badge from the
    /// start, which doesn't count here.
    /// </summary>
    public static bool GetHudSettingButtonNewNotifications() =>
        PlayerPrefHelper.GetBool(SettingTabKey)
        || GetNewsTabNewNotifications()
        || GetContactUsNewNotifications()
        || GetAboutUsNewNotifications();
}
