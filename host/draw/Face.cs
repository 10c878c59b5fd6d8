namespace Wemble.Host;

/// <summary>The two typefaces of the game.</summary>
public enum Face
{
    /// <summary>For titles, buttons and numbers.</summary>
    Display,

    /// <summary>For dialogue and long texts.</summary>
    Speech,
}
