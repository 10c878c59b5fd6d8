using Wemble.Clan;
using Wemble.LocalServices;

namespace Wemble.Stage;

/// <summary>The command "team-kills".</summary>
static class TeamKillsCommand
{
    const int StartingHearts = 3;  // the most are 5, so the player can collect two
    const int MaxFramesUntilKill = 60;

    static ClanController Client => ClanController.Current;

    /// <summary>How many hearts from the team wait in the player's inbox.</summary>
    static int WaitingHearts => Client.Models.Donations?.Sum(donation => donation.Donors.Count) ?? 0;

    /// <summary>
    /// Kills many games while the player joins a team, gives a heart or collects hearts. After the next start, the player must have exactly
    /// the coins and hearts that the server knows of.
    /// </summary>
    public static int Run(Options options)
    {
        if (options.Has("clocks")) return TeamClocks.Run(options);  // another test: the players' clocks are wrong
        var chance = new Random(options.Int("seed", 1));
        int kills = options.Int("kills", 300), killsAfterServerActed = 0;
        for (int kill = 0; kill < kills; kill++)
        {
            using var folder = new TempFolder();
            bool hasServerActed = KillAndCheck(folder, kill, chance);
            if (hasServerActed) killsAfterServerActed++;
        }
        Console.WriteLine(
            $"{kills} games killed, {killsAfterServerActed} of them after the server had acted. Nothing was lost or doubled.");
        return 0;
    }

    /// <summary>Kills a game once, and checks what the player has after the next start.</summary>
    /// <returns>Whether the server had already done what the player wanted.</returns>
    static bool KillAndCheck(string folder, int killNumber, Random chance)
    {
        var now = new RunSetup().StartsAt;
        using var world = World.Simulated(new Clock(now, TimeZoneInfo.Utc), killNumber);
        (int Coins, int WaitingHearts) before = default;
        void PlaySession(Action<Run, TeamPlayer> play)
        {
            using var run = new Run(new() { Data = folder, StartsAt = now });
            using var here = run.Enter();
            run.WithServer(world);
            play(run, new(run, "Sara"));
            now = run.Clock.Utc;
        }

        bool joins = killNumber % 3 == 0, hasServerActed = false;
        PlaySession((run, player) =>
        {
            string button = (killNumber % 3) switch
            {
                0 => GoToJoining(player),
                1 => GoToGiving(run, player),
                _ => GoToCollecting(run, player),
            };
            before = (MainContainer.MetaInventory.CurrentCoin, WaitingHearts);
            MainContainer.MetaInventory.Heart = StartingHearts;
            run.Play(.1);
            world.Faults.Add(new(Path: "") { Times = 1, LateSeconds = chance.NextDouble() / 2, LosesReply = chance.Next(3) == 0 });
            new Hand(run).Tap(button);
            for (int frames = chance.Next(MaxFramesUntilKill); frames > 0; frames--) run.Step();
            run.Get<Prefs>().CloseWithoutSaving();
        });
        world.Faults.Clear();
        PlaySession((_, player) =>
        {
            player.Do("open", "inbox");

            // The server knows whether the player has joined, how many hearts they gave, and how many still wait for them.
            int joiningReward = joins && Client.Models.MyTeam != null ? ClanConfig.Teams.RewardCoins() : 0;
            int earnedCoins = joiningReward + Client.Models.Me.HelpPoints * ClanConfig.Hearts.CoinRewardOfHelp;
            int collectedHearts = before.WaitingHearts - WaitingHearts;
            player.Do($"have {before.Coins + earnedCoins} coins", $"have {StartingHearts + collectedHearts} hearts");
            hasServerActed = earnedCoins > 0 || WaitingHearts < before.WaitingHearts;
        });
        return hasServerActed;
    }

    /// <returns>The button with which the player then joins the team.</returns>
    static string GoToJoining(TeamPlayer player)
    {
        player.Do("open", "tap tab-find", "tap Tea and Sugar");
        return "join team";
    }

    static void Join(Run run)
    {
        ClanPrefs.HasReceivedTeamJoiningReward = true;  // no coins for joining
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
