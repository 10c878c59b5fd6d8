using System.Text.RegularExpressions;
using Wemble.Clan;
using Wemble.Gifts;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Five players use the teams at the same time and at random: they found teams, join, talk, ask for hearts, give and collect them, leave
/// and are removed. Their clocks jump by minutes to decades. Only the server's clock is correct, but the server is stopped and restored
/// from backups meanwhile. The players must receive each heart and each coin exactly once.
/// </summary>
sealed partial class TeamClocks : IDisposable
{
    const int StartingCoins = 100_000, FramesPerSecond = 60, MaxTries = 4;

    /// <summary>
    /// What a player may want to do: buttons to tap one after the other, and texts to type. "teams" and "inbox" first close all dialogs.
    /// Frequent actions are in the list several times.
    /// </summary>
    static readonly string[] plans =
    [
        "teams,tab-chat,ask for hearts", "teams,tab-chat,ask for hearts", "teams,tab-chat,ask for hearts",
        "inbox,collect,collect", "inbox,collect",
        "teams,tab-chat,give,give", "teams,tab-chat,give,give", "teams,tab-chat,give,refresh,give", "teams,tab-chat,give,refresh,give",
        "teams,tab-chat,message,type Hello,send", "teams,tab-chat,accept,accept", "reject", "give", "refresh", "close",
        "teams,tab-find,Birds,join team", "teams,tab-find,Birds,join team", "teams,tab-find,Birds,join team",
        "teams,tab-find,Hot Bread,join team", "teams,tab-find,Night Owls,join team",
        "teams,tab-create,name,type Birds,create", "teams,tab-create,type on,name,type Birds,create",
        "teams,tab-team,about,leave,yes", "teams,tab-team,Bita,kick,yes", "teams,tab-team,Dara,kick,yes",
    ];

    sealed class Player(string name, string folder)
    {
        public string Name => name;
        public string Folder => folder;

        /// <summary>The buttons that the player is about to tap, one after the other, and the texts to type.</summary>
        public Queue<string> RemainingSteps { get; } = [];

        /// <summary>How often the player has tried the next step.</summary>
        public int Tries { get; set; }

        /// <summary>How far the player's clock is ahead of the server's. Negative if it is behind.</summary>
        public TimeSpan ClockAheadBy { get; set; }

        public Run? Game { get; set; }

        /// <summary>The hash of the device's id. The server's database contains this hash in place of the id.</summary>
        public string DeviceHash { get; set; } = "";

        public int HeartsTaken { get; set; }
    }

    /// <summary>
    /// Something that the server has done for a player. It stays in the list even if a restored server doesn't know it any more.
    /// </summary>
    /// <param name="Device">The hash of the device's id.</param>
    /// <param name="Kind">"gave", "took" or "perhaps took" a heart, or "founded" a team.</param>
    /// <param name="Heart">For "took" and "perhaps took": which heart. The same heart can be in the list several times.</param>
    sealed record Deed(string Device, string Kind, string Heart);

    readonly TempFolder folder = new();
    readonly Clock serverClock = new(new RunSetup().StartsAt, TimeZoneInfo.Utc);
    readonly List<Deed> deeds = [];
    readonly List<string> mistakes = [];
    readonly Random chance;
    readonly Player[] players;
    World? server;
    int backupCount;

    TeamClocks(int seed)
    {
        chance = new(seed);
        string[] names = ["Sara", "Bita", "Kian", "Mina", "Dara"];
        players = [.. names.Select(name => new Player(name, Path.Combine(folder, name)))];

        // Stores the database of a new server, for StartServer. Its residents (computer players) act by the seed, so that a trial can be
        // repeated.
        using var seededServer = World.Simulated(serverClock, seed);
        seededServer.CopyTo(ServerFolder);
    }

    string ServerFolder => Path.Combine(folder, "server");
    string BackupFolder(int number) => Path.Combine(folder, $"backup-{number}");

    /// <summary>Plays one trial for each seed, and prints the mistakes of the game that were found.</summary>
    public static int Run(Options options)
    {
        int first = options.Int("seed", 1), mistakeCount = 0;
        int trials = options.Int("clocks", 1);  // --clocks 3 plays three trials with wrong clocks
        for (int seed = first; seed < first + trials; seed++)
        {
            using var trial = new TeamClocks(seed);
            trial.PlayRounds(options.Int("rounds", 30));
            trial.mistakes.ForEach(mistake => Console.WriteLine($"seed {seed}, {mistake}"));
            int heartsGiven = trial.deeds.Count(deed => deed.Kind == "gave");
            int heartsTaken = trial.players.Sum(player => player.HeartsTaken);
            int mistakes = trial.mistakes.Count;
            Console.WriteLine($"seed {seed}: {heartsGiven} hearts given by players, {heartsTaken} taken by them, {mistakes} faults");
            mistakeCount += mistakes;
        }
        return mistakeCount == 0 ? 0 : 1;
    }

    void PlayRounds(int rounds)
    {
        StartServer();
        foreach (var player in players) StartGame(player);
        BackUp();
        for (int round = 0; round < rounds; round++)
        {
            LetTimePass(DrawPause());
            if (chance.Next(8) == 0) BackUp();
            if (chance.Next(8) == 0) RestartServer(restores: chance.Next(2) == 0);
            foreach (var player in players.Where(_ => chance.Next(6) == 0)) RestartGame(player);

            // In a third of the rounds, some replies are late, and may get lost.
            server!.Faults.Add(new(Path: "")
            {
                Share = chance.Next(3) == 0 ? .3 : 0, LateSeconds = chance.NextDouble() * 2, LosesReply = chance.Next(3) == 0,
            });
            PlayAtRandom();
            server.Faults.Clear();
            PlayFrames(4 * FramesPerSecond);  // the last late replies arrive
            foreach (var player in players) InGameOf(player, () => CheckDialogs(player));

            // The server has noted which hearts each player gave and took. The player's coins and hearts must agree with these notes.
            ReadDeedsFromServer();
            foreach (var player in players) InGameOf(player, () => CheckCoinsAndHearts(player));
        }
    }

    /// <summary>Draws the time between two rounds: mostly up to 17 hours, sometimes up to a year. Short times are more likely.</summary>
    TimeSpan DrawPause()
    {
        double share = chance.NextDouble();
        double maxExponent = chance.Next(10) == 0 ? 5.7 : 3;  // the longest time is 10 to the power of this, in minutes
        return TimeSpan.FromMinutes(Math.Pow(10, share * maxExponent));
    }

    /// <summary>Starts the server. Its database then notes every <see cref="Deed"/> in a temporary table.</summary>
    void StartServer()
    {
        server = World.Open(ServerFolder, serverClock);
        server.Log = mistakes.Add;  // the server only logs failures

        // The server adds a row to team_gifts when a player gives a heart. Each row of team_lives is a heart that a player can take. The
        // server deletes this row when the player takes the heart.
        server.InTransaction(db => db.Script("""
            create temp table deeds (device text, kind text, heart text);
            create temp trigger gave after insert on main.team_gifts begin
                insert into deeds select device, 'gave', '' from players where id = new.donor;
            end;
            -- A bucket contains the hearts for one request, at most one from each donor. So bucket and donor together identify a heart.
            create temp trigger took after delete on main.team_lives begin
                insert into deeds select device, 'took', old.bucket || old.donor from players where id = old.player;
            end;
            create temp trigger founded after insert on main.teams begin
                insert into deeds select device, 'founded', '' from players where id = new.founder;
            end
            """));
    }

    /// <summary>Moves the deeds from the server's temporary table into the list.</summary>
    void ReadDeedsFromServer() => server!.InTransaction(db =>
    {
        deeds.AddRange(db.All<Deed>($"select device, kind, heart from deeds"));
        db.Run($"delete from deeds");
    });

    void BackUp() => World.BackUp(ServerFolder, BackupFolder(++backupCount));

    /// <summary>Stops the server and starts it again, perhaps from a backup. The games go on meanwhile.</summary>
    void RestartServer(bool restores)
    {
        StopServer();
        PlayAtRandom();
        RestartGame(players[chance.Next(players.Length)]);  // a game must also be able to start while there is no server
        if (restores)
        {
            foreach (string file in Directory.GetFiles(BackupFolder(chance.Next(backupCount) + 1)))
                File.Copy(file, Path.Combine(ServerFolder, Path.GetFileName(file)), overwrite: true);
        }
        StartServer();
    }

    void StopServer()
    {
        ReadDeedsFromServer();  // the deeds are in a temporary table, which is lost when the server stops
        RecordUntakenHearts();
        server!.Dispose();
        server = null;
    }

    /// <summary>
    /// Records each heart that no player has taken yet as "perhaps took". A player can still get it without the server's knowledge: the
    /// request gets no answer, the server starts again from a backup without this heart, and the game then assumes that it was taken.
    /// </summary>
    void RecordUntakenHearts() => deeds.AddRange(server!.InTransaction(db =>
        db.All<Deed>($"select device, 'perhaps took', bucket || donor from team_lives join players on players.id = player")));

    void StartGame(Player player)
    {
        bool isFirstStart = player.Game == null;
        var run = new Run(new()
        {
            Seed = chance.Next(), StartsAt = serverClock.Utc + player.ClockAheadBy, Data = player.Folder, Unseen = true,
        });
        player.Game = run;
        using var here = run.Enter();  // MainContainer now returns this run's objects, and creates them when they are first used
        Task<World> FindServer() => Task.FromResult(server ?? throw new IOException("It is stopped."));
        run.Get<Web>().SetBuiltInServer(new InProcessHandler(FindServer, run.Clock) { AnswersOnCallersThread = true });

        // After each round, the trial checks how many coins and hearts the player has got. Gifts would change that, so there are none.
        WelcomeBackRewardData.LastLogOutTime = run.Clock.Utc;  // no gift for coming back
        var stock = MainContainer.MetaInventory;
        if (isFirstStart)
        {
            ClanPrefs.HasReceivedTeamJoiningReward = true;  // no gift for joining a team
            stock.CurrentCoin = StartingCoins;
        }
        player.DeviceHash = World.Hash(run.Get<Device>().Id);  // the server's database contains this hash in place of the id
        StartCountingHearts(player);
        _ = new TeamPlayer(run, player.Name);  // opens the map
    }

    /// <summary>
    /// Counts each heart that a simulated player takes from the team, and removes it, so that there is room for the next one.
    /// </summary>
    static void StartCountingHearts(Player player)
    {
        MainContainer.GameEconomyConfig.TimeToRefill = 0;  // switches the refill off
        var stock = MainContainer.MetaInventory;
        stock.Heart = 0;
        stock.AnyHeartStateUpdated += () =>
        {
            if (stock.Heart == 0) return;  // setting Heart to 0 below calls this handler again
            player.HeartsTaken += stock.Heart;
            stock.Heart = 0;
        };
    }

    /// <summary>Ends or kills the player's game, and starts it again.</summary>
    void RestartGame(Player player)
    {
        using (player.Game!.Enter())
        {
            if (chance.Next(2) == 0) player.Game.TellQuitting();
            else player.Game.Get<Prefs>().CloseWithoutSaving();
        }
        player.Game.Dispose();
        StartGame(player);
    }

    void LetTimePass(TimeSpan time)
    {
        serverClock.Shift(time);
        foreach (var player in players) player.Game!.Clock.Shift(time);
    }

    /// <summary>Sets the player's clock right, or makes it fast or slow by minutes to decades.</summary>
    void SetClock(Player player)
    {
        const int DaysSince1970 = 56 * 365;
        var before = player.ClockAheadBy;
        int sign = chance.Next(2) == 0 ? -1 : 1;
        player.ClockAheadBy = chance.Next(3) switch
        {
            0 => default,
            1 => TimeSpan.FromDays(sign * chance.GetItems([1, 7, 365, DaysSince1970], 1)[0]),
            _ => TimeSpan.FromMinutes(sign * Math.Pow(10, 1 + 5 * chance.NextDouble())),  // 10 to 1,000,000 minutes
        };
        player.Game!.Clock.Shift(player.ClockAheadBy - before);
    }

    void PlayFrames(int frames)
    {
        for (; frames > 0; frames--)
        {
            serverClock.Shift(TimeSpan.FromSeconds(1.0 / FramesPerSecond));
            foreach (var player in players) player.Game!.Play(1.0 / FramesPerSecond);
        }
    }

    /// <summary>Plays all games at the same time. Each player does something about six times a second.</summary>
    void PlayAtRandom()
    {
        for (int frames = chance.Next(200, 600); frames > 0; frames--)
        {
            PlayFrames(1);
            foreach (var player in players.Where(_ => chance.Next(10) == 0)) InGameOf(player, () => DoNextStep(player));
        }
    }

    /// <summary>
    /// The player taps the next button of a plan, or types its next text. If that isn't possible, they try it again later, and give up
    /// after some tries.
    /// </summary>
    void DoNextStep(Player player)
    {
        if (chance.Next(80) == 0) SetClock(player);  // now and then, the player also changes the computer's clock
        if (player.RemainingSteps.Count == 0)
        {
            string plan = plans[chance.Next(plans.Length)];
            foreach (string step in plan.Split(',')) player.RemainingSteps.Enqueue(step);
        }
        if (!TryStep(player, player.RemainingSteps.Peek()))
        {
            player.Tries++;
            if (player.Tries < MaxTries) return;
        }
        player.RemainingSteps.Dequeue();
        player.Tries = 0;
    }

    /// <summary>Taps a button, or types a text.</summary>
    /// <param name="step">The name of the button, or "type" and the text, such as "type Hello".</param>
    /// <returns>False if the player can't tap the button now.</returns>
    static bool TryStep(Player player, string step)
    {
        var hand = new Hand(player.Game!);
        var popups = MainContainer.PopupManager;
        bool isText = step.StartsWith("type ", StringComparison.Ordinal) && step != "type on";  // "type on" is the name of a button
        if (isText)
        {
            hand.TypeAnew(step[5..]);
            return true;
        }
        if (step is not ("teams" or "inbox")) return hand.TryTap(step);

        // "teams" and "inbox" begin on the map, without any dialog.
        if (popups.Top is LoadingPopup) return false;
        popups.RemoveAllDialogs();
        if (step == "teams") return hand.TryTap(step);

        // "inbox" opens the same dialog as the button "to inbox" in the teams' chat.
        ClanPopup.Show<TaskInboxPopup>(TaskInboxPopup.Path).TryToChangeTab(InboxTabsState.InboxMessageTab);
        return true;
    }

    /// <summary>Does something in the game of this player.</summary>
    static void InGameOf(Player player, Action act)
    {
        using var here = player.Game!.Enter();
        act();
    }

    /// <summary>Opens the chat again, and checks the times and the order of what it shows.</summary>
    void CheckDialogs(Player player)
    {
        MainContainer.PopupManager.RemoveAllDialogs();

        // If the game has to connect first, the dialog only opens at a later try.
        for (int tries = 0; tries < 20 && MainContainer.PopupManager.Top is not ClanGamePopup; tries++)
        {
            TryStep(player, "teams");
            PlayFrames(FramesPerSecond);
        }
        new Hand(player.Game!).TryTap("tab-chat");
        ClanContainer.Current.FetchInboxRows();
        PlayFrames(FramesPerSecond);
        var dialog = MainContainer.PopupManager.Top as ClanGamePopup;
        Require(player, "the teams open", dialog != null);
        foreach (var label in dialog?.Object.FindAllBelow<Label>() ?? [])
            Require(player, $"'{label.Text}' is a time that people say", !AbsurdTime().IsMatch(label.Text));
        var models = ClanController.Current.Models;
        var now = serverClock.Utc;

        // How long the player must wait before asking for hearts again: for the server, and in the game.
        double serverWait = SecondsLeft(TimeOf($"select next_ask from clan_profiles where player = {long.Parse(models.Me.ID)}") - now);
        double gameWait = SecondsLeft(ClanLifeRequestTimeLocalStorage.EndTime - player.Game!.Clock.Utc);
        Require(player, $"they wait {serverWait:0} seconds, not {gameWait:0}", Math.Abs(serverWait - gameWait) < 6);

        // The newest message comes first, and none is from the future.
        var messageTimes = (models.Chat ?? [])
            .Select(message => TimeOf($"select at from team_chat where id = {long.Parse(message.ID)}"))
            .Where(time => time != default)
            .Prepend(now)
            .ToList();
        Require(player, "the chat is in order and ends now", messageTimes.SequenceEqual(messageTimes.OrderDescending()));
        if (models.MyTeam == null) return;
        player.Game.Play(() => ClanController.Current.Teams.RefreshTeamMembers(models.MyTeam));

        // Players are online for some minutes after a request. Only those who were checked before this one have surely just sent some.
        var onlineNames = players.TakeWhile(other => other != player).Select(other => other.Name);
        foreach (var member in models.MyTeam.Members!.Where(member => onlineNames.Contains(member.ProfileName)))
            Require(player, $"{member.ProfileName} is online", member.IsOnline);
    }

    /// <returns>0 if the time is over.</returns>
    static double SecondsLeft(TimeSpan left) => Math.Max(0, left.TotalSeconds);

    DateTimeOffset TimeOf(FormattableString sql) => server!.InTransaction(db => db.One<DateTimeOffset>(sql));

    void CheckCoinsAndHearts(Player player)
    {
        var deedsOfPlayer = deeds.FindAll(deed => deed.Device == player.DeviceHash);
        int CountDeeds(string kind) => deedsOfPlayer.Count(deed => deed.Kind == kind);

        // The same heart can be noted several times, for example as "perhaps took" and as "took".
        int CountHearts(params string[] kinds) =>
            deedsOfPlayer.Where(deed => kinds.Contains(deed.Kind)).DistinctBy(deed => deed.Heart).Count();

        int earned = CountDeeds("gave") * ClanConfig.Hearts.CoinRewardOfHelp;
        int spent = CountDeeds("founded") * ClanConfig.Teams.CreateTeamCoinCost;
        int expectedCoins = StartingCoins + earned - spent;
        int actualCoins = MainContainer.MetaInventory.CurrentCoin;  // this player's coins, because the check runs in their game
        Require(player, $"they have {expectedCoins} coins, not {actualCoins}", expectedCoins == actualCoins);

        // "perhaps took": the server was stopped at a moment when the player could take the heart. The player may have got it or not.
        int minHearts = CountHearts("took");
        int maxHearts = CountHearts("took", "perhaps took");
        bool isCorrect = player.HeartsTaken >= minHearts && player.HeartsTaken <= maxHearts;
        Require(player, $"they have taken {minHearts} to {maxHearts} hearts, not {player.HeartsTaken}", isCorrect);
    }

    void Require(Player player, string what, bool isSo)
    {
        if (!isSo)
        {
            mistakes.Add($"{serverClock.Utc:yyyy-MM-dd HH:mm}, {player.Name}, whose clock is ahead by {player.ClockAheadBy}: "
                + $"it is not so that {what}");
        }
    }

    // Negative times, and waiting times of seven hours or more.
    [GeneratedRegex(@"-\d|[1-9]\d:\d\d:\d\d|0[7-9]:\d\d:\d\d|\d days")]
    private static partial Regex AbsurdTime();

    public void Dispose()
    {
        foreach (var player in players) player.Game?.Dispose();
        server?.Dispose();
        folder.Dispose();
    }
}
