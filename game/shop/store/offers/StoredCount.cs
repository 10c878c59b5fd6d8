using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Shop;

/// <summary>A counter under a key. As a flag it is set while the key is there.</summary>
public readonly record struct StoredCount(string Key)
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public int Value => Stored.Int(Key);
    public bool IsSet => Prefs.Has(Key);

    public void Add(int more = 1) => Set(Value + more);
    public void Reset() => Prefs.Delete(Key);

    public void Set(int value = 1) => Stored.Set(Key, value);
}
