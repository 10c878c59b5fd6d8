using System.Diagnostics;
using System.Text;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>Two games and a server, each a process of its own, go through a team's life. The server is killed and started again.</summary>
static class TwoPlayersCommand
{
    const string Done = "done";

    public static int Run(Options options)
    {
        Console.InputEncoding = Console.OutputEncoding = new UTF8Encoding(false);
        if (options.Has("name")) return Obey(options);
        string folder = Directory.CreateTempSubdirectory("wemble-team-").FullName;
        List<Process> started = [];
        Process Start(Type program, params string[] words)
        {
            started.Add(Process.Start(new ProcessStartInfo("dotnet", [program.Assembly.Location, .. words]) { RedirectStandardInput = true, RedirectStandardOutput = true })!);
            return started[^1];
        }
        string Serve(string listen) => Start(typeof(World), "--data", Path.Combine(folder, "server"), "--listen", listen).StandardOutput.ReadLine()!.Split(' ')[^1];
        Process Player(string name, string server) => Start(typeof(TwoPlayersCommand), "two-players", "--name", name, "--server", server, "--data", Path.Combine(folder, name));
        try
        {
            string address = Serve("http://127.0.0.1:0");
            Live(Player("Arash", address), Player("Bita", address), restart: () =>
            {
                End(started[0]);
                Serve(address);
            });
            Console.WriteLine("All has happened as it should.");
            return 0;
        }
        finally
        {
            started.ForEach(End);
            Directory.Delete(folder, recursive: true);
        }
    }

    static void End(Process process)
    {
        process.Kill();
        process.WaitForExit();
    }

    static void Live(Process a, Process b, Action restart)
    {
        Tell(a, "open", "tap tab-create", "tap name", "type Garden Birds", "tap type on", "tap create", "see My team", "have 1500 coins");
        Tell(b, "open", "tap tab-find", "tap search", "type birds", "tap search", "tap Garden Birds", "tap join team", "see They have your request");
        Tell(a, "open", "tap tab-chat", "tap accept", "see joined the team", "tap message", "type خوش اومدی", "tap send");
        Tell(b, "open", "have 2200 coins", "see خوش اومدی", "tap message", "type Thank you!", "tap send", "tap ask for hearts", "see 0/5");
        Tell(a, "tap refresh", "see Thank you!", "tap give", "see 1/5", "have 1510 coins");
        Tell(b, "lose 2", "tap to inbox", "see has sent you", "tap collect", "have 4 hearts", "open", "tap tab-chat");
        Tell(a, "open", "tap tab-team", "tap Bita", "tap kick", "tap yes", "see 1/30");
        Tell(b, "tap message", "type Hello?", "tap send", "see no longer in this team", "open", "see Create team");
        restart();
        Tell(a, "open", "tap tab-chat", "see Garden Birds", "see Thank you!", "see is no longer in");
    }

    static void Tell(Process player, params string[] sentences)
    {
        foreach (string sentence in sentences)
        {
            player.StandardInput.WriteLine(sentence);
            if (player.StandardOutput.ReadLine() != Done) throw new InvalidOperationException($"A game has ended at '{sentence}'. See above.");
        }
    }

    static int Obey(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        var player = new TeamPlayer(run, options.Text("name", ""));
        while (Console.ReadLine() is { } sentence)
        {
            player.Do(sentence);
            Console.WriteLine(Done);
        }
        return 0;
    }
}
