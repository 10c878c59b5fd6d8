using System.IO.Pipes;
using System.Text;
using Wemble.Host;

namespace Wemble.Desktop;

/// <summary>A browser starts the program anew for a link. This hands it to the game that runs already, through a pipe of this user alone.</summary>
sealed class LinkPipe : IDisposable
{
    const int LongestLink = 2048, ConnectMilliseconds = 500;
    const PipeOptions Own = PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous;

    readonly CancellationTokenSource ended = new();

    static string UsersPipe => $"wemble-links-{Environment.UserName}";

    /// <param name="arrived">Told on another thread.</param>
    public LinkPipe(Action<string> arrived, string? name = null) => _ = Task.Run(() => Listen(name ?? UsersPipe, arrived, ended.Token));

    /// <returns>False: no game runs.</returns>
    public static bool Hand(string link, string? name = null)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", name ?? UsersPipe, PipeDirection.Out, Own);
            pipe.Connect(ConnectMilliseconds);
            pipe.Write(Encoding.UTF8.GetBytes(link));
            return true;
        }
        catch (Exception e) when (e is TimeoutException or IOException or UnauthorizedAccessException) { return false; }
    }

    static async Task Listen(string name, Action<string> arrived, CancellationToken ended)
    {
        try
        {
            await using var pipe = new NamedPipeServerStream(name, PipeDirection.In, 1, PipeTransmissionMode.Byte, Own);
            for (byte[] bytes = new byte[LongestLink]; ; pipe.Disconnect())
            {
                await pipe.WaitForConnectionAsync(ended);
                string link = Encoding.UTF8.GetString(bytes, 0, await pipe.ReadAtLeastAsync(bytes, LongestLink, throwOnEndOfStream: false, ended));
                if (Device.IsOwnLink(link)) arrived(link);
            }
        }
        catch (Exception e) when (e is OperationCanceledException or IOException or UnauthorizedAccessException)
        {
            // The game has ended, or another one has the pipe. A payment is then found when the window regains the focus.
        }
    }

    public void Dispose() => ended.Cancel();
}
