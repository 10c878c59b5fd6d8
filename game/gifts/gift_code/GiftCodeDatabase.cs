using Wemble.Host;

namespace Wemble.Gifts;

/// <summary>Which codes were used on this machine, each just as it was typed. SAVE: the prefix.</summary>
static class GiftCodeDatabase
{
    const string UsedPrefix = "GiftCodeUseSaveKey";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool HasUsedGiftCode(string code) => Prefs.Int(UsedPrefix + code) == 1;

    public static void UseGiftCode(string code)
    {
        Prefs.Set(UsedPrefix + code, 1);
        Prefs.Save();
    }
}
