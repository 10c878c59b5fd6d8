using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>Explanations that the win dialog gives only once. SAVE: the key names.</summary>
public static class GameTutorialPref
{
    public static bool IsWinSunflowerShown
    {
        get => PlayerPrefHelper.GetBool("Tutorial_Win_Sunflower");
        set => Save("Tutorial_Win_Sunflower", value);
    }

    public static bool IsWinPiggyBankShown
    {
        get => PlayerPrefHelper.GetBool("Tutorial_Win_Piggybank");
        set => Save("Tutorial_Win_Piggybank", value);
    }

    static void Save(string key, bool value)
    {
        PlayerPrefHelper.SetBool(key, value);
        Run.Current.Get<Prefs>().Save();
    }
}
