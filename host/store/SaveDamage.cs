namespace Wemble.Host;

/// <summary>Tells that the save was damaged when the game started. It is stored until the player has been told.</summary>
/// <param name="KeptAs">The path of the damaged file, which is kept under another name.</param>
/// <param name="CopyMade">The time of the backup copy that replaced it. Null if there was no copy, so that a new game began.</param>
public sealed record SaveDamage(string KeptAs, DateTimeOffset? CopyMade)
{
    /// <summary>SAVE: don't rename, because the value is stored under this name.</summary>
    internal const string Name = "save_damage";
}
