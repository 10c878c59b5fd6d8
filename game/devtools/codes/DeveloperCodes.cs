namespace Wemble.DevTools;

/// <summary>
/// The code words that developers can enter in the <see cref="CheatDialog"/>, one for each effect. They are read from
/// content/data/DeveloperCodes.json. An empty word turns its effect off.
/// </summary>
public sealed class DeveloperCodes
{
    const int DefaultCoins = 1000, DefaultStars = 10;

    public string Coins = "", Stars = "", Tools = "", Help = "", Close = "";

    public static DeveloperCodes Current => Run.Current.Get<Assets>().Load<DeveloperCodes>("data/DeveloperCodes")!;

    string[] AllWords => [Coins, Stars, Tools, Help, Close];
    public bool HasAnyWord() => AllWords.Any(word => word.Length > 0);

    /// <summary>Does what the entered code word stands for. A number after the word sets how many coins or stars the player gets.</summary>
    /// <returns>The text that the dialog shows. Null if the dialog closes.</returns>
    public string? Apply(string text)
    {
        // An effect whose word is empty is turned off.
        bool Contains(string word) => word.Length > 0 && text.Contains(word, StringComparison.Ordinal);

        var stock = MainContainer.MetaInventory;
        if (Contains(Coins))
        {
            int coins = AmountIn(text, DefaultCoins);
            stock.CurrentCoin = int.CreateSaturating((long)stock.CurrentCoin + coins);
            return coins + LocalizationTerms.General.Feature.Cheat.AddCoin;
        }
        if (Contains(Stars))
        {
            int stars = AmountIn(text, DefaultStars);
            stock.CurrentStar = int.CreateSaturating((long)stock.CurrentStar + stars);
            return stars + LocalizationTerms.General.Feature.Cheat.AddStar;
        }

        // This word only shows a text. The developer tools are turned on by starting the game with --dev.
        if (Contains(Tools)) return LocalizationTerms.General.Feature.Cheat.TestModeActived;

        if (Contains(Help)) return string.Join('\n', AllWords);

        if (Contains(Close))
        {
            CheatPref.IsCheatActive = false;
            return null;
        }
        return LocalizationTerms.General.Feature.Cheat.CodeIncorrect;
    }

    /// <returns>The number after the code word. The default if nothing follows, and 0 if it isn't a number.</returns>
    static int AmountIn(string text, int defaultAmount)
    {
        string[] words = text.Split(' ');
        if (words.Length < 2) return defaultAmount;
        return int.TryParse(words[1], out int amount) ? amount : 0;
    }
}

/// <summary>Stores whether the cheats are on. SAVE: don't change the key name.</summary>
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
