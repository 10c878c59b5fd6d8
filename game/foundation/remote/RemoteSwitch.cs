namespace Wemble.Foundation;

/// <summary>A feature that the server may switch on or off.</summary>
public readonly record struct RemoteSwitch(string Key, bool OnWhenAbsent)
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public bool IsOn => Prefs.Int(Key, OnWhenAbsent ? 1 : 0) == 1;
    public void Set(int value) => Prefs.Set(Key, value);
    public void Remove() => Prefs.Delete(Key);
}
