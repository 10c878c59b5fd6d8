namespace Wemble.Foundation;

/// <summary>A stored number. It can also serve as a flag, which is set as long as the key exists, whatever the number is.</summary>
public readonly record struct StoredCount(string Key)
{
    public int Value => Stored.Int(Key);
    public bool IsSet => Stored.Has(Key);

    public void Add(int more = 1) => Set(Value + more);
    public void Reset() => Run.Current.Get<Prefs>().Delete(Key);  // saved together with the next change

    public void Set(int value = 1) => Stored.Set(Key, value);
}
