namespace Wemble.Foundation;

/// <summary>A key and its value. The snapshots of the developers' panel are lists of them.</summary>
public sealed class GameData<TKey, TValue>
{
    public TKey? Key;
    public TValue? Value;
}
