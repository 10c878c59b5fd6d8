namespace Wemble.Host;

/// <summary>The player's data can't be read or written, so the game can't start. The message is for the log.</summary>
public sealed class NoSaveException(string message, string folder, SaveObstacle obstacle, Exception cause) : IOException(message, cause)
{
    public string Folder => folder;
    public SaveObstacle Obstacle => obstacle;
}

public enum SaveObstacle
{
    /// <summary>Another running game or another program has opened the save.</summary>
    Taken,
    FullDisk,
    NoRights,

    /// <summary>Any other reason, for example a broken disk, or a file with the name of the data folder.</summary>
    Unusable,
}
