namespace Wemble.Stage;

/// <summary>A value of a profile, whatever it means.</summary>
/// <param name="Shelf">Which of the stores holds it.</param>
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

    /// <summary>Of two with one name, the later counts.</summary>
    public static void Put(IEnumerable<StoredValue> values, Run run)
    {
        foreach (var value in values) Shelves(run)[value.Shelf].SetAny(value.Name, value.Held);
    }
}
