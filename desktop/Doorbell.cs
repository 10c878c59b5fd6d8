namespace Wemble.Desktop;

/// <summary>
/// Started again, the program asks the game that has the same data folder to come forward, instead of opening a window beside it.
/// That game leaves the name of its pipe in the folder.
/// </summary>
sealed class Doorbell : IDisposable
{
    const string FileName = "wemble.running";

    readonly string file;
    readonly GamePipe pipe;

    /// <param name="rung">Told on another thread.</param>
    public Doorbell(string folder, Action rung)
    {
        string name = $"wemble-{Environment.ProcessId}-{TimeProvider.System.GetTimestamp():x}";
        // With its whole path, or a program with another folder for such things would look there.
        if (!OperatingSystem.IsWindows()) name = Path.Combine(Path.GetTempPath(), name);
        pipe = new(name, _ => rung());
        file = Path.Combine(folder, FileName);
        Try(() => File.WriteAllText(file, name));
    }

    /// <summary>A full disk, or a second start that reads the file just now, must not end the game.</summary>
    static void Try(Action work)
    {
        try { work(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }

    /// <returns>False: no game answers there.</returns>
    public static bool Ring(string folder)
    {
        try
        {
            string file = Path.Combine(folder, FileName);
            return File.Exists(file) && File.ReadAllText(file) is { Length: > 0 } name && GamePipe.Tell(name, "come forward");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return false; }
    }

    public void Dispose()
    {
        pipe.Dispose();
        Try(() => File.Delete(file));
    }
}
