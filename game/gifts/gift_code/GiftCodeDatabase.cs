namespace Wemble.Gifts;

/// <summary>Which codes were used on this machine, each just as it was typed. SAVE: the prefixes.</summary>
static class GiftCodeDatabase
{
    const string UsedPrefix = "GiftCodeUseSaveKey", ModelPrefix = "GiftCodeModelSaveKey";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool HasUsedGiftCode(string code) => Stored.Bool(UsedPrefix + code);

    public static void UseGiftCode(string code) => Stored.Set(UsedPrefix + code, 1);

    public static GiftCodeModel? GetGiftCodeModel(string code) => Stored.Text(ModelPrefix + code) is { } json ? RemoteEntry.Parse<GiftCodeModel>(json) : null;
    public static void SaveGiftCodeModel(GiftCodeModel model) => Prefs.Set(ModelPrefix + model.Code, StoredJson.Write(model));
    public static void DeleteGiftCodeModel(GiftCodeModel model) => Prefs.Delete(ModelPrefix + model.Code);
}
