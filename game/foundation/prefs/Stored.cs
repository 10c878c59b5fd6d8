using System.Globalization;
using System.Text.Json;

namespace Wemble.Foundation;

/// <summary>The plain store, for values that are saved as they are written. All that is set in one frame is saved together.</summary>
public static class Stored
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public static bool Has(string key) => Prefs.Has(key);
    public static int Int(string key, int otherwise = 0) => Prefs.Int(key, otherwise);
    public static bool Bool(string key, bool otherwise = false) => PlayerPrefHelper.GetBool(key, otherwise);
    public static string? Text(string key) => Prefs.TextOrNull(key);

    /// <summary>When something last happened, or since when it lasts: never later than now, whatever the clock said then.</summary>
    public static DateTimeOffset? PastTime(string key, ValueStore? store = null) => EndTime(key, TimeSpan.Zero, store);

    /// <summary>
    /// When something last came that is given by the day, by the player's clock. Who takes tomorrow's gift today has none tomorrow: what lies ahead
    /// holds again from the beginning of its day.
    /// </summary>
    public static DateTimeOffset? PastLocalTime(string key) =>
        EndTime(key, TimeSpan.Zero, near: LocalTime.At(LocalTime.Now.Date.AddDays(1)).AddTicks(-1)) is { } moment ? LocalTime.WithOffset(moment) : null;

    /// <summary>When something ends, or may come again: never further ahead than it can have been meant.</summary>
    /// <param name="longest">The longest wait there is.</param>
    public static DateTimeOffset? EndTime(string key, TimeSpan longest, ValueStore? store = null) => EndTime(key, longest, near: null, store);

    static DateTimeOffset? EndTime(string key, TimeSpan longest, DateTimeOffset? near, ValueStore? store = null)
    {
        store ??= Prefs;
        if (store.Time(key) is not { } moment) return null;
        long mended = TimeCorrection.Correct(key, moment.UtcTicks, (Run.Current.Clock.Utc + longest).UtcTicks, near?.UtcTicks);
        if (mended == moment.UtcTicks) return moment;
        moment = new(mended, TimeSpan.Zero);
        store.Set(key, moment);
        Prefs.Save();
        return moment;
    }

    /// <summary>A past moment whose day is still to come: the clock was set back since, and nothing has asked for the moment yet.</summary>
    public static bool IsAfterToday(string key) => Prefs.Time(key) is { } moment && LocalTime.Of(moment).Date > LocalTime.Now.Date;

    /// <summary>It has begun already, and is still to come: the clock was set back since.</summary>
    public static bool IsInFuture(DateTimeOffset began) => began > Run.Current.Clock.Utc;

    /// <summary>A moment that is kept inside a record, under a name of its own. Unless it comes back as it was, the record is to be stored anew.</summary>
    /// <param name="longest">So far ahead it can lie; one that is past lies nowhere ahead.</param>
    public static DateTimeOffset CorrectTime(string name, DateTimeOffset moment, TimeSpan longest = default) =>
        TimeCorrection.Correct(name, moment.UtcTicks, (Run.Current.Clock.Utc + longest).UtcTicks) is var ticks && ticks == moment.UtcTicks ? moment
        : new DateTimeOffset(ticks, TimeSpan.Zero).ToOffset(moment.Offset);

    /// <summary>A past moment that is kept in seconds since 1970; 0 where there is none.</summary>
    public static long PastUnixSeconds(string key)
    {
        if (!long.TryParse(Text(key), CultureInfo.InvariantCulture, out long seconds)) return 0;
        long mended = TimeCorrection.Correct(key, seconds, Run.Current.Clock.Utc.ToUnixTimeSeconds());
        if (mended != seconds) SetLong(key, mended);
        return mended;
    }

    /// <summary>A long number, such as a moment that is not compared with the clock; 0 where there is none.</summary>
    public static long Long(string key) => long.TryParse(Text(key), CultureInfo.InvariantCulture, out long number) ? number : 0;

    public static void SetLong(string key, long number) => Set(key, number.ToString(CultureInfo.InvariantCulture));

    /// <summary>A number that never was below its least: one that is lies in a damaged save.</summary>
    public static int Count(string key, int otherwise = 0, int min = 0) => Math.Max(min, Int(key, otherwise));

    /// <summary>A number that is kept as text.</summary>
    public static int IntFromText(string key, int otherwise = 0) => int.TryParse(Text(key), CultureInfo.InvariantCulture, out int number) ? number : otherwise;

    /// <summary>What can't be read counts as absent.</summary>
    public static T? Json<T>(string key) where T : class
    {
        try { return string.IsNullOrWhiteSpace(Text(key)) ? null : StoredJson.Read<T>(Text(key)!); }
        catch (JsonException) { return null; }
    }

    /// <summary>A feature's whole state. A new one where none is stored, or the text is damaged.</summary>
    public static T JsonOrNew<T>(string key) where T : new()
    {
        try { return (Text(key) is { Length: > 0 } text ? StoredJson.Read<T>(text, wholeLists: true) : default) ?? new(); }
        catch (Exception e) when (e is JsonException or FormatException)
        {
            Run.Current.Note($"The stored value '{key}' is damaged and begins anew: {e.Message}");
            return new();
        }
    }

    /// <summary>PERF: for what the map's icons ask again and again. It is read anew only when its text has changed, so it is not to be altered.</summary>
    public static T? CachedJson<T>(string key) where T : class
    {
        var kept = Run.Current.Get<Readings>();
        if (!kept.TryGetValue(key, out var last) || last.Text != Text(key)) kept[key] = last = (Text(key), Json<T>(key));
        return (T?)last.Value;
    }

    sealed class Readings : Dictionary<string, (string? Text, object? Value)>;

    public static void Set(string key, bool value) => Set(key, value ? 1 : 0);
    public static void SetIntAsText(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public static void SetJson<T>(string key, T? value) where T : class => Set(key, value == null ? null : StoredJson.Write(value));
    public static void Set(string key, DateTimeOffset? moment) => Set(key, moment?.ToFileTime().ToString(CultureInfo.InvariantCulture));

    public static void SetCount(string key, int value, int min = 0) => Set(key, Math.Max(min, value));

    /// <returns>The text, in which nulls are written too.</returns>
    public static string SetJsonWithNulls<T>(string key, T record)
    {
        string text = StoredJson.WriteWithNulls(record);
        Set(key, text);
        return text;
    }

    public static void Set(string key, int value)
    {
        Prefs.Set(key, value);
        Prefs.Save();
    }

    /// <param name="text">Null takes the key away.</param>
    public static void Set(string key, string? text)
    {
        if (text == null) Prefs.Delete(key);
        else Prefs.Set(key, text);
        Prefs.Save();
    }

    public static void Delete(params ReadOnlySpan<string> keys)
    {
        foreach (string key in keys) Prefs.Delete(key);
        Prefs.Save();
    }
}
