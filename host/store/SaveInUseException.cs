namespace Wemble.Host;

/// <summary>Another running game has the player's data. Its message is for the player.</summary>
public sealed class SaveInUseException(string message, Exception why) : IOException(message, why);
