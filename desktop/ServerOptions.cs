using System.ComponentModel;
using Wemble.Foundation;
using Wemble.LocalServices;

namespace Wemble.Desktop;

/// <summary>
/// Lets developers simulate trouble with the server. It stands here, not in the game, because only the desktop program can reach the server
/// directly.
/// </summary>
[Category("Online")]
sealed class ServerOptions(BuiltInServer server)
{
    public enum Trouble { None, Down, Slow, Fails, NeverAnswers, LosesReplies }

    [Option("What goes wrong with every request to the game's own server.")]
    public Trouble ServerTrouble
    {
        get;
        set
        {
            field = value;
            server.World.Faults.Clear();
            if (value == Trouble.None) return;
            server.World.Faults.Add(new Fault("/")
            {
                IsUnreachable = value == Trouble.Down,
                LateSeconds = value == Trouble.Slow ? 5 : 0,
                Status = value == Trouble.Fails ? 500 : null,
                NeverAnswers = value == Trouble.NeverAnswers,
                LosesReply = value == Trouble.LosesReplies,
            });
        }
    }
}
