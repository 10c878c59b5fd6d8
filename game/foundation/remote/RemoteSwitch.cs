namespace Wemble.Foundation;

/// <summary>A switch with which the server turns a feature on or off.</summary>
/// <param name="OnWhenAbsent">Whether the feature is on if the server hasn't sent the switch.</param>
public readonly record struct RemoteSwitch(string Key, bool OnWhenAbsent)
{
    static Prefs Prefs => Run.Current.Get<Prefs>();

    public bool IsOn => Prefs.Int(Key, OnWhenAbsent ? 1 : 0) == 1;

    /// <param name="value">The number that the server sends. 1 means on, and any other number means off.</param>
    public void Set(int value) => Prefs.Set(Key, value);

    public void Remove() => Prefs.Delete(Key);
}
