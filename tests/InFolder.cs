namespace Wemble.Tests;

/// <summary>The base of tests that need a folder, for saved data or other files. The folder is deleted at the end.</summary>
public abstract class InFolder : IDisposable
{
    private protected readonly TempFolder folder = new();

    /// <summary>
    /// Starts the game with the data saved in the folder. It ends as if it were killed: only what was saved by the last frame is kept.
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

    /// <returns>The full path of the new file.</returns>
    protected string Write(string name, string text)
    {
        string file = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
        return file;
    }

    public virtual void Dispose() => folder.Dispose();
}
