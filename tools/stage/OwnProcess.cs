using System.Diagnostics;

namespace Wemble.Stage;

/// <summary>Starts this program again, with other commands, in processes of their own.</summary>
static class OwnProcess
{
    /// <summary>Starts one command. The caller must read what the process writes, and may write to its input.</summary>
    public static Process Start(params string[] arguments)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardInput = true, RedirectStandardOutput = true };

        // If this program runs as "dotnet Wemble.Stage.dll", the path of the DLL is the first argument.
        bool runsThroughDotnet = Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet";
        if (runsThroughDotnet) start.ArgumentList.Add(typeof(OwnProcess).Assembly.Location);
        foreach (string argument in arguments) start.ArgumentList.Add(argument);
        return Process.Start(start)!;
    }

    /// <summary>
    /// Runs several commands at the same time, each in its own process. Trials split their games into such parts to be faster.
    /// </summary>
    /// <returns>All lines that they write to the standard output.</returns>
    public static IEnumerable<string> RunTogether(IEnumerable<string[]> commands)
    {
        // Reads from all processes at the same time. A process waits when nobody reads its output.
        var processes = commands.Select(Start)
            .Select(process => (Process: process, Output: process.StandardOutput.ReadToEndAsync()))
            .ToList();
        foreach (var (process, output) in processes)
        {
            using (process)
            {
                process.WaitForExit();
                if (process.ExitCode != 0) throw new IOException("A part of the games broke off: see above.");
                string text = output.GetAwaiter().GetResult();
                foreach (string line in text.Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries)) yield return line;
            }
        }
    }
}
