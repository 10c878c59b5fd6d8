using System.Globalization;

namespace Wemble.Host;

/// <summary>
/// Stored values by name: whole numbers, fractions and texts. All of them are kept in memory. Changes are written to the disk at the next
/// save of <see cref="Prefs"/>. If a value has another type than the one asked for, it counts as missing.
/// </summary>
public class ValueStore
{
    /// <summary>The game adds hours and days to stored times, so a time near the end of the calendar can't be used.</summary>
    static readonly long MaxFileTime = DateTime.MaxValue.AddYears(-100).ToFileTimeUtc();

    readonly Shelf shelf;
    readonly SaveQueue? saveQueue;
    readonly HashSet<string> changedNames = [];
    Dictionary<string, object>? values;

    internal ValueStore(Shelf shelf, SaveQueue? saveQueue)
    {
        this.shelf = shelf;
        this.saveQueue = saveQueue;
    }

    /// <summary>The first call waits until the file is loaded.</summary>
    Dictionary<string, object> Values => values ??= saveQueue?.Load(shelf) ?? [];

    public IReadOnlyCollection<string> Names => Values.Keys;

    public bool Has(string name) => Values.ContainsKey(name);
    public int Int(string name, int defaultValue = 0) => Values.GetValueOrDefault(name) is int whole ? whole : defaultValue;
    public float Number(string name, float defaultValue = 0) => Values.GetValueOrDefault(name) is float number ? number : defaultValue;
    public string Text(string name, string defaultValue = "") => Values.GetValueOrDefault(name) is string text ? text : defaultValue;
    public string? TextOrNull(string name) => Values.GetValueOrDefault(name) as string;

    /// <summary>A time, which is stored as a text with its Windows file time. Null if it is missing or can't be used.</summary>
    public DateTimeOffset? Time(string name)
    {
        bool isNumber = long.TryParse(TextOrNull(name), NumberStyles.None, CultureInfo.InvariantCulture, out long fileTime);
        if (!isNumber || fileTime > MaxFileTime) return null;
        return new DateTimeOffset(DateTime.FromFileTimeUtc(fileTime));
    }

    public void Set(string name, int value) => SetValue(name, value);
    public void Set(string name, string? value) => SetValue(name, value ?? "");

    public void Set(string name, float value)
    {
        if (!float.IsFinite(value)) throw new ArgumentOutOfRangeException(nameof(value), value, $"'{name}' must be a finite number.");
        SetValue(name, value);
    }

    public void Set(string name, DateTimeOffset time) => SetValue(name, time.ToFileTime().ToString(CultureInfo.InvariantCulture));

    /// <summary>The value with whatever type it has: int, float or string. For code that copies values. Null if it is missing.</summary>
    public object? ValueOf(string name) => Values.GetValueOrDefault(name);

    public void SetAny(string name, object value)
    {
        if (value is not (int or float or string)) throw new ArgumentException($"'{name}' can't hold a {value.GetType().Name}.");
        SetValue(name, value);
    }

    void SetValue(string name, object value)
    {
        bool isUnchanged = Values.TryGetValue(name, out var previous) && previous.Equals(value);
        if (isUnchanged) return;
        Values[name] = value;
        changedNames.Add(name);
    }

    public void Delete(string name)
    {
        if (Values.Remove(name)) changedNames.Add(name);
    }

    public void DeleteAll()
    {
        foreach (string name in Values.Keys.ToArray()) Delete(name);
    }

    /// <summary>Adds the changes since the last call to a list, to be written to the disk.</summary>
    internal void TakeChanges(List<Change> changes)
    {
        foreach (string name in changedNames) changes.Add(new(shelf, name, Values.GetValueOrDefault(name)));
        changedNames.Clear();
    }
}
