using System.Text.RegularExpressions;
using Wemble.Clan;
using Wemble.Gifts;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// Five players who found teams, join, talk, ask for hearts, give and collect them, leave and are thrown out, all at once and by chance. Their clocks jump by
/// minutes to decades; only that of the server is right, which is started anew and restored from backups meanwhile. Each heart and coin must come once.
/// </summary>
sealed partial class TeamClocks : IDisposable
{
    const int StartingCoins = 100_000, Frame = 60, MostTries = 4;
    const double MostMinutes = 3, MostMinutesAway = 5.7;  // powers of ten

    static readonly string[] wishes =
    [
        "teams,tab-chat,ask for hearts", "teams,tab-chat,ask for hearts", "teams,tab-chat,ask for hearts", "inbox,collect,collect", "inbox,collect",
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
        public Queue<string> Wishes { get; } = [];
        public int Tries { get; set; }
        public TimeSpan AheadBy { get; set; }
        public Run? Game { get; set; }
        public string Device { get; set; } = "";
        public int HeartsTaken { get; set; }
    }

    /// <summary>What the server has done for a player, also if a backup has forgotten it since.</summary>
    sealed record Deed(string Device, string Kind, string About);

    readonly TempFolder folder = new();
    readonly Clock right = new(new RunSetup().StartsAt, TimeZoneInfo.Utc);
    readonly List<Deed> deeds = [];
    readonly List<string> faults = [];
    readonly Random chance;
    readonly Player[] players;
    World? server;
    int backups;

    TeamClocks(int seed) =>
        (chance, players) = (new(seed), [.. ((string[])["Sara", "Bita", "Kian", "Mina", "Dara"]).Select(name => new Player(name, Path.Combine(folder, name)))]);

    string Data => Path.Combine(folder, "server");
    string Backup(int number) => Path.Combine(folder, $"backup-{number}");

    public static int Run(Options options)
    {
        int first = options.Int("seed", 1), faults = 0;
        for (int seed = first; seed < first + options.Int("clocks", 1); seed++)
        {
            using var club = new TeamClocks(seed);
            club.Live(options.Int("rounds", 30));
            club.faults.ForEach(fault => Console.WriteLine($"seed {seed}, {fault}"));
            Console.WriteLine($"seed {seed}: {club.deeds.Count(deed => deed.Kind == "gave")} hearts given by players, {club.players.Sum(player => player.HeartsTaken)} taken by them, {club.faults.Count} faults");
            faults += club.faults.Count;
        }
        return Math.Sign(faults);
    }

    void Live(int rounds)
    {
        StartServer();
        foreach (var player in players) Start(player);
        BackUp();
        for (int round = 0; round < rounds; round++)
        {
            Pass(TimeSpan.FromMinutes(Math.Pow(10, chance.NextDouble() * (chance.Next(10) == 0 ? MostMinutesAway : MostMinutes))));
            if (chance.Next(8) == 0) BackUp();
            if (chance.Next(8) == 0) Restart(restores: chance.Next(2) == 0);
            foreach (var player in players.Where(_ => chance.Next(6) == 0)) StartAnew(player);
            server!.Faults.Add(new("") { Share = chance.Next(3) == 0 ? .3 : 0, LateSeconds = chance.NextDouble() * 2, LosesReply = chance.Next(3) == 0 });
            Romp();
            server.Faults.Clear();
            Play(4 * Frame);
            foreach (var player in players) In(player, () => Look(player));
            NoteDeeds();
            foreach (var player in players) In(player, () => DoTheAccounts(player));
        }
    }

    void StartServer()
    {
        server = World.Open(Data, right);
        server.Log = faults.Add;
        server.Do(db => db.Script("""
            create temp table deeds (device text, kind text, about text);
            create temp trigger gave after insert on main.team_gifts begin insert into deeds select device, 'gave', '' from players where id = new.donor; end;
            create temp trigger took after delete on main.team_lives begin insert into deeds select device, 'took', old.bucket || old.donor from players where id = old.player; end;
            create temp trigger founded after insert on main.teams begin insert into deeds select device, 'founded', '' from players where id = new.founder; end
            """));
    }

    void NoteDeeds() => server!.Do(db =>
    {
        deeds.AddRange(db.All<Deed>($"select device, kind, about from deeds"));
        db.Run($"delete from deeds");
    });

    void BackUp() => World.BackUp(Data, Backup(++backups));

    /// <summary>The games go on meanwhile. A collection that never arrived counts as done where the backup doesn't know those hearts: they were given.</summary>
    void Restart(bool restores)
    {
        NoteDeeds();
        deeds.AddRange(server!.Do(db => db.All<Deed>($"select device, 'waited', bucket || donor from team_lives join players on players.id = player")));
        server.Dispose();
        server = null;
        Romp();
        StartAnew(players[chance.Next(players.Length)]);
        if (restores)
            foreach (string file in Directory.GetFiles(Backup(chance.Next(backups) + 1))) File.Copy(file, Path.Combine(Data, Path.GetFileName(file)), overwrite: true);
        StartServer();
    }

    void Start(Player player)
    {
        var run = player.Game = new Run(new() { Seed = chance.Next(), StartsAt = right.Utc + player.AheadBy, Data = player.Folder, Unseen = true });
        using var here = run.Enter();
        run.Get<Web>().SetBuiltInServer(new InnerDoor(() => Task.FromResult(server ?? throw new IOException("It is stopped.")), run.Clock) { AnswersAtOnce = true });
        WelcomeBackRewardData.LastLogOutTime = run.Clock.Utc;
        var stock = MainContainer.MetaInventory;
        if (player.Device == "") (ClanPrefs.HasReceivedTeamJoiningReward, stock.CurrentCoin) = (true, StartingCoins);
        player.Device = World.Hash(run.Get<Device>().Id);
        // Hearts come from the team alone, and there is always room for them.
        (MainContainer.GameEconomyConfig.TimeToRefill, stock.Heart) = (0, 0);
        stock.AnyHeartStateUpdated += () =>
        {
            player.HeartsTaken += stock.Heart;
            if (stock.Heart > 0) stock.Heart = 0;
        };
        _ = new TeamPlayer(run, player.Name);
    }

    void StartAnew(Player player)
    {
        using (player.Game!.Enter())
        {
            if (chance.Next(2) == 0) player.Game.TellQuitting();
            else player.Game.Get<Prefs>().CutOff();
        }
        player.Game.Dispose();
        Start(player);
    }

    void Pass(TimeSpan time)
    {
        right.Shift(time);
        foreach (var player in players) player.Game!.Clock.Shift(time);
    }

    /// <summary>By whole days, as people mistype them, or by anything; or it is set right.</summary>
    void Jump(Player player)
    {
        var before = player.AheadBy;
        int sign = chance.Next(2) * 2 - 1;
        player.AheadBy = chance.Next(3) switch
        {
            0 => default,
            1 => TimeSpan.FromDays(sign * chance.GetItems([1, 7, 365, 56 * 365], 1)[0]),
            _ => TimeSpan.FromMinutes(sign * Math.Pow(10, 1 + 5 * chance.NextDouble())),
        };
        player.Game!.Clock.Shift(player.AheadBy - before);
    }

    void Play(int frames)
    {
        for (; frames > 0; frames--)
        {
            right.Shift(TimeSpan.FromSeconds(1.0 / Frame));
            foreach (var player in players) player.Game!.Play(1.0 / Frame);
        }
    }

    /// <summary>All at once, each at their own pace.</summary>
    void Romp()
    {
        for (int frames = chance.Next(200, 600); frames > 0; frames--)
        {
            Play(1);
            foreach (var player in players.Where(_ => chance.Next(10) == 0)) In(player, () => Act(player));
        }
    }

    /// <summary>What can't be tapped is tried again a little later, and then given up.</summary>
    void Act(Player player)
    {
        if (chance.Next(80) == 0) Jump(player);
        if (player.Wishes.Count == 0)
            foreach (string word in wishes[chance.Next(wishes.Length)].Split(',')) player.Wishes.Enqueue(word);
        if (!Try(player, player.Wishes.Peek()) && ++player.Tries < MostTries) return;
        player.Wishes.Dequeue();
        player.Tries = 0;
    }

    static bool Try(Player player, string wish)
    {
        var (hand, popups) = (new Hand(player.Game!), MainContainer.PopupManager);
        if (wish.StartsWith("type ", StringComparison.Ordinal) && wish != "type on")
        {
            hand.TypeAnew(wish[5..]);
            return true;
        }
        if (wish is not ("teams" or "inbox")) return hand.TryTap(wish);
        if (popups.Top is LoadingPopup) return false;
        popups.RemoveAllDialogs();
        if (wish == "teams") return hand.TryTap(wish);
        ClanPopup.Show<TaskInboxPopup>(TaskInboxPopup.Path).TryToChangeTab(InboxTabsState.InboxMessageTab);
        return true;
    }

    static void In(Player player, Action act)
    {
        using var here = player.Game!.Enter();
        act();
    }

    /// <summary>Opens the chat anew, at the second try where the game has to connect first, and reads all that stands there.</summary>
    void Look(Player player)
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        for (int tries = 0; tries < 20 && MainContainer.PopupManager.Top is not ClanGamePopup; tries++, Play(Frame)) Try(player, "teams");
        new Hand(player.Game!).TryTap("tab-chat");
        ClanContainer.Current.FetchInboxRows();
        Play(Frame);
        var dialog = MainContainer.PopupManager.Top as ClanGamePopup;
        Require(player, "the teams open", dialog != null);
        foreach (var label in dialog?.Object.FindAllBelow<Label>() ?? []) Require(player, $"'{label.Text}' is a time that people say", !Absurd().IsMatch(label.Text));
        var (models, now) = (ClanController.Current.Models, right.Utc);
        double wait = Seconds(At($"select next_ask from clan_profiles where player = {long.Parse(models.Me.ID)}") - now);
        double waitHere = Seconds(ClanLifeRequestTimeLocalStorage.EndTime - player.Game!.Clock.Utc);
        Require(player, $"they wait {wait:0} seconds, not {waitHere:0}", Math.Abs(wait - waitHere) < 6);
        var said = (models.Chat ?? []).Select(message => At($"select at from team_chat where id = {long.Parse(message.ID)}")).Where(at => at != default).Prepend(now).ToList();
        Require(player, "the chat is in order and ends now", said.SequenceEqual(said.OrderDescending()));
        if (models.MyTeam == null) return;
        player.Game.Play(() => ClanController.Current.Teams.RefreshTeamMembers(models.MyTeam));
        foreach (var member in models.MyTeam.Members!.Where(member => Array.Exists(players, other => other.Name == member.ProfileName)))
            Require(player, $"{member.ProfileName} is online", member.IsOnline);
    }

    static double Seconds(TimeSpan left) => Math.Max(0, left.TotalSeconds);

    DateTimeOffset At(FormattableString sql) => server!.Do(db => db.One<DateTimeOffset>(sql));

    void DoTheAccounts(Player player)
    {
        string[] Own(params string[] kinds) => [.. deeds.Where(deed => deed.Device == player.Device && kinds.Contains(deed.Kind)).Select(deed => deed.About)];
        int coins = StartingCoins + Own("gave").Length * ClanConfig.Hearts.CoinRewardOfHelp - Own("founded").Length * ClanConfig.Teams.CreateTeamCoinCost;
        Require(player, $"they have {coins} coins, not {MainContainer.MetaInventory.CurrentCoin}", coins == MainContainer.MetaInventory.CurrentCoin);
        int least = Own("took").Distinct().Count(), most = Own("took", "waited").Distinct().Count();
        Require(player, $"they have taken {least} to {most} hearts, not {player.HeartsTaken}", player.HeartsTaken >= least && player.HeartsTaken <= most);
    }

    void Require(Player player, string what, bool isSo)
    {
        if (!isSo) faults.Add($"{right.Utc:yyyy-MM-dd HH:mm}, {player.Name}, whose clock is ahead by {player.AheadBy}: it is not so that {what}");
    }

    [GeneratedRegex(@"-\d|[1-9]\d:\d\d:\d\d|0[7-9]:\d\d:\d\d|\d days")]
    private static partial Regex Absurd();

    public void Dispose()
    {
        foreach (var player in players) player.Game?.Dispose();
        server?.Dispose();
        folder.Dispose();
    }
}
