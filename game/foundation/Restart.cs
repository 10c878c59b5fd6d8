namespace Wemble.Foundation;

/// <summary>
/// Another player takes the game over: this run ends, and the window begins a new one on the same data. Opening the first scene again would
/// not do: features hold the player before in memory, and would write them back.
/// </summary>
public sealed class Restart(Run run)
{
    public bool IsRequested { get; private set; }

    /// <summary>What is stored now is what the next run finds. No server hears of this one again.</summary>
    public void Request()
    {
        IsRequested = true;
        run.Get<Prefs>().FlushNow();
        run.Get<Prefs>().CutOff();
        run.Get<Web>().CutOff();
    }
}
