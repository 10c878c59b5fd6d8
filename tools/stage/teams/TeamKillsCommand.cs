using Wemble.Clan;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>
/// Kills games while the player joins a team, gives a heart or collects hearts. After the next start, the player must have exactly the
/// coins and hearts that the server knows of.
/// </summary>
static class TeamKillsCommand
{
    const int Hearts = 3, MaxFramesUntilKill = 60;

    static ClanController Client => ClanController.Current;

    /// <summary>How many hearts from the team the player can collect.</summary>
    static int WaitingLives => Client.Models.Donations?.Sum(donation => donation.Donors.Count) ?? 0;

    /// <summary>
    /// Kills many games while the player joins a team, gives a heart or collects hearts. Checks each time that nothing is lost or doubled.
    /// With <c>--clocks</c>, runs <see cref="TeamClocks"/> instead.
    /// </summary>
    public static int Run(Options options)
    {
        if (options.Has("clocks")) return TeamClocks.Run(options);
        var chance = new Random(options.Int("seed", 1));
        int kills = options.Int("kills", 300), killsAfterServerActed = 0;
        for (int kill = 0; kill < kills; kill++)
        {
            using var folder = new TempFolder();
            bool hadServerActed = KillAndCheck(folder, kill, chance);
            if (hadServerActed) killsAfterServerActed++;
        }
        Console.WriteLine(
            $"{kills} games killed, {killsAfterServerActed} of them after the server had acted. Nothing was lost or doubled.");
        return 0;
    }

    /// <summary>Kills a game once, and checks what the player has after the next start.</summary>
    /// <returns>Whether the server had already done what the player wanted.</returns>
    static bool KillAndCheck(string folder, int kill, Random chance)
    {
        var now = new RunSetup().StartsAt;
        using var world = World.Simulated(new Clock(now, TimeZoneInfo.Utc), kill);
        (int Coins, int Lives) before = default;
        void Session(Action<Run, TeamPlayer> play)
        {
            using var run = new Run(new() { Data = folder, StartsAt = now });
            using var here = run.Enter();
            run.WithServer(world);
            play(run, new(run, "Sara"));
            now = run.Clock.Utc;
        }

        bool joins = kill % 3 == 0, hasActed = false;
        Session((run, player) =>
        {
            string button = (kill % 3) switch
            {
                0 => GoToJoining(player),
                1 => GoToGiving(run, player),
                _ => GoToCollecting(run, player),
            };
            before = (MainContainer.MetaInventory.CurrentCoin, WaitingLives);
            MainContainer.MetaInventory.Heart = Hearts;
            run.Play(.1);
            world.Faults.Add(new(Path: "") { Times = 1, LateSeconds = chance.NextDouble() / 2, LosesReply = chance.Next(3) == 0 });
            new Hand(run).Tap(button);
            for (int frames = chance.Next(MaxFramesUntilKill); frames > 0; frames--) run.Step();
            run.Get<Prefs>().CloseWithoutSaving();
        });
        world.Faults.Clear();
        Session((_, player) =>
        {
            player.Do("open", "inbox");
            int joiningReward = joins && Client.Models.MyTeam != null ? ClanConfig.Teams.RewardCoins() : 0;
            int coins = joiningReward + Client.Models.Me.HelpPoints * ClanConfig.Hearts.CoinRewardOfHelp;
            player.Do($"have {before.Coins + coins} coins", $"have {Hearts + before.Lives - WaitingLives} hearts");
            hasActed = coins > 0 || WaitingLives < before.Lives;
        });
        return hasActed;
    }

    /// <returns>The button with which the player then joins the team.</returns>
    static string GoToJoining(TeamPlayer player)
    {
        player.Do("open", "tap tab-find", "tap Tea and Sugar");
        return "join team";
    }

    static void Join(Run run)
    {
        ClanPrefs.HasReceivedTeamJoiningReward = true;
        run.Play(() => Client.Teams.RequestToJoin("1", whenJoined: () => { }));
    }

    /// <returns>The button with which the player then gives a heart.</returns>
    static string GoToGiving(Run run, TeamPlayer player)
    {
        Join(run);

        // The simulated members sometimes ask for hearts in the chat. Waits until such a message is the newest one.
        while (Client.Models.Chat?[0].Kind != MessageKind.LifeRequest)
        {
            run.Clock.Shift(TimeSpan.FromMinutes(30));
            run.Play(() => Client.Chat.RefreshMessages());
        }
        player.Do("open", "tap tab-chat");
        return "give";
    }

    /// <returns>The button with which the player then collects the hearts.</returns>
    static string GoToCollecting(Run run, TeamPlayer player)
    {
        Join(run);
        run.Clock.Shift(TimeSpan.FromHours(1));  // new members can't ask for hearts at once
        run.Play(() => Client.Donations.AskForDonation());
        run.Clock.Shift(TimeSpan.FromHours(12));  // meanwhile, simulated members give hearts
        player.Do("inbox");
        return "collect";
    }
}
