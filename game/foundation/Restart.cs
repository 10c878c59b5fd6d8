namespace Wemble.Foundation;

/// <summary>
/// Restarts the game after another garden was loaded or the player signed out: this run ends, and the window begins a new one with the
/// stored data. Opening the first scene again isn't enough, because features still have the old progress in memory and would save it again.
/// </summary>
public sealed class Restart(Run run)
{
    public bool IsRequested { get; private set; }

    /// <summary>Saves everything and requests the restart. From now on this run saves nothing and sends no requests.</summary>
    public void Request()
    {
        IsRequested = true;
        run.Get<Prefs>().FlushNow();
        run.Get<Prefs>().CloseWithoutSaving();
        run.Get<Web>().CutOff();
    }
}
