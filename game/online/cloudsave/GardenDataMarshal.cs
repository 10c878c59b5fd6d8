namespace Wemble.Online;

/// <summary>
/// The part of the cloud save with all stored values of the garden, whichever feature they belong to. Values that aren't part of the garden
/// are listed with <see cref="CloudSockets.ExcludeFromCloudSave"/>. The other parts repeat some of the values for older versions of the
/// game. SAVE: don't change the fields.
/// </summary>
public sealed class GardenDataMarshal : IDataMarshal<GardenDataMarshal>
{
    /// <summary>
    /// The values of one store. Whole numbers and fractions have separate dictionaries, because JSON doesn't tell 1 from 1.0.
    /// </summary>
    public sealed class Values
    {
        public Dictionary<string, int> Whole = [];
        public Dictionary<string, float> Fractions = [];
        public Dictionary<string, string> Texts = [];

        internal void CopyFrom(ValueStore store)
        {
            var sortedNames = GardenNamesIn(store).Order(StringComparer.Ordinal);  // the same garden always gives the same JSON
            foreach (string name in sortedNames)
            {
                switch (store.ValueOf(name))
                {
                    case int whole: Whole[name] = whole; break;
                    case float fraction: Fractions[name] = fraction; break;
                    case string text: Texts[name] = text; break;
                }
            }
        }

        internal void CopyTo(ValueStore store)
        {
            foreach (var (name, whole) in Whole.Where(value => IsPartOfGarden(value.Key))) store.Set(name, whole);
            foreach (var (name, fraction) in Fractions.Where(value => IsPartOfGarden(value.Key))) store.Set(name, fraction);
            foreach (var (name, text) in Texts.Where(value => IsPartOfGarden(value.Key))) store.Set(name, text);
        }
    }

    public Values Plain = new(), Encrypted = new();

    static Prefs Prefs => Run.Current.Get<Prefs>();

    static bool IsPartOfGarden(string name) => !Run.Current.Get<CloudSockets>().IsExcludedFromCloudSave(name);
    static IEnumerable<string> GardenNamesIn(ValueStore store) => store.Names.Where(IsPartOfGarden);

    public string GetKey() => nameof(GardenDataMarshal);

    public Task<GardenDataMarshal> BackupData()
    {
        Plain.CopyFrom(Prefs);
        Encrypted.CopyFrom(Prefs.Encrypted);
        return Task.FromResult(this);
    }

    /// <summary>
    /// Replaces the stored garden. The caller must request a <see cref="Restart"/> in the same frame, because the running game still has
    /// the old garden in memory and would save it again.
    /// </summary>
    public Task RestoreData(GardenDataMarshal data)
    {
        Erase();
        data.Plain.CopyTo(Prefs);
        data.Encrypted.CopyTo(Prefs.Encrypted);
        return Task.CompletedTask;
    }

    public static void Erase()
    {
        foreach (var store in (ValueStore[])[Prefs, Prefs.Encrypted])
        {
            foreach (string name in GardenNamesIn(store).ToList()) store.Delete(name);
        }
    }
}
