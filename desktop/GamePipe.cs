using System.IO.Pipes;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text;

namespace Wemble.Desktop;

/// <summary>A few words from a program that was started anew to the game that runs already, through a pipe of this user alone.</summary>
sealed partial class GamePipe : IDisposable
{
    const int MostBytes = 2048, AnyProgram = -1;
    const PipeOptions Own = PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous;

    // On Windows a pipe can be busy for a moment. Elsewhere who doesn't answer at once was killed, and the next start needn't wait for it.
    static readonly int connectMilliseconds = OperatingSystem.IsWindows() ? 500 : 0;

    readonly CancellationTokenSource ended = new();
    readonly Task listening;

    /// <summary>For the links that a browser opens: it knows of no data folder.</summary>
    public static string Links => $"wemble-links-{Environment.UserName}";

    /// <param name="heard">Told on another thread.</param>
    public GamePipe(string name, Action<string> heard) => listening = Task.Run(() => Listen(name, heard, ended.Token));

    /// <returns>False: no game listens there.</returns>
    public static bool Tell(string name, string words)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", name, PipeDirection.Out, Own);
            pipe.Connect(connectMilliseconds);
            // Windows lets only the program in front bring a window forward: the player has just started this one.
            if (OperatingSystem.IsWindows()) AllowToComeForward(AnyProgram);
            pipe.Write(Encoding.UTF8.GetBytes(words));
            return true;
        }
        catch (Exception e) when (e is TimeoutException or IOException or UnauthorizedAccessException or ArgumentException) { return false; }
    }

    static async Task Listen(string name, Action<string> heard, CancellationToken ended)
    {
        try
        {
            await using var pipe = new NamedPipeServerStream(name, PipeDirection.In, 1, PipeTransmissionMode.Byte, Own);
            for (byte[] bytes = new byte[MostBytes]; ; pipe.Disconnect())
            {
                await pipe.WaitForConnectionAsync(ended);
                heard(Encoding.UTF8.GetString(bytes, 0, await pipe.ReadAtLeastAsync(bytes, MostBytes, throwOnEndOfStream: false, ended)));
            }
        }
        catch (Exception e) when (e is OperationCanceledException or IOException or SocketException or UnauthorizedAccessException or ArgumentException)
        {
            // The game has ended, another one has the pipe, its name is too long for this system, or there is no folder for it. A payment is then found when
            // the window regains the focus.
        }
    }

    /// <summary>Waits until the name is free: after a sign-in the next run takes it at once.</summary>
    public void Dispose()
    {
        ended.Cancel();
        listening.GetAwaiter().GetResult();
    }

    [LibraryImport("user32", EntryPoint = "AllowSetForegroundWindow")]
    private static partial int AllowToComeForward(int process);
}
