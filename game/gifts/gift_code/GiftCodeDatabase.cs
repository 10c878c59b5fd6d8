namespace Wemble.Gifts;

/// <summary>
/// Remembers which gift codes the player has used, as they were typed. It can also store a code's rewards. SAVE: don't change the prefixes.
/// </summary>
static class GiftCodeDatabase
{
    const string UsedPrefix = "GiftCodeUseSaveKey", ModelPrefix = "GiftCodeModelSaveKey";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool HasUsedGiftCode(string code) => Stored.Bool(UsedPrefix + code);

    /// <summary>Stores that the player has used a code.</summary>
    public static void UseGiftCode(string code) => Stored.Set(UsedPrefix + code, 1);

    public static GiftCodeModel? GetGiftCodeModel(string code)
    {
        string? json = Stored.Text(ModelPrefix + code);
        return json == null ? null : RemoteEntry.Parse<GiftCodeModel>(json);
    }

    public static void SaveGiftCodeModel(GiftCodeModel model) => Prefs.Set(ModelPrefix + model.Code, StoredJson.Write(model));
    public static void DeleteGiftCodeModel(GiftCodeModel model) => Prefs.Delete(ModelPrefix + model.Code);
}
