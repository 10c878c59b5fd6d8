using System.Globalization;

namespace Wemble.Host;

/// <summary>
/// The player's values by name: whole numbers, numbers and texts. All of them lie in memory; what changed reaches the disk with
/// the next flush of <see cref="Prefs"/>. A value asked for as another type reads as the one given for a missing value.
/// </summary>
public class ValueStore
{
    // Hours and days are added to moments.
    static readonly long LastFileTime = DateTime.MaxValue.AddYears(-100).ToFileTimeUtc();

    readonly Shelf shelf;
    readonly SaveFile? file;
    readonly HashSet<string> changed = [];
    Dictionary<string, object>? values;

    internal ValueStore(Shelf shelf, SaveFile? file)
    {
        this.shelf = shelf;
        this.file = file;
    }

    Dictionary<string, object> Values => values ??= file?.Load(shelf) ?? [];

    public IReadOnlyCollection<string> Names => Values.Keys;

    public bool Has(string name) => Values.ContainsKey(name);
    public int Int(string name, int otherwise = 0) => Values.GetValueOrDefault(name) is int i ? i : otherwise;
    public float Number(string name, float otherwise = 0) => Values.GetValueOrDefault(name) is float f ? f : otherwise;
    public string Text(string name, string otherwise = "") => Values.GetValueOrDefault(name) is string s ? s : otherwise;

    /// <summary>The text, or null where there is none.</summary>
    public string? TextOrNull(string name) => Values.GetValueOrDefault(name) as string;

    /// <summary>A moment, kept as a file time in decimal text; null where none can be read, or one at the calendar's end.</summary>
    public DateTimeOffset? Time(string name) =>
        long.TryParse(TextOrNull(name), NumberStyles.None, CultureInfo.InvariantCulture, out long ticks) && ticks <= LastFileTime
            ? new DateTimeOffset(DateTime.FromFileTimeUtc(ticks))
            : null;

    public void Set(string name, int value) => Put(name, value);
    public void Set(string name, string? value) => Put(name, value ?? "");

    public void Set(string name, float value)
    {
        if (!float.IsFinite(value)) throw new ArgumentOutOfRangeException(nameof(value), value, $"'{name}' must be a finite number.");
        Put(name, value);
    }

    public void Set(string name, DateTimeOffset moment) => Put(name, moment.ToFileTime().ToString(CultureInfo.InvariantCulture));

    /// <summary>For those who carry values without knowing them: a whole number, a number or a text.</summary>
    public object? Any(string name) => Values.GetValueOrDefault(name);
    public void SetAny(string name, object value) => Put(name, value is int or float or string ? value : throw new ArgumentException($"'{name}' can't hold a {value.GetType().Name}."));

    void Put(string name, object value)
    {
        if (Values.TryGetValue(name, out var before) && before.Equals(value)) return;
        Values[name] = value;
        changed.Add(name);
    }

    public void Delete(string name)
    {
        if (Values.Remove(name)) changed.Add(name);
    }

    public void DeleteAll()
    {
        foreach (string name in Values.Keys.ToArray()) Delete(name);
    }

    internal void TakeChanges(List<Change> into)
    {
        foreach (string name in changed) into.Add(new(shelf, name, Values.GetValueOrDefault(name)));
        changed.Clear();
    }
}
