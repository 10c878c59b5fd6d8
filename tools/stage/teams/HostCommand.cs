using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// A club's players, some at two computers, while their host backs the server up, kills it and puts older backups or a stranger's server in its place, in
/// any order. Some games stay open meanwhile. Nobody may find another's garden, and none may give way to one that is less far unless its player says so.
/// </summary>
sealed class HostCommand : IDisposable
{
    const string OwnerKey = "witness_owner", Password = "pomegranate";
    const int FirstLevel = 30, MostComputers = 10;

    /// <summary>A player's computer.</summary>
    sealed class Home(string player, string folder)
    {
        public string Player => player;
        public string Folder => folder;

        /// <summary>Where its garden was when it was last seen.</summary>
        public int Level { get; set; } = FirstLevel;

        /// <summary>Its game, if that was left open.</summary>
        public Run? Open { get; set; }
    }

    readonly TempFolder folder = new();
    readonly Options options;
    readonly Random chance;
    readonly string? program;
    readonly List<Home> homes = [];
    readonly SortedDictionary<string, int> happened = new(StringComparer.Ordinal);
    readonly string data;
    DateTimeOffset now;
    ServerProcess server;
    int backups;

    HostCommand(Options options, int seed)
    {
        (this.options, chance, now, program, data) = (options, new(seed), options.Now, options.Has("program") ? options.Text("program", "") : null, Path.Combine(folder, "server"));
        server = new(data, now, program: program);
    }

    static SaveSystemManager Cloud => MainContainer.SaveSystemManager;
    static PopupManager Popups => MainContainer.PopupManager;

    public static int Run(Options options)
    {
        int first = options.Int("seed", 1), faults = 0;
        for (int seed = first; seed < first + options.Int("seeds", 1); seed++)
        {
            using var club = new HostCommand(options, seed);
            try
            {
                club.Live(options.Int("steps", 16));
                Console.WriteLine($"seed {seed}: {string.Join(", ", club.happened.Select(one => $"{one.Key} {one.Value}"))}");
            }
            catch (Exception e)
            {
                faults++;
                Console.WriteLine($"seed {seed}: {(e is InvalidOperationException ? e.Message : e)}");
            }
        }
        Console.WriteLine(faults == 0 ? "All came back, each to their own garden." : $"{faults} faults");
        return Math.Sign(faults);
    }

    void Live(int steps)
    {
        Arrive("Arash", "desk", "lap");
        Arrive("Bita", "desk", "lap");
        BackUp();
        // No backup knows Clara yet, and that game stays open while another newcomer comes to the restored server.
        Arrive("Clara", "desk");
        Restore();
        Arrive("Dana", "desk");
        for (int step = 0; step < steps; step++)
            switch (chance.Next(11))
            {
                case 9 or 10 when homes.Count < MostComputers:
                    Arrive(homes[chance.Next(homes.Count)].Player, $"computer-{homes.Count}");
                    Happens("further computers");
                    break;
                case 0: BackUp(); break;
                case 1 or 2: Restore(); break;
                case 3: MeetStrangers(); break;
                default: Sit(homes[chance.Next(homes.Count)]); break;
            }
        Restore();
        foreach (var home in (IEnumerable<Home>)[.. homes, .. homes]) Sit(home, plays: false);
        foreach (var player in homes.GroupBy(home => home.Player))
        {
            // The only garden of a player who has signed out everywhere is the server's, and a restored one may be older.
            int level = haveSignedOut.Contains(player.Key) ? player.First().Level : BestOf(player.Key);
            Require($"{player.Key}'s gardens are one, at the level that was reached", player.All(home => home.Level == level));
        }
    }

    readonly HashSet<string> haveSignedOut = [];
    readonly Dictionary<string, int> best = [];
    int BestOf(string player) => best.GetValueOrDefault(player, FirstLevel);

    void Arrive(string player, params ReadOnlySpan<string> computers)
    {
        foreach (string computer in computers)
        {
            homes.Add(new(player, Path.Combine(folder, $"{player}-{computer}")));
            Sit(homes[^1], staysOpen: true);
        }
    }

    void BackUp()
    {
        ServerProcess.Run(program, "--data", data, "--backup", Path.Combine(folder, $"backup-{++backups}"));
        Happens("backups");
    }

    /// <summary>Any of the backups, the last one most of the time.</summary>
    void Restore()
    {
        string backup = Path.Combine(folder, $"backup-{(chance.Next(3) > 0 ? backups : chance.Next(backups) + 1)}");
        Exchange(data, () =>
        {
            Directory.Delete(data, recursive: true);
            Directory.CreateDirectory(data);
            foreach (string file in Directory.GetFiles(backup)) File.Copy(file, Path.Combine(data, Path.GetFileName(file)));
        });
        Happens("restores");
    }

    /// <summary>Somebody starts a server of their own at the club's address, and some come to it unawares.</summary>
    void MeetStrangers()
    {
        Exchange(Path.Combine(folder, "strangers"));
        for (int visits = chance.Next(1, 4); visits > 0; visits--) Sit(homes[chance.Next(homes.Count)]);
        Exchange(data);
        Happens("strangers");
    }

    void Exchange(string nextData, Action? meanwhile = null)
    {
        string address = server.Address;
        server.Dispose();
        meanwhile?.Invoke();
        server = new(nextData, now, address, program);
        _ = server.Address;
    }

    /// <summary>Plays on for some levels, in a game that was left open or in a new one. Where another garden comes the game begins anew.</summary>
    void Sit(Home home, bool plays = true, bool staysOpen = false)
    {
        now = now.AddMinutes(20);
        do
        {
            var run = home.Open ??= Start(home);
            using (run.Enter())
            {
                run.TellPaused(false);
                Settle(run, home);
                if (!HasEnded(run) && !GoogleSignInPref.IsSignedIn) SignIn(run, home);
                if (!HasEnded(run))
                {
                    Look(home);
                    if (plays) best[home.Player] = Math.Max(BestOf(home.Player), home.Level = MainContainer.MetaInventory.LastLevel += chance.Next(1, 6));
                    if (plays && chance.Next(4) == 0) SignOut(run, home);
                    run.TellPaused(true);
                    run.Play(1);
                    if (plays && !HasEnded(run) && (staysOpen || chance.Next(2) == 0)) return;
                    run.TellQuitting();
                }
            }
            bool goesOn = HasEnded(run);
            if (goesOn) Happens("gardens taken");
            run.Dispose();
            home.Open = null;
            if (!goesOn) return;
        }
        while (true);
    }

    /// <summary>The game then begins anew, without a garden. The next visit signs in again.</summary>
    void SignOut(Run run, Home home)
    {
        bool HasAnswered() => HasEnded(run) || Popups.Top is TwoGardensPopup or YesNoPopup or ErrorPopup;

        Popups.RemoveAllDialogs();
        run.Watch(AccountPopup.SignOut(), "signing out");
        run.PlayUntil(HasAnswered, 10);
        if (!HasEnded(run) && Answer(run)) run.PlayUntil(HasAnswered, 10);
        if (!HasEnded(run))
        {
            Popups.RemoveAllDialogs();
            return;
        }
        Happens("signed out");
        haveSignedOut.Add(home.Player);
        home.Level = 1;
    }

    Run Start(Home home)
    {
        var run = new Run(new() { Seed = chance.Next(), StartsAt = now, Data = home.Folder, Unseen = true });
        using var here = run.Enter();
        ServerAddresses.Current.Server = server.Address;
        Game.Prepare(run);
        TranslationUtil.SetEnglish();
        Quiet.All(run);
        if (Stored.Text(OwnerKey) == null)
        {
            Stored.Set(OwnerKey, home.Player);
            MainContainer.MetaInventory.LastLevel = FirstLevel;
        }
        StoryRehearsal.SkipTheOpening();
        run.Scenes.Open("Meta");
        Require($"{home.Player} sees the map", run.PlayUntil(() => MetaContainer.MetaGameController is { IsMapInitialized: true }));
        Look(home);
        return run;
    }

    /// <summary>Until the game and its server agree, or the player has said which garden stays.</summary>
    void Settle(Run run, Home home)
    {
        Require($"{home.Player}'s game is connected", run.PlayUntil(() => JwtUtility.IsConnected));
        for (int looks = 0; !HasEnded(run) && (looks < 3 || Cloud.IsCheckingCloud || Cloud.NewerGarden != null); looks++)
        {
            Require($"{home.Player} gets the newer garden or is asked", looks < 60);
            if (!Answer(run)) Popups.RemoveLastDialog();  // what lies below may be the question
            run.PlayUntil(() => HasEnded(run), .5);
        }
    }

    /// <summary>They keep the garden that is further on.</summary>
    bool Answer(Run run)
    {
        if (Popups.Top is not TwoGardensPopup) return false;
        var hand = new Hand(run);
        int here = MainContainer.MetaInventory.LastLevel;
        bool isFurtherThere = Enumerable.Range(here + 1, 100).Any(level => hand.Sees($"Level {level}"));
        hand.Tap(isFurtherThere ? "keep there" : "keep here");
        Happens("questions");
        run.PlayUntil(() => HasEnded(run), 1);
        return true;
    }

    /// <summary>
    /// Also again, where a restored server has never heard of the account. A game that was open meanwhile first tries with what it knows, and says that it
    /// didn't work.
    /// </summary>
    void SignIn(Run run, Home home)
    {
        for (int tries = 0; !HasEnded(run) && !GoogleSignInPref.IsSignedIn; tries++)
        {
            Require($"{home.Player} is signed in after two tries", tries < 2);
            Popups.RemoveAllDialogs();
            run.Watch(Cloud.SignIn(), "the sign-in");
            run.Play(.6);
            if (Popups.Top is SignInPopup) SayWho(run, home.Player);
            run.PlayUntil(() => HasEnded(run) || GoogleSignInPref.IsSignedIn || Popups.Top is TwoGardensPopup or ErrorPopup);
            Answer(run);
        }
    }

    void SayWho(Run run, string name)
    {
        var hand = new Hand(run);
        Enter(name, Password);
        if (Popups.Top is not SignInPopup) return;
        hand.Tap("other way");
        Enter("", "", Password);  // what was typed stays
        Happens("new accounts");

        void Enter(params ReadOnlySpan<string> words)
        {
            foreach (string word in words)
            {
                hand.Type(word);
                hand.Key(EditKey.Enter);
                run.Step();
            }
            run.Play(2);
        }
    }

    static bool HasEnded(Run run) => run.Get<Restart>().IsRequested;

    void Look(Home home)
    {
        int level = MainContainer.MetaInventory.LastLevel;
        Require($"{home.Player} finds their own garden, not {Stored.Text(OwnerKey)}'s", Stored.Text(OwnerKey) == home.Player);
        Require($"{home.Player}'s garden of level {home.Level} is not replaced by one of level {level}", level >= home.Level);
        home.Level = level;
    }

    void Happens(string what) => happened[what] = happened.GetValueOrDefault(what) + 1;

    static void Require(string what, bool isSo)
    {
        if (!isSo) throw new InvalidOperationException($"It is not so that {what}.");
    }

    public void Dispose()
    {
        foreach (var home in homes) home.Open?.Dispose();
        server.Dispose();
        folder.Dispose();
    }
}
