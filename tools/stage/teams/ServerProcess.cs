using System.Diagnostics;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>The stand-alone server as a process of its own, on loopback. It is killed when it is disposed.</summary>
sealed class ServerProcess : IDisposable
{
    readonly Process process;

    /// <param name="listen">With port 0 it takes a free one.</param>
    public ServerProcess(string data, DateTimeOffset now, string listen = "http://127.0.0.1:0")
    {
        string[] words = [typeof(World).Assembly.Location, "--data", data, "--listen", listen, "--now", now.ToString("O")];
        process = Process.Start(new ProcessStartInfo("dotnet", words) { RedirectStandardOutput = true })!;
    }

    /// <summary>Waits until it listens.</summary>
    public string Address => field ??= process.StandardOutput.ReadLine()?.Split(' ')[^1] ?? throw new InvalidOperationException("The server has not started.");

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
    }
}
