namespace Wemble.Foundation;

/// <summary>Which explanations the win dialog has already shown. Each is shown only once. SAVE: don't change the key names.</summary>
public static class GameTutorialPref
{
    public static bool IsWinSunflowerShown
    {
        get => Stored.Bool("Tutorial_Win_Sunflower");
        set => Stored.Set("Tutorial_Win_Sunflower", value);
    }

    public static bool IsWinPiggyBankShown
    {
        get => Stored.Bool("Tutorial_Win_Piggybank");
        set => Stored.Set("Tutorial_Win_Piggybank", value);
    }
}
