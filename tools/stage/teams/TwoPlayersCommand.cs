using System.Diagnostics;
using System.Text;

namespace Wemble.Stage;

/// <summary>
/// Starts two games and a server, each in a process of its own. One player founds a team, the other one joins it, they chat and help each
/// other. In the end, the server is killed and started again. The games get their commands through the standard input.
/// </summary>
static class TwoPlayersCommand
{
    /// <summary>A game prints this after each command.</summary>
    const string Done = "done";

    public static int Run(Options options)
    {
        Console.InputEncoding = Console.OutputEncoding = new UTF8Encoding(false);
        if (options.Has("name")) return FollowCommands(options);  // this process is one of the two games
        using var folder = new TempFolder();
        List<Process> games = [];
        var server = new ServerProcess(Path.Combine(folder, "server"), options.Now);
        Process StartGame(string name)
        {
            games.Add(OwnProcess.Start("two-players", "--name", name, "--server", server.Address, "--data", Path.Combine(folder, name)));
            return games[^1];
        }
        try
        {
            Play(StartGame("Arash"), StartGame("Bita"), restartServer: () =>
            {
                server.Dispose();

                // The new server's clock starts ten minutes after the start of the old one, so that the time doesn't go back.
                server = new(Path.Combine(folder, "server"), options.Now.AddMinutes(10), server.Address);
                Console.WriteLine($"The server is back at {server.Address}");
            });
            Console.WriteLine("All has happened as it should.");
            return 0;
        }
        finally
        {
            games.ForEach(Kill);
            server.Dispose();
        }
    }

    static void Kill(Process process)
    {
        process.Kill();
        process.WaitForExit();
    }

    static void Play(Process arash, Process bita, Action restartServer)
    {
        // Both begin with 2000 coins and 5 hearts. Founding a team costs 500, joining one brings 200, and giving a heart brings 10.
        // The button "type on" makes the team private, so Bita has to ask for a place.
        Tell(arash, "open", "tap tab-create", "tap name", "type Garden Birds", "tap type on", "tap create", "see My team",
            "have 1500 coins");
        Tell(bita, "open", "tap tab-find", "tap search", "type birds", "tap search", "tap Garden Birds", "tap join team",
            "see They have your request");
        Tell(arash, "open", "tap tab-chat", "tap accept", "see joined the team", "tap message", "type خوش اومدی", "tap send");
        Tell(bita, "open", "have 2200 coins", "tap tab-chat", "see خوش اومدی", "tap message", "type Thank you!", "tap send",
            "tap ask for hearts", "see 0/5");
        Tell(arash, "tap refresh", "see Thank you!", "tap give", "see 1/5", "have 1510 coins");
        Tell(bita, "lose 2 hearts", "tap to inbox", "see Arash", "tap collect", "have 4 hearts", "open", "tap tab-chat");
        Tell(arash, "open", "tap tab-team", "tap Bita", "tap kick", "tap yes", "see 1/30");
        Tell(bita, "tap message", "type Hello?", "tap send", "see no longer in this team", "open", "see Create team");
        restartServer();
        Tell(arash, "open", "tap tab-chat", "see Garden Birds", "see Thank you!", "see is no longer in");
    }

    static void Tell(Process player, params string[] commands)
    {
        foreach (string command in commands)
        {
            player.StandardInput.WriteLine(command);
            if (player.StandardOutput.ReadLine() != Done)
                throw new InvalidOperationException($"A game has ended at '{command}'. See above.");
        }
    }

    /// <summary>Plays the game of one player, who does what the standard input says.</summary>
    static int FollowCommands(Options options)
    {
        using var run = options.NewRun(changesSave: true);
        using var here = run.Enter();
        var player = new TeamPlayer(run, options.Text("name", ""));
        while (Console.ReadLine() is { } command)
        {
            player.Do(command);
            Console.WriteLine(Done);
        }
        return 0;
    }
}
