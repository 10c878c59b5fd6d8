using System.Globalization;

namespace Wemble.Gifts;

/// <summary>
/// Remembers which gift codes the player has used, as they were typed. It can also store a code's rewards. SAVE: don't change the prefixes.
/// </summary>
static class GiftCodeDatabase
{
    const string UsedPrefix = "GiftCodeUseSaveKey", ModelPrefix = "GiftCodeModelSaveKey";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>
    /// Converts a code to one spelling, so that codes that look the same are equal. Persian and Arabic keyboards have different characters
    /// for yeh, kaf and the digits, and copied text may contain spaces and invisible characters. Upper and lower case stay different,
    /// because two codes may differ only in that.
    /// </summary>
    static string Normalize(string code) => string.Concat(code.Where(IsVisible).Select(Normalize));

    static char Normalize(char character)
    {
        if (character is 'ي' or 'ى') return 'ی';
        if (character == 'ك') return 'ک';
        int digit = CharUnicodeInfo.GetDecimalDigitValue(character);
        return digit >= 0 ? (char)('0' + digit) : character;
    }

    /// <summary>
    /// Removes spaces and invisible characters from both ends of a code. The player doesn't see them, and the server may refuse a code that
    /// has them.
    /// </summary>
    public static string TrimInvisible(string code)
    {
        char[] invisibleCharacters = [.. code.Where(character => !IsVisible(character))];
        return code.Trim(invisibleCharacters);
    }

    static bool IsVisible(char character) =>
        !char.IsWhiteSpace(character) && char.GetUnicodeCategory(character) != UnicodeCategory.Format;

    /// <summary>Whether the player has used this code, also if it was typed in another spelling.</summary>
    public static bool HasUsedGiftCode(string code)
    {
        string normalizedCode = Normalize(code);
        return Prefs.Names.Any(IsMarkOfThisCode);

        bool IsMarkOfThisCode(string name) => name.StartsWith(UsedPrefix, StringComparison.Ordinal)
            && Normalize(name[UsedPrefix.Length..]) == normalizedCode && Stored.Bool(name);
    }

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
