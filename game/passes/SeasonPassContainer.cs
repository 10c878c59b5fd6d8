namespace Wemble.Passes;

/// <summary>The season's pass. None runs yet.</summary>
public sealed class SeasonPassContainer
{
    public bool IsCurrentlyActivated { get; set; }
}
