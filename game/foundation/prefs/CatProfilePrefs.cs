namespace Wemble.Foundation;

/// <summary>The name that the player gave the cat. SAVE: don't change the key name.</summary>
public static class CatProfilePrefs
{
    const string Key = "cat_name";

    /// <summary>The cat's name, or a default name in the current language if the player hasn't chosen one.</summary>
    public static string GetCatName() => Stored.Text(Key) ?? LocalizationTerms.General.Feature.Cat.Name;

    public static void SetCatName(string name)
    {
        GardenStamp.Renew();
        Stored.Set(Key, name);
    }
}
