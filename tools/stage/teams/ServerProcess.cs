using System.Diagnostics;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>The stand-alone server as a process of its own, on loopback. It is killed when it is disposed.</summary>
sealed class ServerProcess : IDisposable
{
    readonly Process process;

    /// <param name="data">The server's folder.</param>
    /// <param name="now">The time that the server's clock shows when it starts.</param>
    /// <param name="listen">The server's address. With port 0, it takes any free port.</param>
    /// <param name="program">The file of a published server. Null: the server that was built with the stage.</param>
    public ServerProcess(string data, DateTimeOffset now, string listen = "http://127.0.0.1:0", string? program = null) =>
        process = Start(program, "--data", data, "--listen", listen, "--now", now.ToString("O"));

    /// <summary>
    /// The address at which the server listens: the last word of the line that it prints when it is ready. The first call waits for that
    /// line.
    /// </summary>
    public string Address => field ??= process.StandardOutput.ReadLine()?.Split(' ')[^1]
        ?? throw new InvalidOperationException("The server has not started.");

    /// <summary>Runs a command of the server's program that ends by itself, such as a backup.</summary>
    public static void Run(string? program, params string[] arguments)
    {
        using var command = Start(program, arguments);
        command.WaitForExit();
        if (command.ExitCode != 0) throw new InvalidOperationException($"The server refuses '{string.Join(' ', arguments)}'.");
    }

    static Process Start(string? program, params string[] arguments)
    {
        var start = program != null ? new ProcessStartInfo(program, arguments)
            : new ProcessStartInfo("dotnet", [typeof(World).Assembly.Location, .. arguments]);
        start.RedirectStandardOutput = true;
        return Process.Start(start)!;
    }

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
    }
}
