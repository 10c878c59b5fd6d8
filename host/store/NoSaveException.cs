namespace Wemble.Host;

/// <summary>The player's data is out of reach: another running game has it, or its folder can't be used. Its message is for the player.</summary>
public sealed class NoSaveException(string message, Exception why) : IOException(message, why);
