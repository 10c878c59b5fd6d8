namespace Wemble.Foundation;

/// <summary>Inserts the names of the player and the cat into texts of the story.</summary>
public static class NameReplacer
{
    public static string ReplaceNames(string text) =>
        text.Replace("$User", GeneralSettingPref.GetUsername()).Replace("$Cat", CatProfilePrefs.GetCatName());
}
