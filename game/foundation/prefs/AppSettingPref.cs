namespace Wemble.Foundation;

/// <summary>The player's switches, and the badges of the settings' tabs. SAVE: the key names.</summary>
public static class AppSettingPref
{
    const string MusicKey = "app_setting_music", SoundKey = "app_setting_sfx", SettingTabKey = "app_setting_setting_tab_notifications",
        NewsTabKey = "app_setting_news_tab_notifications", ContactTabKey = "app_setting_contact_us_tab_notifications",
        AboutTabKey = "app_setting_about_us_tab_notifications";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>Makes music and sounds follow the switches; the game does it at its start.</summary>
    public static void SwitchSound()
    {
        Run.Current.Get<Music>().On = GetMusic();
        Run.Current.Get<Sounds>().On = GetSFX();
    }

    public static bool GetMusic() => Prefs.Int(MusicKey, 1) != 0;
    public static void SetMusic(bool isOn)
    {
        PlayerPrefHelper.SetBool(MusicKey, isOn);
        SwitchSound();
    }

    public static void ToggleMusic() => SetMusic(!GetMusic());

    public static bool GetSFX() => Prefs.Int(SoundKey, 1) != 0;
    public static void SetSFX(bool isOn)
    {
        PlayerPrefHelper.SetBool(SoundKey, isOn);
        SwitchSound();
    }

    public static void ToggleSFX() => SetSFX(!GetSFX());

    public static bool GetSettingTabNewNotifications() => PlayerPrefHelper.GetBool(SettingTabKey, true);
    public static void SetSettingTabNewNotifications(bool isNew) => PlayerPrefHelper.SetBool(SettingTabKey, isNew);
    public static bool GetNewsTabNewNotifications() => PlayerPrefHelper.GetBool(NewsTabKey);
    public static void SetNewsTabNewNotifications(bool isNew) => PlayerPrefHelper.SetBool(NewsTabKey, isNew);
    public static bool GetContactUsNewNotifications() => PlayerPrefHelper.GetBool(ContactTabKey);
    public static void SetContactUsTabNewNotifications(bool isNew) => PlayerPrefHelper.SetBool(ContactTabKey, isNew);
    public static bool GetAboutUsNewNotifications() => PlayerPrefHelper.GetBool(AboutTabKey);
    public static void SetAboutUsTabNewNotifications(bool isNew) => PlayerPrefHelper.SetBool(AboutTabKey, isNew);

    /// <summary>Any tab has something new. A new player's first badge, on the settings tab, does not count here.</summary>
    public static bool GetHudSettingButtonNewNotifications() =>
        PlayerPrefHelper.GetBool(SettingTabKey) || GetNewsTabNewNotifications() || GetContactUsNewNotifications() || GetAboutUsNewNotifications();
}
