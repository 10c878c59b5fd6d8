namespace Wemble.Tests;

/// <summary>Has a folder of its own until the end, for a save or other files.</summary>
public abstract class InFolder : IDisposable
{
    private protected readonly TempFolder folder = new();

    /// <summary>
    /// One start of the game with the save that lies there. It ends as a killed one would: with what the last frame saved.
    /// </summary>
    protected void Play(Action<Run> session, DateTimeOffset? at = null)
    {
        using var run = new Run(new() { Strict = true, Data = folder, StartsAt = at ?? new RunSetup().StartsAt });
        using var here = run.Enter();
        MainContainer.GameEconomyConfig = Amounts.Economy;
        Game.Prepare(run);
        session(run);
        run.Get<Prefs>().CloseWithoutSaving();
    }

    /// <returns>The whole path.</returns>
    protected string Write(string name, string text)
    {
        string file = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        return file;
    }

    public virtual void Dispose() => folder.Dispose();
}
