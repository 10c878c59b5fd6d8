namespace Wemble.Stage;

/// <summary>One value of a player's save. The code that uses this doesn't know what it means.</summary>
/// <param name="Shelf">The index of the store that contains it: plain, encrypted or protected.</param>
/// <param name="Held">A text, an integer or a float.</param>
sealed record StoredValue(int Shelf, string Name, object Held)
{
    static ValueStore[] Shelves(Run run) => [run.Get<Prefs>(), run.Get<Prefs>().Encrypted, run.Get<Prefs>().Protected];

    public static List<StoredValue> ReadAll(string folder)
    {
        using var run = new Run(new() { Data = folder });
        return ReadAll(run);
    }

    public static List<StoredValue> ReadAll(Run run) =>
    [
        .. from shelf in Shelves(run).Index()
           from name in shelf.Item.Names.Order(StringComparer.Ordinal)
           select new StoredValue(shelf.Index, name, shelf.Item.Any(name)!),
    ];

    /// <summary>Stores these values in a run. If two of them have the same name, the later one counts.</summary>
    public static void Put(IEnumerable<StoredValue> values, Run run)
    {
        foreach (var value in values) Shelves(run)[value.Shelf].SetAny(value.Name, value.Held);
    }
}
