using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Tests that players keep their gardens (their saved progress) when their server is restored from an older backup, or when a stranger's
/// server runs at its address for a while. Some friends play at this server, some of them on several computers, and some games stay open
/// meanwhile. No player may find another one's garden, or one with less progress than their own, unless they have chosen it.
/// </summary>
sealed class HostCommand : IDisposable
{
    const string OwnerKey = "witness_owner";  // each garden contains its player's name under this key
    const string Password = "pomegranate";
    const int StartingLevel = 30, MaxComputers = 10;

    /// <summary>A player's computer.</summary>
    sealed class Computer(string player, string folder)
    {
        public string Player => player;
        public string Folder => folder;

        /// <summary>The level that the garden on this computer had reached when it was last seen.</summary>
        public int Level { get; set; } = StartingLevel;

        /// <summary>The game that the player has left open on this computer, or null.</summary>
        public Run? OpenGame { get; set; }
    }

    readonly TempFolder folder = new();
    readonly Options options;
    readonly Random chance;

    /// <summary>The path of the server's program. Null: the program that was built together with this command.</summary>
    readonly string? serverProgram;

    readonly List<Computer> computers = [];
    readonly HashSet<string> playersWhoSignedOut = [];

    /// <summary>The highest level that each player has ever reached.</summary>
    readonly Dictionary<string, int> highestLevels = [];

    readonly SortedDictionary<string, int> eventCounts = new(StringComparer.Ordinal);

    readonly string serverFolder;
    DateTimeOffset now;
    ServerProcess server;
    int lastBackup;

    HostCommand(Options options, int seed)
    {
        this.options = options;
        chance = new(seed);
        now = options.Now;
        serverProgram = options.Has("program") ? options.Text("program", "") : null;
        serverFolder = Path.Combine(folder, "server");
        server = new(serverFolder, now, program: serverProgram);
    }

    static SaveSystemManager Cloud => MainContainer.SaveSystemManager;
    static PopupManager Popups => MainContainer.PopupManager;

    /// <summary>
    /// Tests that players keep their gardens (their saved progress) when their server is restored from a backup. Plays one trial for each
    /// seed, and prints what happened in it or which check has failed.
    /// </summary>
    public static int Run(Options options)
    {
        int first = options.Int("seed", 1), faults = 0;
        for (int seed = first; seed < first + options.Int("seeds", 1); seed++)
        {
            using var trial = new HostCommand(options, seed);
            try
            {
                trial.Play(options.Int("steps", 16));
                Console.WriteLine($"seed {seed}: {string.Join(", ", trial.eventCounts.Select(one => $"{one.Key} {one.Value}"))}");
            }
            catch (Exception e)
            {
                faults++;

                // Failed checks throw an InvalidOperationException. Its message says enough without the stack trace.
                Console.WriteLine($"seed {seed}: {(e is InvalidOperationException ? e.Message : e)}");
            }
        }
        Console.WriteLine(faults == 0 ? "All came back, each to their own garden." : $"{faults} faults");
        return faults == 0 ? 0 : 1;
    }

    void Play(int steps)
    {
        Arrive("Arash", "desktop", "laptop");
        Arrive("Bita", "desktop", "laptop");
        BackUp();

        // Clara comes after the backup, so the restored server doesn't know her. Her game stays open while Dana comes to that server.
        Arrive("Clara", "desktop");
        Restore();
        Arrive("Dana", "desktop");
        for (int step = 0; step < steps; step++)
            switch (chance.Next(11))
            {
                case 9 or 10 when computers.Count < MaxComputers:
                    Arrive(computers[chance.Next(computers.Count)].Player, $"computer-{computers.Count}");
                    CountEvent("further computers");
                    break;
                case 0: BackUp(); break;
                case 1 or 2: Restore(); break;
                case 3: MeetStrangers(); break;
                default: PlaySitting(computers[chance.Next(computers.Count)]); break;
            }
        Restore();

        // After two more sittings at each computer, all computers of a player must have the same garden.
        foreach (var computer in (IEnumerable<Computer>)[.. computers, .. computers]) PlaySitting(computer, plays: false);
        foreach (var computersOfPlayer in computers.GroupBy(computer => computer.Player))
        {
            // It must be the garden with the most progress. But signing out removes the garden from the computer. After that, the best
            // garden may exist only on the server, and a restored server has an older one.
            string player = computersOfPlayer.Key;
            int level = playersWhoSignedOut.Contains(player) ? computersOfPlayer.First().Level : HighestLevelOf(player);
            bool areAllEqual = computersOfPlayer.All(computer => computer.Level == level);
            Require($"{player}'s gardens are one, at the level that was reached", areAllEqual);
        }
    }

    int HighestLevelOf(string player) => highestLevels.GetValueOrDefault(player, StartingLevel);

    /// <summary>A player starts the game on these computers for the first time, and leaves it open.</summary>
    void Arrive(string player, params ReadOnlySpan<string> computerNames)
    {
        foreach (string name in computerNames)
        {
            computers.Add(new(player, Path.Combine(folder, $"{player}-{name}")));
            PlaySitting(computers[^1], mustStayOpen: true);
        }
    }

    void BackUp()
    {
        ServerProcess.Run(serverProgram, "--data", serverFolder, "--backup", Path.Combine(folder, $"backup-{++lastBackup}"));
        CountEvent("backups");
    }

    /// <summary>Plays a host who restores the server from a backup: mostly from the last one, sometimes from any.</summary>
    void Restore()
    {
        int number = chance.Next(3) > 0 ? lastBackup : chance.Next(lastBackup) + 1;
        string backup = Path.Combine(folder, $"backup-{number}");
        ReplaceServer(serverFolder, () =>
        {
            Directory.Delete(serverFolder, recursive: true);
            Directory.CreateDirectory(serverFolder);
            foreach (string file in Directory.GetFiles(backup)) File.Copy(file, Path.Combine(serverFolder, Path.GetFileName(file)));
        });
        CountEvent("restores");
    }

    /// <summary>A stranger's server runs at the same address for a while. Some players come to it without knowing.</summary>
    void MeetStrangers()
    {
        ReplaceServer(Path.Combine(folder, "strangers"));
        for (int sittings = chance.Next(1, 4); sittings > 0; sittings--) PlaySitting(computers[chance.Next(computers.Count)]);
        ReplaceServer(serverFolder);
        CountEvent("strangers");
    }

    /// <summary>Stops the server, and starts one with the data in the next folder at the same address.</summary>
    /// <param name="meanwhile">Called while no server runs.</param>
    void ReplaceServer(string nextFolder, Action? meanwhile = null)
    {
        string address = server.Address;
        server.Dispose();
        meanwhile?.Invoke();
        server = new(nextFolder, now, address, serverProgram);
        _ = server.Address;  // waits until the server is ready
    }

    /// <summary>
    /// The player sits down at this computer, goes on in the game that was left open or starts a new one, and wins some levels. If the game
    /// loads a garden from the server, it must be started again.
    /// </summary>
    /// <param name="plays">False: only signs in, checks the garden and quits.</param>
    /// <param name="mustStayOpen">True: the player leaves the game open. False: chance decides whether they do.</param>
    void PlaySitting(Computer computer, bool plays = true, bool mustStayOpen = false)
    {
        now = now.AddMinutes(20);
        bool mustStartAgain;
        do
        {
            var run = computer.OpenGame ??= StartGame(computer);
            bool isLeftOpen = PlayGame(run, computer, plays, mustStayOpen);
            if (isLeftOpen) return;
            mustStartAgain = IsRestarting(run);
            run.Dispose();
            computer.OpenGame = null;
        }
        while (mustStartAgain);
    }

    /// <summary>Starts the game on this computer, and checks that the player finds their own garden (saved progress).</summary>
    Run StartGame(Computer computer)
    {
        var run = new Run(new() { Seed = chance.Next(), StartsAt = now, Data = computer.Folder, Unseen = true });
        using var here = run.Enter();
        ServerAddresses.Current.Server = server.Address;
        Game.Prepare(run);
        TranslationUtil.SetEnglish();
        Quiet.StopGreetings(run);
        bool isNewSave = Stored.Text(OwnerKey) == null;
        if (isNewSave)
        {
            Stored.Set(OwnerKey, computer.Player);
            MainContainer.MetaInventory.LastLevel = StartingLevel;  // LastLevel is the level that the player has reached
        }
        StoryRehearsal.SkipTheOpening();
        run.Scenes.Open("Meta");
        Require($"{computer.Player} sees the map", run.PlayUntil(() => MetaContainer.MetaGameController is { IsMapInitialized: true }));
        CheckGarden(computer);
        return run;
    }

    /// <summary>
    /// The player signs in, wins some levels, and then quits the game or leaves it open, as people leave a program open overnight. The next
    /// sitting goes on with a game that was left open.
    /// </summary>
    /// <param name="plays">False: the player only signs in, and then quits the game.</param>
    /// <returns>True if the player has left the game open. False if it has ended, or must be started again.</returns>
    bool PlayGame(Run run, Computer computer, bool plays, bool mustStayOpen)
    {
        using var here = run.Enter();
        run.TellPaused(false);  // if the game was left open, it has been paused since then
        WaitUntilGardensMatch(run, computer);  // if the server has newer progress, the game loads it and restarts
        if (!IsRestarting(run) && !GoogleSignInPref.IsSignedIn) SignIn(run, computer);
        if (IsRestarting(run))
        {
            CountEvent("gardens taken");
            return false;
        }

        CheckGarden(computer);
        if (plays) WinLevels(computer);
        if (plays && chance.Next(4) == 0) SignOut(run, computer);

        run.TellPaused(true);  // the game now sends the progress to the server
        run.Play(1);
        bool isLeftOpen = plays && !IsRestarting(run) && (mustStayOpen || chance.Next(2) == 0);
        if (!isLeftOpen) run.TellQuitting();
        return isLeftOpen;
    }

    /// <summary>
    /// Waits until the game and the server have the same garden, or until the game restarts to load the server's garden. If the game asks
    /// which one to keep, the player answers.
    /// </summary>
    void WaitUntilGardensMatch(Run run, Computer computer)
    {
        Require($"{computer.Player}'s game is connected", run.PlayUntil(() => JwtUtility.IsConnected));
        for (int looks = 0; !IsRestarting(run); looks++)
        {
            // At least three looks, half a second apart: the game needs a moment until it asks the server.
            bool hasSettled = looks >= 3 && !Cloud.IsCheckingCloud && Cloud.NewerGarden == null;
            if (hasSettled) return;
            bool isInTime = looks < 60;  // half a minute
            Require($"{computer.Player} gets the newer garden or is asked", isInTime);
            if (!TryAnswerWhichGarden(run)) Popups.RemoveLastDialog();  // the question may be below another dialog
            run.PlayUntil(() => IsRestarting(run), atMost: .5);
        }
    }

    /// <summary>If the game asks which garden to keep, the player chooses the one with more progress.</summary>
    /// <returns>False if the game doesn't ask.</returns>
    bool TryAnswerWhichGarden(Run run)
    {
        if (Popups.Top is not TwoGardensPopup) return false;
        run.Play(1.1);  // the question ignores taps for a second
        var hand = new Hand(run);

        // The dialog shows the levels of both gardens. If it shows a higher level than the one here, the server's garden has that level.
        int levelHere = MainContainer.MetaInventory.LastLevel;
        var higherLevels = Enumerable.Range(levelHere + 1, 100);
        bool serverHasMoreProgress = higherLevels.Any(level => hand.Sees($"Level {level}"));
        hand.Tap(serverHasMoreProgress ? "keep there" : "keep here");
        CountEvent("questions");
        run.PlayUntil(() => IsRestarting(run), atMost: 1);
        return true;
    }

    /// <summary>
    /// Signs in. The server may have been restored from a backup that doesn't contain the account. Then the player creates it again.
    /// </summary>
    void SignIn(Run run, Computer computer)
    {
        // If the game was open while the server was restored, the first try fails, because the game still uses its old account.
        for (int tries = 0; !IsRestarting(run) && !GoogleSignInPref.IsSignedIn; tries++)
        {
            Require($"{computer.Player} is signed in after two tries", tries < 2);
            Popups.RemoveAllDialogs();
            run.Watch(Cloud.SignIn(), "the sign-in");
            run.Play(.6);
            if (Popups.Top is SignInPopup) EnterAccount(run, computer.Player);
            run.PlayUntil(() => IsRestarting(run) || GoogleSignInPref.IsSignedIn || Popups.Top is TwoGardensPopup or ErrorPopup);
            TryAnswerWhichGarden(run);  // the game restarts if the player chooses the garden on the server
        }
    }

    /// <summary>Types the name and the password. If the server doesn't know them, creates the account.</summary>
    void EnterAccount(Run run, string name)
    {
        var hand = new Hand(run);
        TypeIntoFields(name, Password);
        if (Popups.Top is not SignInPopup) return;
        hand.Tap("other way");  // creates an account instead of signing in
        TypeIntoFields("", "", Password);  // the first two fields still contain the name and the password
        CountEvent("new accounts");

        void TypeIntoFields(params ReadOnlySpan<string> words)
        {
            foreach (string word in words)
            {
                hand.Type(word);
                hand.Key(EditKey.Enter);  // activates the next field, or confirms the dialog if this is the last field
                run.Step();
            }
            run.Play(seconds: 2);  // in this time, the game gets the server's answer
        }
    }

    /// <summary>Checks that the garden belongs to this player, and that it hasn't lost any progress.</summary>
    void CheckGarden(Computer computer)
    {
        int level = MainContainer.MetaInventory.LastLevel;
        Require($"{computer.Player} finds their own garden, not {Stored.Text(OwnerKey)}'s", Stored.Text(OwnerKey) == computer.Player);
        Require($"{computer.Player}'s garden of level {computer.Level} is not replaced by one of level {level}", level >= computer.Level);
        computer.Level = level;
    }

    void WinLevels(Computer computer)
    {
        int level = MainContainer.MetaInventory.LastLevel + chance.Next(1, 6);
        MainContainer.MetaInventory.LastLevel = level;
        computer.Level = level;
        highestLevels[computer.Player] = Math.Max(HighestLevelOf(computer.Player), level);
    }

    /// <summary>Signs out. The game then starts again as for a new player, who signs in again.</summary>
    void SignOut(Run run, Computer computer)
    {
        // The game restarts if the player has signed out. Otherwise it asks a question or reports an error.
        bool HasGameReacted() => IsRestarting(run) || Popups.Top is TwoGardensPopup or YesNoPopup or ErrorPopup;

        Popups.RemoveAllDialogs();
        run.Watch(AccountPopup.SignOut(), "signing out");
        run.PlayUntil(HasGameReacted, atMost: 10);

        // If the server has a newer garden, the game may ask which garden to keep before it signs out.
        if (!IsRestarting(run) && TryAnswerWhichGarden(run)) run.PlayUntil(HasGameReacted, atMost: 10);
        if (!IsRestarting(run))
        {
            Popups.RemoveAllDialogs();  // signing out has failed, for example because the garden couldn't be uploaded
            return;
        }
        CountEvent("signed out");
        playersWhoSignedOut.Add(computer.Player);
        computer.Level = 1;
    }

    /// <summary>Whether the game has ended in order to be started again: it has another garden now, or the player has signed out.</summary>
    static bool IsRestarting(Run run) => run.Get<Restart>().IsRequested;

    void CountEvent(string what) => eventCounts[what] = eventCounts.GetValueOrDefault(what) + 1;

    static void Require(string what, bool isSo)
    {
        if (!isSo) throw new InvalidOperationException($"It is not so that {what}.");
    }

    public void Dispose()
    {
        foreach (var computer in computers) computer.OpenGame?.Dispose();
        server.Dispose();
        folder.Dispose();
    }
}
