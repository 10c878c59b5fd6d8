using System.ComponentModel;
using Wemble.Meta;

namespace Wemble.DevTools;

[Category("Player Prefs")]
sealed class StoredValueOptions(Run run)
{
    [Option("The name of a stored value.")]
    public string Key { get; set; } = "";

    [Option("Writes what is stored under Key; of a secret only that it is there.")]
    public void GetValueByKey()
    {
        var prefs = run.Get<Prefs>();
        if (prefs.Protected.Has(Key) || prefs.Has(Key) && IsSecret) run.Note("Value is there, and secret.");
        else if ((prefs.Any(Key) ?? (IsSecret ? null : prefs.Encrypted.Any(Key))) is not { } value) run.Note($"There Is NOT Value For Key: \"{Key}\"");
        else if (value is string text ? !string.IsNullOrWhiteSpace(text) : value is not (0 or 0f)) run.Note(value is string ? $"Value = \"{value}\"" : $"Value = {value}");
    }

    bool IsSecret => Key.Contains("password", StringComparison.OrdinalIgnoreCase) || Key.Contains("token", StringComparison.OrdinalIgnoreCase);

    [Category("Level Online Loader"), Option("Forgets every level that the server has sent.")]
    public void ClearCachedLevels() => LevelOnlineLoaderPrefs.GetCachedLevelsNumber().ForEach(LevelOnlineLoaderPrefs.DeleteCachedLevel);

    [Category("Level Online Loader"), Option("The server is asked for its levels again at once.")]
    public void ClearLastTimeUpdate()
    {
        LevelOnlineLoaderPrefs.DeleteLastTimeTryToCacheFromServer();
        foreach (int number in LevelOnlineLoaderPrefs.GetCachedLevelsNumber()) LevelOnlineLoaderPrefs.DeleteLastTimeTryToCacheFromServer(number);
    }
}
