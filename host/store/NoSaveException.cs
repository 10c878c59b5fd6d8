namespace Wemble.Host;

/// <summary>The player's data is out of reach. The message is for the log.</summary>
public sealed class NoSaveException(string message, string folder, SaveObstacle obstacle, Exception why) : IOException(message, why)
{
    public string Folder => folder;
    public SaveObstacle Obstacle => obstacle;
}

public enum SaveObstacle
{
    /// <summary>Another game has it, or another program.</summary>
    Taken,
    FullDisk,
    NoRights,

    /// <summary>The disk is gone or fails, or something else lies where the folder should be.</summary>
    Unusable,
}
