using System.Diagnostics;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>The stand-alone server as a process of its own, on loopback. It is killed when it is disposed.</summary>
sealed class ServerProcess : IDisposable
{
    readonly Process process;

    /// <param name="listen">With port 0 it takes a free one.</param>
    /// <param name="program">One that was published; null: the one that was built with the stage.</param>
    public ServerProcess(string data, DateTimeOffset now, string listen = "http://127.0.0.1:0", string? program = null) =>
        process = Start(program, "--data", data, "--listen", listen, "--now", now.ToString("O"));

    /// <summary>For an errand that ends by itself.</summary>
    public static void Run(string? program, params string[] words)
    {
        using var errand = Start(program, words);
        errand.WaitForExit();
        if (errand.ExitCode != 0) throw new InvalidOperationException($"The server refuses '{string.Join(' ', words)}'.");
    }

    static Process Start(string? program, params string[] words) =>
        Process.Start(new ProcessStartInfo(program ?? "dotnet", program != null ? words : [typeof(World).Assembly.Location, .. words]) { RedirectStandardOutput = true })!;

    /// <summary>Waits until it listens.</summary>
    public string Address => field ??= process.StandardOutput.ReadLine()?.Split(' ')[^1] ?? throw new InvalidOperationException("The server has not started.");

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
    }
}
