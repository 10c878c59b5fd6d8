/*
 * Passes the calls on to Prefs, which holds the values. Only two kinds are converted on the way: a
 * bool becomes the number 1 or 0, and an object becomes JSON text.
 */
namespace Wemble.Foundation;

/// <summary>The player's stored values behind an interface. The game doesn't use it.</summary>
public interface IDatabaseService : IService
{
    bool HasKey(string key);
    void SetBool(string key, bool value);
    bool GetBool(string key);
    void SetString(string key, string value);
    string GetString(string key);
    void SetInt(string key, int value);
    int GetInt(string key);
    void SetFloat(string key, float value);
    float GetFloat(string key);

    /// <summary>Stores an object as JSON.</summary>
    void SetInstance<T>(string key, T value);
    T? GetInstance<T>(string key);
    void Save();
    void DeleteKey(string key);
    void DeleteAll();
}

public sealed class PreferenceDatabaseService(Prefs prefs) : IDatabaseService
{
    public bool HasKey(string key) => prefs.Has(key);
    /// <summary>
    /// Stored as an int, so GetInt on the same key returns 1 or 0.
    /// </summary>
    public void SetBool(string key, bool value) => prefs.Set(key, value ? 1 : 0);
    /// <summary>
    /// Only exactly 1 counts as true: a stored 2 gives false, just as 0 does.
    /// </summary>
    public bool GetBool(string key) => prefs.Int(key) == 1;
    public void SetString(string key, string value) => prefs.Set(key, value);
    public string GetString(string key) => prefs.Text(key);
    public void SetInt(string key, int value) => prefs.Set(key, value);
    public int GetInt(string key) => prefs.Int(key);
    public void SetFloat(string key, float value) => prefs.Set(key, value);
    public float GetFloat(string key) => prefs.Number(key);
    public void SetInstance<T>(string key, T value) => prefs.Set(key, StoredJson.Write(value));
    /// <summary>
    /// The key is checked first, so a missing one gives the default without parsing any text: null
    /// for a class, 0 for an int. HasKey tells a missing 0 from a stored one.
    /// </summary>
    public T? GetInstance<T>(string key) => prefs.Has(key) ? StoredJson.Read<T>(prefs.Text(key)) : default;
    public void Save() => prefs.Save();
    public void DeleteKey(string key) => prefs.Delete(key);
    public void DeleteAll() => prefs.DeleteAll();
}
