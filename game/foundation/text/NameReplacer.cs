namespace Wemble.Foundation;

/// <summary>Puts the player's and the cat's name into the words of the story.</summary>
public static class NameReplacer
{
    public static string ReplaceNames(string text) =>
        text.Replace("$User", GeneralSettingPref.GetUsername()).Replace("$Cat", CatProfilePrefs.GetCatName());
}
