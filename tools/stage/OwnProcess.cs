using System.Diagnostics;

namespace Wemble.Stage;

/// <summary>The stage in processes of their own.</summary>
static class OwnProcess
{
    public static Process Start(params string[] arguments)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardInput = true, RedirectStandardOutput = true };
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet") start.ArgumentList.Add(typeof(OwnProcess).Assembly.Location);
        foreach (string word in arguments) start.ArgumentList.Add(word);
        return Process.Start(start)!;
    }

    /// <summary>Runs several at once and gives all the lines that they write.</summary>
    public static IEnumerable<string> Together(IEnumerable<string[]> arguments)
    {
        // All are listened to at once: a process whose pipe is full stands still until somebody reads it.
        var parts = arguments.Select(Start).Select(process => (Process: process, Output: process.StandardOutput.ReadToEndAsync())).ToList();
        foreach (var (process, output) in parts)
        {
            using (process)
            {
                process.WaitForExit();
                if (process.ExitCode != 0) throw new IOException("A part of the games broke off: see above.");
                foreach (string line in output.GetAwaiter().GetResult().Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries)) yield return line;
            }
        }
    }
}
