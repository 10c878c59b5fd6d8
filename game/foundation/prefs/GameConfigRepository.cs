using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>The server's switches of the shop. SAVE: the key names.</summary>
public static class GameConfigRepository
{
    const string ActiveKey = "game_config_shop_active", VerifyKey = "game_config_shop_verify", VersionKey = "game_config_shop_version";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool IsShopActive => Prefs.Int(ActiveKey, 1) == 1;
    public static void SaveIsShopActive(bool isActive) => Save(ActiveKey, isActive ? 1 : 0);
    public static void RemoveShopActive() => Prefs.Delete(ActiveKey);

    /// <summary>The server checks each purchase.</summary>
    public static bool IsShopVerify => Prefs.Int(VerifyKey, 1) == 1;
    public static void SaveIsShopVerify(bool isVerified) => Save(VerifyKey, isVerified ? 1 : 0);
    public static void RemoveShopVerify() => Prefs.Delete(VerifyKey);

    public static int GetShopVersion => Prefs.Int(VersionKey, 2);
    public static void SaveShopVersion(int version) => Save(VersionKey, version);
    public static void RemoveShopVersion() => Prefs.Delete(VersionKey);
    public static bool IsShopVersion1 => GetShopVersion == 1;
    public static bool IsShopVersion2 => !IsShopVersion1;

    static void Save(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }
}
