namespace Wemble.Foundation;

/// <summary>A named value, as the player's snapshot lists them.</summary>
public sealed class GameData<TKey, TValue>
{
    public TKey? Key;
    public TValue? Value;
}
