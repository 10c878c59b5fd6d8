namespace Wemble.Desktop;

/// <summary>
/// Keeps a player from opening the same game twice. The running game listens at a pipe and writes the pipe's name into its data folder. If
/// the program is started again with that folder, it asks the running game to bring its window to the front, and ends.
/// </summary>
sealed class SecondStartListener : IDisposable
{
    const string FileName = "wemble.running";

    readonly string file;
    readonly GamePipe pipe;

    /// <summary>From now on, a second start with the same data folder is noticed.</summary>
    /// <param name="startedAgain">Called on another thread when the program was started again.</param>
    public SecondStartListener(string folder, Action startedAgain)
    {
        string name = $"wemble-{Environment.ProcessId}-{TimeProvider.System.GetTimestamp():x}";
        // On Linux and Mac the pipe is a file in the temporary folder. The second start may have another temporary folder, so it needs the
        // full path.
        if (!OperatingSystem.IsWindows()) name = Path.Combine(Path.GetTempPath(), name);
        pipe = new(name, _ => startedAgain());
        file = Path.Combine(folder, FileName);
        IgnoreFileErrors(() => File.WriteAllText(file, name));  // the second start reads it there
    }

    /// <summary>Ignores errors of the file system: a full disk, or another start that is reading the file, must not end the game.</summary>
    static void IgnoreFileErrors(Action work)
    {
        try { work(); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>Asks a running game that uses this data folder to bring its window to the front.</summary>
    /// <returns>False if there is none.</returns>
    public static bool RaiseRunningGame(string folder)
    {
        try
        {
            string file = Path.Combine(folder, FileName);
            if (!File.Exists(file)) return false;
            string name = File.ReadAllText(file);
            return name.Length > 0 && GamePipe.Send(name, "come forward");  // any text does: the running game doesn't read it
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return false; }
    }

    public void Dispose()
    {
        pipe.Dispose();
        IgnoreFileErrors(() => File.Delete(file));
    }
}
