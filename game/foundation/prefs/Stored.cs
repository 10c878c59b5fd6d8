using System.Globalization;
using System.Text.Json;

namespace Wemble.Foundation;

/// <summary>
/// Reads and writes the player's stored values by key. Unlike with <see cref="Host.Prefs"/> itself, nobody has to call Save: every change
/// is saved at the end of the frame.
/// </summary>
public static class Stored
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool Has(string key) => Prefs.Has(key);
    public static int Int(string key, int defaultValue = 0) => Prefs.Int(key, defaultValue);
    public static bool Bool(string key, bool defaultValue = false) => PlayerPrefHelper.GetBool(key, defaultValue);
    public static string? Text(string key) => Prefs.TextOrNull(key);

    /// <summary>
    /// A number that can't be smaller than <paramref name="min"/>. A smaller one comes from a damaged save and is raised.
    /// </summary>
    public static int Count(string key, int defaultValue = 0, int min = 0) => Math.Max(min, Int(key, defaultValue));

    /// <summary>A long number. It is stored as text, because the store has no such type.</summary>
    public static long Long(string key) => long.TryParse(Text(key), CultureInfo.InvariantCulture, out long number) ? number : 0;

    /// <summary>An int that is stored as text.</summary>
    public static int IntFromText(string key, int defaultValue = 0) =>
        int.TryParse(Text(key), CultureInfo.InvariantCulture, out int number) ? number : defaultValue;

    /// <summary>
    /// Reads the time at which something ends or becomes available again. If it is too far in the future because the clock was wrong when
    /// it was stored, it is corrected to the latest possible time.
    /// </summary>
    /// <param name="maxWait">The longest possible time from now until the end.</param>
    public static DateTimeOffset? EndTime(string key, TimeSpan maxWait, ValueStore? store = null)
    {
        store ??= Prefs;
        if (store.Time(key) is not { } time) return null;
        long latest = (Run.Current.Clock.Utc + maxWait).UtcTicks;
        long corrected = TimeCorrection.Correct(key, time.UtcTicks, latest);
        return StoreIfCorrected(store, key, time, corrected);
    }

    /// <summary>Stores the corrected time if it isn't the one that was stored, and returns it.</summary>
    static DateTimeOffset StoreIfCorrected(ValueStore store, string key, DateTimeOffset time, long correctedTicks)
    {
        if (correctedTicks == time.UtcTicks) return time;
        var correctedTime = new DateTimeOffset(correctedTicks, TimeSpan.Zero);
        store.Set(key, correctedTime);
        Prefs.Save();
        return correctedTime;
    }

    /// <summary>
    /// Reads a time that must lie in the past, such as the last purchase or the start of an event. If it lies in the future because the
    /// clock was wrong when it was stored, it is corrected to the current time.
    /// </summary>
    public static DateTimeOffset? PastTime(string key, ValueStore? store = null) => EndTime(key, TimeSpan.Zero, store);

    /// <summary>
    /// Reads when the player last got something that is given once a day, such as a gift. If the stored time is in the future because the
    /// clock was wrong, it is corrected to the current time.
    /// </summary>
    public static DateTimeOffset? PastLocalTime(string key)
    {
        if (Prefs.Time(key) is not { } time) return null;
        long todayOrEarlier = CorrectDay(key, time);
        long nowOrEarlier = Math.Min(todayOrEarlier, Run.Current.Clock.Utc.UtcTicks);
        return LocalTime.WithOffset(StoreIfCorrected(Prefs, key, time, nowOrEarlier));
    }

    /// <summary>
    /// If the player has already taken the gift of a later day, <see cref="TimeCorrection"/> remembers that. So there is no second gift
    /// when that day really comes.
    /// </summary>
    /// <returns>The time, at most the end of today.</returns>
    static long CorrectDay(string key, DateTimeOffset timeOfGift)
    {
        var endOfToday = LocalTime.At(LocalTime.Now.Date.AddDays(1)).AddTicks(-1);
        return TimeCorrection.Correct(key, timeOfGift.UtcTicks, latest: endOfToday.UtcTicks);
    }

    /// <summary>
    /// Whether a stored time lies on a later day than today. For times in the past this means that the player has set the clock back. Ask
    /// this before <see cref="PastTime"/>, which corrects such a time.
    /// </summary>
    public static bool IsAfterToday(string key) => Prefs.Time(key) is { } time && LocalTime.Of(time).Date > LocalTime.Now.Date;

    /// <summary>
    /// Whether a time is later than now. For the start of something that has begun, this means that the clock was set back.
    /// </summary>
    public static bool IsInFuture(DateTimeOffset time) => time > Run.Current.Clock.Utc;

    /// <summary>
    /// Corrects a time that is part of a larger stored object, as <see cref="EndTime"/> does for a single value. If the result is another
    /// time, the caller must store the object again.
    /// </summary>
    /// <param name="name">A unique name for this time.</param>
    /// <param name="maxWait">How far in the future the time may be. Zero for a time in the past.</param>
    public static DateTimeOffset CorrectTime(string name, DateTimeOffset time, TimeSpan maxWait = default)
    {
        long latest = (Run.Current.Clock.Utc + maxWait).UtcTicks;
        long corrected = TimeCorrection.Correct(name, time.UtcTicks, latest);
        return corrected == time.UtcTicks ? time : new DateTimeOffset(corrected, TimeSpan.Zero).ToOffset(time.Offset);
    }

    /// <summary>
    /// Reads a time in the past that is stored in seconds since 1970. Corrected like <see cref="PastTime"/>; 0 if nothing is stored.
    /// </summary>
    public static long PastUnixSeconds(string key)
    {
        if (!long.TryParse(Text(key), CultureInfo.InvariantCulture, out long seconds)) return 0;
        long corrected = TimeCorrection.Correct(key, seconds, Run.Current.Clock.Utc.ToUnixTimeSeconds());
        if (corrected != seconds) SetLong(key, corrected);
        return corrected;
    }

    /// <summary>Reads an object that is stored as JSON. Null if nothing is stored or the JSON is damaged.</summary>
    public static T? Json<T>(string key) where T : class
    {
        string? text = Text(key);
        if (string.IsNullOrWhiteSpace(text)) return null;
        try { return StoredJson.Read<T>(text); }
        catch (JsonException) { return null; }
    }

    /// <summary>
    /// Reads an object that is stored as JSON. A new object if nothing is stored or the JSON is damaged, which is logged.
    /// </summary>
    public static T JsonOrNew<T>(string key) where T : new()
    {
        string? text = Text(key);
        if (string.IsNullOrEmpty(text)) return new();
        try { return StoredJson.Read<T>(text, refuseNullItems: true) ?? new(); }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            Run.Current.Note($"The stored value '{key}' is damaged and begins anew: {e.Message}");
            return new();
        }
    }

    /// <summary>
    /// The same as <see cref="Json{T}"/>, but the object is kept in memory until its stored text changes. PERF: for values that icons read
    /// in every frame. All callers get the same object, so they must not change it.
    /// </summary>
    public static T? CachedJson<T>(string key) where T : class
    {
        var cache = Run.Current.Get<JsonCache>();
        string? text = Text(key);
        if (cache.TryGetValue(key, out var cached) && cached.Text == text) return (T?)cached.Value;
        var value = Json<T>(key);
        cache[key] = (text, value);
        return value;
    }

    sealed class JsonCache : Dictionary<string, (string? Text, object? Value)>;

    public static void Set(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }

    /// <param name="text">Null deletes the key.</param>
    public static void Set(string key, string? text)
    {
        if (text == null) Prefs.Delete(key);
        else Prefs.Set(key, text);
        Prefs.Save();
    }

    public static void Set(string key, bool value) => Set(key, value ? 1 : 0);
    public static void Set(string key, DateTimeOffset? time) => Set(key, time?.ToFileTime().ToString(CultureInfo.InvariantCulture));
    public static void SetCount(string key, int value, int min = 0) => Set(key, Math.Max(min, value));
    public static void SetLong(string key, long number) => Set(key, number.ToString(CultureInfo.InvariantCulture));
    public static void SetIntAsText(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public static void SetJson<T>(string key, T? value) where T : class => Set(key, value == null ? null : StoredJson.Write(value));

    /// <summary>Stores an object as JSON that also contains its null members.</summary>
    /// <returns>The JSON.</returns>
    public static string SetJsonWithNulls<T>(string key, T value)
    {
        string text = StoredJson.WriteWithNulls(value);
        Set(key, text);
        return text;
    }

    public static void Delete(params ReadOnlySpan<string> keys)
    {
        foreach (string key in keys) Prefs.Delete(key);
        Prefs.Save();
    }
}
