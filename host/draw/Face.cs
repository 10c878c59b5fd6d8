namespace Wemble.Host;

/// <summary>The two hands that the game is lettered in.</summary>
public enum Face
{
    /// <summary>Titles, buttons, numbers.</summary>
    Display,

    /// <summary>Speech and long text.</summary>
    Speech,
}
