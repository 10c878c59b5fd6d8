namespace Wemble.Passes;

/// <summary>The season's pass. None runs yet.</summary>
public sealed class SeasonPassContainer
{
    public bool IsCurrentlyActivated { get; set; }

    /// <summary>False while a pass explains itself in a level.</summary>
    public bool IsTutorialDone { get; set; } = true;
}
