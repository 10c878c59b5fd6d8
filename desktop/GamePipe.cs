using System.IO.Pipes;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text;

namespace Wemble.Desktop;

/// <summary>
/// A pipe through which a program that was started again sends a short text to the running game. Only programs of the same user can use it.
/// </summary>
sealed partial class GamePipe : IDisposable
{
    const int MaxBytes = 2048, AnyProgram = -1;
    const PipeOptions Options = PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous;

    // On Windows a pipe can be busy for a moment. On other systems a running game answers at once, so there is no need to wait.
    static readonly int connectMilliseconds = OperatingSystem.IsWindows() ? 500 : 0;

    readonly CancellationTokenSource disposed = new();
    readonly Task listening;

    /// <summary>
    /// The name of the pipe for links to the game that the player has clicked in a browser. The browser doesn't know the game's data
    /// folder, so this name is always the same.
    /// </summary>
    public static string LinkPipeName => $"wemble-links-{Environment.UserName}";

    /// <param name="received">Called on another thread with each text.</param>
    public GamePipe(string name, Action<string> received) => listening = Task.Run(() => Listen(name, received, disposed.Token));

    /// <summary>Sends a text to the running game.</summary>
    /// <returns>False if no game listens at this pipe.</returns>
    public static bool Send(string name, string text)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", name, PipeDirection.Out, Options);
            pipe.Connect(connectMilliseconds);
            // On Windows only the active program may bring a window to the front. This program is active now, so it passes the right on to
            // the game.
            if (OperatingSystem.IsWindows()) AllowSetForegroundWindow(AnyProgram);
            pipe.Write(Encoding.UTF8.GetBytes(text));
            return true;
        }
        catch (Exception e) when (e is TimeoutException or IOException or UnauthorizedAccessException or ArgumentException)
        {
            return false;
        }
    }

    /// <summary>Receives the texts that other processes send through the pipe, until it is disposed of.</summary>
    static async Task Listen(string name, Action<string> received, CancellationToken disposed)
    {
        try
        {
            await using var pipe = new NamedPipeServerStream(name, PipeDirection.In, 1, PipeTransmissionMode.Byte, Options);
            byte[] bytes = new byte[MaxBytes];
            while (true)
            {
                await pipe.WaitForConnectionAsync(disposed);
                int count = await pipe.ReadAtLeastAsync(bytes, MaxBytes, throwOnEndOfStream: false, disposed);
                received(Encoding.UTF8.GetString(bytes, 0, count));
                pipe.Disconnect();
            }
        }
        catch (Exception e) when (
            e is OperationCanceledException or IOException or SocketException or UnauthorizedAccessException or ArgumentException)
        {
            // The game has ended, or the pipe can't be used. The game also works without it.
        }
    }

    /// <summary>Waits until the pipe is closed, because the next run uses the same name at once.</summary>
    public void Dispose()
    {
        disposed.Cancel();
        listening.GetAwaiter().GetResult();
    }

    [LibraryImport("user32")]
    private static partial int AllowSetForegroundWindow(int process);
}
