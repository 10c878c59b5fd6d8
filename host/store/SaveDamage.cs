namespace Wemble.Host;

/// <summary>A start found the save damaged, and the player has not been told yet.</summary>
/// <param name="KeptAs">Where the damaged file lies now.</param>
/// <param name="CopyMade">When the copy was made that took its place; null: there was none, and the game began anew.</param>
public sealed record SaveDamage(string KeptAs, DateTimeOffset? CopyMade)
{
    /// <summary>SAVE: it is kept among the values, so that a game that ends before the player has read it says it again.</summary>
    internal const string Name = "save_damage";
}
