namespace Wemble.DevTools;

/// <summary>The words of the hidden dialog, and what they do: content/data/DeveloperCodes.json. An empty word matches nothing.</summary>
public sealed class DeveloperCodes
{
    const int UsualCoins = 1000, UsualStars = 10;

    public string Coins = "", Stars = "", Tools = "", Help = "", Close = "";

    public static DeveloperCodes Current => Run.Current.Get<Assets>().Load<DeveloperCodes>("data/DeveloperCodes")!;

    string[] Words => [Coins, Stars, Tools, Help, Close];
    public bool HasAny() => Words.Any(word => word.Length > 0);

    /// <returns>What the dialog says to it; null: it closes.</returns>
    public string? Evaluate(string text)
    {
        bool Has(string word) => word.Length > 0 && text.Contains(word, StringComparison.Ordinal);
        int Amount(int usual) => text.Split(' ') is not [_, var second, ..] ? usual : int.TryParse(second, out int amount) ? amount : 0;
        var stock = MainContainer.MetaInventory;
        if (Has(Coins))
        {
            stock.CurrentCoin = int.CreateSaturating((long)stock.CurrentCoin + Amount(UsualCoins));
            return Amount(UsualCoins) + LocalizationTerms.General.Feature.Cheat.AddCoin;
        }
        if (Has(Stars))
        {
            stock.CurrentStar = int.CreateSaturating((long)stock.CurrentStar + Amount(UsualStars));
            return Amount(UsualStars) + LocalizationTerms.General.Feature.Cheat.AddStar;
        }
        if (Has(Tools)) return LocalizationTerms.General.Feature.Cheat.TestModeActived;
        if (Has(Help)) return string.Join('\n', Words);
        if (!Has(Close)) return LocalizationTerms.General.Feature.Cheat.CodeIncorrect;
        CheatPref.IsCheatActive = false;
        return null;
    }
}

/// <summary>SAVE: the key's name.</summary>
public static class CheatPref
{
    const string Key = "Cheat_Code_Active";

    public static bool IsCheatActive
    {
        get => Run.Current.Get<Prefs>().Encrypted.Int(Key) == 1;
        set
        {
            Run.Current.Get<Prefs>().Encrypted.Set(Key, value ? 1 : 0);
            Run.Current.Get<Prefs>().Save();
        }
    }
}
