using Wemble.Clan;
using Wemble.Online;

namespace Wemble.Stage;

/// <summary>The command "chat".</summary>
static class TeamChatCommand
{
    /// <summary>Prints what the simulated members of a team write in its chat over some days.</summary>
    public static int Run(Options options)
    {
        using var run = options.NewRun();
        using var here = run.Enter();
        options.Prepare(run);
        MainContainer.MetaInventory.LastLevel = 60;  // players need some levels before they can join a team
        run.Play(1);
        var client = ClanController.Current;
        run.Play(() => client.Users.EditMe(avatar: "28", profileName: "Sara"));
        run.Play(() => client.Teams.RequestToJoin(options.Text("team", "1"), whenJoined: () => { }));
        var seen = new HashSet<string>();
        for (int hour = 0; hour <= 24 * options.Int("days", 14); hour++)
        {
            run.Play(() => client.Chat.RefreshMessages());
            if (run.Clock.Now.Hour == 0) Console.WriteLine($"\n{run.Clock.Now:dddd}");
            foreach (var message in client.Models.Chat!.Reverse())  // the oldest first
            {
                bool isNew = seen.Add(message.ID);
                if (!isNew) continue;
                string text = message.Text == "" ? $"({message.Kind})" : ServerWords.ToShownText(message.Text);
                Console.WriteLine($"{message.Time}  {ServerWords.ToShownText(message.Sender.ProfileName)}: {text}");
            }
            run.Clock.Shift(TimeSpan.FromHours(1));  // the simulated members go on writing in this hour
        }
        return 0;
    }
}
