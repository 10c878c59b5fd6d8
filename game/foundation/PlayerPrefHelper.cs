using System.Globalization;
using System.Numerics;
using Tavrin.Base.Utility.Extensions;

namespace Wemble.Foundation;

/// <summary>
/// Reads and writes types that <see cref="Host.Prefs"/> does not support itself. After a change the caller must call
/// <see cref="Prefs.Save"/>, unlike with <see cref="Stored"/>.
/// </summary>
public static class PlayerPrefHelper
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static void SetBool(string key, bool value) => Prefs.Set(key, value ? 1 : 0);
    public static bool GetBool(string key, bool defaultValue = false) => Prefs.Int(key, defaultValue ? 1 : 0) == 1;

    public static void SetVector(string key, Vector3 v) =>
        Prefs.Set(key, string.Create(CultureInfo.InvariantCulture, $"{v.X},{v.Y},{v.Z}"));

    /// <summary>Returns the zero vector if nothing readable is stored.</summary>
    public static Vector3 GetVector(string key)
    {
        string text = Prefs.Text(key);
        if (text.Contains('/'))
        {
            // Old saves contain numbers in the computer's language. In Persian the decimal sign could be a slash: 1/5 instead of 1.5.
            text = text.Replace('/', '.');
            Prefs.Set(key, text);
        }
        string[] parts = text.Split(',');
        return parts.Length == 3 ? new(parts[0].ToFloat(), parts[1].ToFloat(), parts[2].ToFloat()) : Vector3.Zero;
    }

    public static bool HasObject(string key) => Prefs.Has(key);
    public static void SetObject<T>(string key, T value) => Prefs.Set(key, StoredShapes.Write(value));

    public static T? GetObject<T>(string key, T? defaultValue = default)
    {
        string text = Prefs.Text(key);
        return text.Length > 0 ? StoredShapes.Read<T>(text) : defaultValue;
    }

    public static void SetList<T>(string key, List<T> list) => SetObject(key, list);
    public static List<T>? GetList<T>(string key) => GetObject<List<T>>(key);
}
