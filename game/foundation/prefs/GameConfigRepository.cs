namespace Wemble.Foundation;

/// <summary>The server's settings for the shop. SAVE: don't change the key names.</summary>
public static class GameConfigRepository
{
    const string ActiveKey = "game_config_shop_active", VerifyKey = "game_config_shop_verify", VersionKey = "game_config_shop_version";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsShopActive => Stored.Bool(ActiveKey, true);
    public static void SaveIsShopActive(bool isActive) => Stored.Set(ActiveKey, isActive);
    public static void RemoveShopActive() => Prefs.Delete(ActiveKey);

    /// <summary>Whether purchases are verified, as the server says. Only stored: the game doesn't use it.</summary>
    public static bool IsShopVerify => Stored.Bool(VerifyKey, true);
    public static void SaveIsShopVerify(bool isVerified) => Stored.Set(VerifyKey, isVerified);
    public static void RemoveShopVerify() => Prefs.Delete(VerifyKey);

    /// <summary>Which shop dialog the server has chosen: 1 is the older one.</summary>
    public static int GetShopVersion => Stored.Int(VersionKey, 2);
    public static void SaveShopVersion(int version) => Stored.Set(VersionKey, version);
    public static void RemoveShopVersion() => Prefs.Delete(VersionKey);
    public static bool IsShopVersion1 => GetShopVersion == 1;
    public static bool IsShopVersion2 => !IsShopVersion1;
}
