namespace Wemble.Foundation;

/// <summary>A counter under a key. As a flag it is set while the key is there.</summary>
public readonly record struct StoredCount(string Key)
{
    public int Value => Stored.Int(Key);
    public bool IsSet => Stored.Has(Key);

    public void Add(int more = 1) => Set(Value + more);
    public void Reset() => Run.Current.Get<Prefs>().Delete(Key);

    public void Set(int value = 1) => Stored.Set(Key, value);
}
