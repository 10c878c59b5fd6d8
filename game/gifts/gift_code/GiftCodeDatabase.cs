using System.Globalization;

namespace Wemble.Gifts;

/// <summary>Which codes were used on this machine. SAVE: the prefixes; earlier versions kept each code just as it was typed.</summary>
static class GiftCodeDatabase
{
    const string UsedPrefix = "GiftCodeUseSaveKey", ModelPrefix = "GiftCodeModelSaveKey";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>
    /// One spelling for all that reads the same: keyboards differ in yeh, kaf and digits, and what is copied brings blanks and invisible
    /// signs along. Capitals stay, for they may tell two codes apart.
    /// </summary>
    public static string Spelling(string typed) => string.Concat(
        from sign in typed
        where IsSeen(sign)
        select sign switch
        {
            'ي' or 'ى' => 'ی',
            'ك' => 'ک',
            _ => CharUnicodeInfo.GetDecimalDigitValue(sign) is >= 0 and var digit ? (char)('0' + digit) : sign,
        });

    /// <summary>For the server: without blanks and invisible signs at both ends, which come along when a code is copied. The rest stays as it was typed.</summary>
    public static string WithoutEdges(string typed) => typed.Trim([.. typed.Where(sign => !IsSeen(sign))]);

    static bool IsSeen(char sign) => !char.IsWhiteSpace(sign) && char.GetUnicodeCategory(sign) != UnicodeCategory.Format;

    public static bool HasUsedGiftCode(string code) =>
        Prefs.Names.Any(name => name.StartsWith(UsedPrefix, StringComparison.Ordinal) && Spelling(name[UsedPrefix.Length..]) == code && Stored.Bool(name));

    public static void UseGiftCode(string code) => Stored.Set(UsedPrefix + code, 1);

    public static GiftCodeModel? GetGiftCodeModel(string code) => Stored.Text(ModelPrefix + code) is { } json ? RemoteEntry.Parse<GiftCodeModel>(json) : null;
    public static void SaveGiftCodeModel(GiftCodeModel model) => Prefs.Set(ModelPrefix + model.Code, StoredJson.Write(model));
    public static void DeleteGiftCodeModel(GiftCodeModel model) => Prefs.Delete(ModelPrefix + model.Code);
}
