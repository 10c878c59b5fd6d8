using System.Text.RegularExpressions;

namespace Wemble.Stage;

/// <summary>One value of a player's save. With it, trials copy, compare and spoil saves without knowing what the values mean.</summary>
/// <param name="StoreIndex">The index of the store that contains it: plain, encrypted or protected.</param>
/// <param name="Content">A text, an integer or a float.</param>
sealed partial record StoredValue(int StoreIndex, string Name, object Content)
{
    static ValueStore[] StoresOf(Run run) => [run.Get<Prefs>(), run.Get<Prefs>().Encrypted, run.Get<Prefs>().Protected];

    public static List<StoredValue> ReadAll(string folder)
    {
        using var run = new Run(new() { Data = folder });
        return ReadAll(run);
    }

    public static List<StoredValue> ReadAll(Run run) =>
    [
        .. from store in StoresOf(run).Index()
           from name in store.Item.Names.Order(StringComparer.Ordinal)
           select new StoredValue(store.Index, name, store.Item.ValueOf(name)!),
    ];

    /// <summary>Stores these values in a run. If two of them have the same name, the later one counts.</summary>
    public static void WriteAll(IEnumerable<StoredValue> values, Run run)
    {
        foreach (var value in values) StoresOf(run)[value.StoreIndex].SetAny(value.Name, value.Content);
    }

    /// <summary>Of values whose names differ only in their numbers, returns only the last.</summary>
    public static IEnumerable<StoredValue> OneOfEachKind(IEnumerable<StoredValue> values) =>
        values.GroupBy(value => Numbers().Replace(value.Name, "")).Select(similar => similar.Last());

    [GeneratedRegex("[0-9]+")] private static partial Regex Numbers();
}
