namespace Wemble.Host;

/// <summary>The player's data is out of reach: another running game has it, or its folder can't be used. Its message is for the log.</summary>
public sealed class NoSaveException(string message, string folder, bool isTaken, Exception why) : IOException(message, why)
{
    public string Folder => folder;

    /// <summary>Another running game has it.</summary>
    public bool IsTaken => isTaken;
}
