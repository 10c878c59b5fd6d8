using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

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
