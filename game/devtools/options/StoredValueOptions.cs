/*
 * Looks up single stored values and clears the records of downloaded levels. GetValueByKey first
 * decides whether the key is secret, and only then reads the plain store and after it the
 * encrypted one. LogValue writes what was found.
 */
using System.ComponentModel;
using Wemble.Meta;

namespace Wemble.DevTools;

[Category("Player Prefs")]
sealed class StoredValueOptions(Run run)
{
    [Option("The name of a stored value.")]
    public string Key { get; set; } = "";

    [Option("Writes the value that is stored under Key to the log. Passwords and tokens aren't shown.")]
    public void GetValueByKey()
    {
        var prefs = run.Get<Prefs>();
        // Asks only whether the key exists; the protected value itself is never read here.
        bool isProtected = prefs.Protected.Has(Key);

        // Earlier versions of the game stored passwords and tokens without protection.
        bool hasSecretName = Key.Contains("password", StringComparison.OrdinalIgnoreCase)
            || Key.Contains("token", StringComparison.OrdinalIgnoreCase);

        string notFoundText = $"There Is NOT Value For Key: \"{Key}\"";
        // Must come before the lookup below, so that a secret never reaches the log. A key such as
        // "AuthToken" counts by its name alone, since case is ignored.
        if (isProtected || hasSecretName)
        {
            bool isThere = isProtected || prefs.Has(Key);
            run.Note(isThere ? "Value is there, and secret." : notFoundText);
            return;
        }
        // The encrypted store is asked only if the plain one has no value; a plain 0 already ends
        // the search.
        object? value = prefs.ValueOf(Key) ?? prefs.Encrypted.ValueOf(Key);  // Encrypted holds the player's stock
        if (value == null) run.Note(notFoundText);
        else LogValue(value);
    }

    /// <summary>Logs the value, unless it is 0 or an empty text.</summary>
    void LogValue(object value)
    {
        // Matches an int or float 0 and blank text. Such a value leaves no note at all, not even
        // the one for a missing key.
        bool isEmpty = value is 0 or 0f || (value is string text && string.IsNullOrWhiteSpace(text));
        if (isEmpty) return;
        run.Note(value is string ? $"Value = \"{value}\"" : $"Value = {value}");
    }

    [Category("Level Online Loader"), Option("Deletes the levels that were downloaded from the server.")]
    public void ClearCachedLevels() => LevelOnlineLoaderPrefs.GetCachedLevelsNumber().ForEach(LevelOnlineLoaderPrefs.DeleteCachedLevel);

    [Category("Level Online Loader"), Option("Forgets when the server was last asked for levels, so that the game asks again at once.")]
    public void ClearLastTimeUpdate()
    {
        // There is one general time and one per level, so both kinds must go.
        LevelOnlineLoaderPrefs.DeleteLastTimeTryToCacheFromServer();
        foreach (int number in LevelOnlineLoaderPrefs.GetCachedLevelsNumber())
            LevelOnlineLoaderPrefs.DeleteLastTimeTryToCacheFromServer(number);
    }
}
