namespace Wemble.Online;

/// <summary>
/// All stored values of the garden, whichever feature keeps them: see <see cref="CloudSockets.ExcludeFromGarden"/> for those that are none of it.
/// The other parts of the upload are there for older versions of the game. SAVE: the fields.
/// </summary>
public sealed class GardenDataMarshal : IDataMarshal<GardenDataMarshal>
{
    /// <summary>Of one store. JSON doesn't tell a whole number from another, so each kind is by itself.</summary>
    public sealed class Values
    {
        public Dictionary<string, int> Whole = [];
        public Dictionary<string, float> Fractions = [];
        public Dictionary<string, string> Texts = [];

        internal void Read(ValueStore store)
        {
            foreach (string name in NamesIn(store).Order(StringComparer.Ordinal))
                switch (store.Any(name))
                {
                    case int whole: Whole[name] = whole; break;
                    case float fraction: Fractions[name] = fraction; break;
                    case string text: Texts[name] = text; break;
                }
        }

        internal void Write(ValueStore store)
        {
            foreach (var (name, whole) in Whole.Where(value => IsOfTheGarden(value.Key))) store.Set(name, whole);
            foreach (var (name, fraction) in Fractions.Where(value => IsOfTheGarden(value.Key))) store.Set(name, fraction);
            foreach (var (name, text) in Texts.Where(value => IsOfTheGarden(value.Key))) store.Set(name, text);
        }
    }

    public Values Plain = new(), Encrypted = new();

    static Prefs Prefs => Run.Current.Get<Prefs>();

    static bool IsOfTheGarden(string name) => !Run.Current.Get<CloudSockets>().IsExcludedFromGarden(name);
    static IEnumerable<string> NamesIn(ValueStore store) => store.Names.Where(IsOfTheGarden);

    public string GetKey() => nameof(GardenDataMarshal);

    public Task<GardenDataMarshal> BackupData()
    {
        Plain.Read(Prefs);
        Encrypted.Read(Prefs.Encrypted);
        return Task.FromResult(this);
    }

    /// <summary>The running game holds the garden before in memory: it must <see cref="Restart"/> in the same frame.</summary>
    public Task RestoreData(GardenDataMarshal data)
    {
        Erase();
        data.Plain.Write(Prefs);
        data.Encrypted.Write(Prefs.Encrypted);
        return Task.CompletedTask;
    }

    public static void Erase()
    {
        foreach (var store in (ValueStore[])[Prefs, Prefs.Encrypted])
            foreach (string name in NamesIn(store).ToList()) store.Delete(name);
    }
}
