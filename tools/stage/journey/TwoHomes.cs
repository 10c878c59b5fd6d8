using System.Text.Json.Nodes;
using Wemble.AdsAnalytics;
using Wemble.DevTools;
using Wemble.Gifts;
using Wemble.Inventory;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Offers;
using Wemble.Online;
using Wemble.Passes;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// One player at two computers and two servers. They play, earn and pay wherever they are, sign out and in; requests fail, saves are damaged,
/// and the game is killed. Wherever one garden takes the place of another it must be whole, value by value, and hold all that was paid for once.
/// </summary>
sealed class TwoHomes : IDisposable
{
    const string AccountName = "Shirin", Password = "pomegranate", OtherServer = "http://127.0.0.1:7350", Upload = "player/update/data";
    const int FirstLevel = 40;

    // Kept in the garden itself, in the frame of the gain: whichever is chosen brings its own accounts along.
    const string CoinsKey = "witness_coins", PurchasesKey = "witness_purchases";

    // Set when the card of a new task has flown to its button, which may be after the upload. Nothing hangs on it.
    const string TaskMark = "0 task_has_notif";

    sealed class Home(string folder)
    {
        public string Folder => folder;

        /// <summary>The garden that has come here, and that the next start must find. Null: none has.</summary>
        public Dictionary<string, object>? Taken { get; set; }

        /// <summary>The purchases that must be in the garden here.</summary>
        public HashSet<string> Paid { get; } = [];
    }

    readonly TempFolder folder = new();
    readonly Options options;
    readonly Random chance;
    readonly TimeZoneInfo zone;
    readonly Home[] homes;
    readonly World[] servers;
    readonly HashSet<World> accounts = [];
    readonly Till till = new();
    readonly SortedDictionary<string, int> happened = new(StringComparer.Ordinal);
    DateTimeOffset now;
    bool isQuiet, hasEnded;

    // Of the present sitting.
    string place = "";
    Dictionary<string, object> last = [];
    Run run = null!;
    Home home = null!;
    World server = null!;

    TwoHomes(Options options, int seed)
    {
        (this.options, chance, now, zone) = (options, new(seed), options.Now, TimeZoneInfo.FindSystemTimeZoneById(options.Text("zone", "UTC")));
        homes = [.. Enumerable.Range(1, Math.Max(1, options.Int("homes", 2))).Select(number => new Home(Path.Combine(folder, $"{number}")))];
        servers = [World.Simulated(new Clock(now, zone), seed), World.Simulated(new Clock(now, zone), seed)];
    }

    static PopupManager? Popups => MainContainer.PopupManager;
    static SaveSystemManager Cloud => MainContainer.SaveSystemManager;
    bool HasEnded => run.Get<Restart>().IsRequested;

    /// <summary>One seed after the other.</summary>
    public static int Run(Options options)
    {
        int first = options.Int("seed", 1), faults = 0;
        for (int seed = first; seed < first + options.Int("seeds", 1); seed++)
        {
            using var life = new TwoHomes(options, seed);
            try
            {
                life.Play(options.Int("days", 30));
                Console.WriteLine($"seed {seed}: {string.Join(", ", life.happened.Select(one => $"{one.Key} {one.Value}"))}");
            }
            catch (Exception e)
            {
                faults++;
                Console.WriteLine($"seed {seed}, {life.place}: {(e is InvalidOperationException ? e.Message : e)}");
            }
        }
        Console.WriteLine(faults == 0 ? "Each garden that was chosen was whole, nothing paid is missing, nothing came twice." : $"{faults} faults");
        return Math.Sign(faults);
    }

    void Play(int days)
    {
        for (int day = 1; day <= days; day++) Live(day, chance.Next(homes.Length), day == 1 || chance.Next(4) > 0 ? 0 : 1);
        // In the end all gardens become one.
        isQuiet = true;
        Live(++days, 0, 0);
        for (int at = 0; at < homes.Length; at++) Live(++days, at, 1);
        Require("purchases", till.Paid.Count, Purchases(last).Length);
    }

    /// <summary>A game that has taken another garden, or signed out, begins anew.</summary>
    void Live(int day, int at, int of)
    {
        do Start(day, at, of);
        while (hasEnded);
        now = now.AddDays(1);
    }

    void Start(int day, int at, int of)
    {
        (home, server, place) = (homes[at], servers[of], $"day {day} at home {at + 1} and server {of + 1}");
        using var run = this.run = new Run(new() { Seed = chance.Next(), Data = home.Folder, StartsAt = now, Zone = zone, Strict = true, Unseen = true });
        using var here = run.Enter();
        Prepare(day);
        if (of > 0)
        {
            ServerAddresses.Current.Server = OtherServer;
            run.Get<Web>().ReplaceNetwork(new InnerDoor(server, run.Clock));
        }
        run.Scenes.Open("Splash");
        Sit(day);
        now = run.Clock.Utc;
        hasEnded = HasEnded;
        if (hasEnded) return;
        last = GardenNow;
        CheckAccounts();
        Require("purchases missing", "", string.Join(' ', home.Paid.Except(Purchases(last)).Except(run.Get<OrderJournal>().OpenOrders.Select(order => order.Id))));
        if (isQuiet || chance.Next(3) > 0) run.TellQuitting();
        else Kill();
    }

    void Prepare(int day)
    {
        var found = StoredValue.ReadAll(run);
        run.Get<OwedRewards>().Credited += (source, reward) => Count(reward.Type == RewardType.Coin && source == null ? reward.Value : 0);
        run.Get<ResourceJournal>().Added += e => Count(e.Currency != Currencies.Coin ? 0 : e.IsSource ? e.Amount : -e.Amount);
        Game.Prepare(run);
        if (home.Taken is { } taken) Compare(taken, GardenOf(found));
        home.Taken = null;
        run.WithServer(server);
        if (options.Language == "en") TranslationUtil.SetEnglish();
        till.Reopen();
        run.Get<OrderJournal>().OrderSettled += sale =>
        {
            Stored.Set(PurchasesKey, $"{Stored.Text(PurchasesKey)} {sale.Order!.Id}".Trim());
            home.Paid.Add(sale.Order.Id);
            Happens($"sales: {sale.Model.Seller}");
        };
        StoryRehearsal.SkipTheOpening();
        if (day == 1) MainContainer.MetaInventory.LastLevel = FirstLevel;
        CheckAccounts();
        server.Faults.Clear();
        if (!isQuiet && chance.Next(3) == 0) server.Faults.Add(new(Upload) { Share = .5, Status = chance.Next(2) == 0 ? 500 : null, LosesReply = true });
        server.Faults.Add(new(Upload) { LateSeconds = .3 });
    }

    static void Count(int coins)
    {
        if (coins != 0) Stored.Set(CoinsKey, Stored.Int(CoinsKey) + coins);
    }

    void Sit(int day)
    {
        var traveller = new Traveller(run) { StopsAtLevel = MainContainer.MetaInventory.LastLevel + chance.Next(2), FetchesGifts = true, FollowsStory = true, OpensIcons = chance.Next(3) == 0, Buys = !isQuiet };
        Travel(() => StartGate.CanLoadGame && run.Scenes.Active == "Meta");
        if (!HasEnded && !GoogleSignInPref.IsSignedIn && (isQuiet || day == 1 || chance.Next(3) > 0)) SignIn();
        if (!HasEnded && !isQuiet && chance.Next(2) == 0) Buy();
        double end = run.Clock.Time + chance.Next(5, chance.Next(4) == 0 ? 60 : 15);
        Travel(() => run.Clock.Time >= end && !(isQuiet && Cloud.NewerGarden != null));
        // While a scene plays nobody gets to the settings.
        if (!HasEnded && !isQuiet && GoogleSignInPref.IsSignedIn && !MetaContainer.MetaStateModel.IsMetaRunningTask && chance.Next(6) == 0) SignOut();
        else if (HasEnded) Expect(GardenAt(server));

        void Travel(Func<bool> isThere)
        {
            while (!HasEnded && !isThere())
            {
                traveller.PlayUntil(() => isThere() || Popups?.Top is TwoGardensPopup);
                AnswerQuestion();
            }
        }
    }

    void Expect(Dictionary<string, object> garden)
    {
        Happens("gardens taken");
        home.Taken = garden;
        home.Paid.UnionWith(Purchases(garden));
    }

    /// <summary>Which garden they keep, if asked. Now and then they close the question.</summary>
    void AnswerQuestion()
    {
        if (HasEnded || Popups?.Top is not TwoGardensPopup) return;
        string answer = chance.Next(isQuiet ? 2 : 3) switch { 0 => "keep here", 1 => "keep there", _ => "close" };
        Happens(answer);
        if (answer == "close") Popups.RemoveAllDialogs();
        else
        {
            home.Paid.UnionWith(Purchases(GardenAt(server)));
            new Hand(run).Tap(answer);
        }
        Wait(1);
    }

    void SignIn()
    {
        Popups!.RemoveAllDialogs();
        if (!JwtUtility.IsConnected) return;
        var hand = new Hand(run);
        run.Watch(Cloud.SignIn(), "the sign-in");
        Wait(.6);
        bool isNew = accounts.Add(server);
        if (isNew) hand.Tap("other way");
        Wait(.6);
        foreach (string typed in isNew ? [AccountName, Password, Password] : (string[])[AccountName, Password])
        {
            hand.Type(typed);
            hand.Key(EditKey.Enter);
            run.Step();
        }
        Wait(3);
        Happens("sign-ins");
        AnswerQuestion();
        if (!HasEnded) Popups.RemoveAllDialogs();
    }

    /// <summary>The server must hold what is erased here. Now and then the game is killed meanwhile.</summary>
    void SignOut()
    {
        // Nobody gets to their account in a level that has just begun, nor in a scene, which goes on meanwhile.
        if (run.Scenes.Active != "Meta" || MetaContainer.ScenarioPlayer is { IsBusy: true }) return;
        Popups!.RemoveAllDialogs();
        Dictionary<string, object> erased = [];
        run.Get<CloudSockets>().BeforeGardenErased.Add(FeaturesType.Story, _ => erased = GardenNow);
        var leaving = Cloud.TryToSignOut();
        if (chance.Next(4) == 0) Wait(chance.NextDouble());
        else run.PlayUntil(() => HasEnded || leaving.IsCompleted);
        if (!HasEnded) return;
        Happens("sign-outs");
        Compare(erased, GardenAt(server));
        home.Paid.Clear();
    }

    /// <summary>Coins, the card of thirty days, or a golden ticket.</summary>
    void Buy()
    {
        Popups!.RemoveAllDialogs();
        till.LosesAnswers = chance.Next(4) == 0;
        switch (chance.Next(3))
        {
            case 0: MainContainer.PurchaseHandler!.Purchase(Shop.Catalogue.LoadCurrent().Singles[0].ToPurchase(), sale => sale.Debt.CreditAll(), null); break;
            case 1: SubscriptionCardPopup.Show(); break;
            default: Popups.ShowDialog<SeasonPassVipPopup>(SeasonPassVipPopup.Path); break;
        }
        Wait(.6);
        if (!HasEnded) new Hand(run).TryTap("buy");
        Wait(chance.NextDouble());
    }

    void Kill()
    {
        run.Get<Prefs>().CutOff();
        Happens("kills");
        if (chance.Next(3) > 0) return;
        File.Delete(Path.Combine(home.Folder, "wemble.save-wal"));
        File.WriteAllBytes(Path.Combine(home.Folder, "wemble.save"), new byte[3000]);
        Happens("damaged saves");
    }

    /// <summary>A game that begins anew ends in that very frame.</summary>
    void Wait(double seconds) => run.PlayUntil(() => HasEnded, seconds);

    void Happens(string what) => happened[what] = happened.GetValueOrDefault(what) + 1;

    Dictionary<string, object> GardenNow => GardenOf(StoredValue.ReadAll(run));

    /// <summary>By shelf and name, without what belongs to the computer.</summary>
    Dictionary<string, object> GardenOf(IEnumerable<StoredValue> values) =>
        values.Where(value => value.Shelf < 2 && !run.Get<CloudSockets>().IsExcludedFromGarden(value.Name)).ToDictionary(value => $"{value.Shelf} {value.Name}", value => value.Held);

    static Dictionary<string, object> GardenAt(World server)
    {
        string payload = server.Do(db => db.One<string>($"select data from saves"))!;
        var garden = StoredJson.Read<GardenDataMarshal>(JsonNode.Parse(payload)![nameof(GardenDataMarshal)]!.ToJsonString())!;
        return new[] { garden.Plain, garden.Encrypted }.Index().SelectMany(shelf => new System.Collections.IDictionary[] { shelf.Item.Texts, shelf.Item.Whole, shelf.Item.Fractions }
            .SelectMany(kind => kind.Keys.Cast<string>().Select(name => ($"{shelf.Index} {name}", kind[name]!)))).ToDictionary();
    }

    static string[] Purchases(Dictionary<string, object> garden) => $"{garden.GetValueOrDefault($"0 {PurchasesKey}")}".Split(' ', StringSplitOptions.RemoveEmptyEntries);

    void CheckAccounts()
    {
        Require("coins", MainContainer.GameEconomyConfig.DefaultCoin + Stored.Int(CoinsKey), MainContainer.MetaInventory.CurrentCoin);
        string[] purchases = Purchases(GardenNow);
        Require("purchases", string.Join(' ', purchases.Distinct()), string.Join(' ', purchases));
        int days = (int)Math.Ceiling((run.Clock.Utc - options.Now).TotalDays) + 1;
        Require("daily gifts", Math.Min(days, DailyRewardData.Time), DailyRewardData.Time);
    }

    void Require<T>(string what, T expected, T found)
    {
        if (!Equals(expected, found)) throw new InvalidOperationException($"wrong {what}: there should be '{expected}', there are '{found}'.");
    }

    void Compare(Dictionary<string, object> garden, Dictionary<string, object> found)
    {
        string[] wrong = [.. garden.Keys.Union(found.Keys).Where(name => name != TaskMark && !Equals(garden.GetValueOrDefault(name), found.GetValueOrDefault(name)))
            .Select(name => $"\n    {name}: {found.GetValueOrDefault(name) ?? "nothing"} instead of {garden.GetValueOrDefault(name) ?? "nothing"}")];
        if (wrong.Length > 0) throw new InvalidOperationException($"the garden is not the one that was chosen:{string.Concat(wrong)}");
    }

    public void Dispose()
    {
        foreach (var server in servers) server.Dispose();
        folder.Dispose();
    }
}
