using System.Text.Json.Nodes;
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
/// One player uses several computers and two servers: plays, earns and pays on each, signs in and out. Meanwhile requests fail, saves are
/// damaged and the game is killed. Each computer and each server has a garden, which is the player's saved progress. When a garden replaces
/// another one on a computer, every value of it must have arrived, and it must contain each purchase exactly once.
/// </summary>
sealed class TwoHomes : IDisposable
{
    const string AccountName = "Shirin", Password = "pomegranate";
    const string SecondServerAddress = "http://127.0.0.1:7350", UploadPath = "player/update/data";
    const int FirstLevel = 40;

    // The coins that the player has gained since the start, minus the spent ones, and the purchases. Each garden contains its own numbers:
    // they are saved in the same frame as the gain, so they stay correct whichever garden the player chooses.
    const string GainsMinusExpensesKey = "witness_coins", PurchasesKey = "witness_purchases";

    // This value may differ between a garden and its upload, because it is set at the end of an animation. Nothing depends on it.
    const string NewTaskMark = "0 task_has_notif";

    /// <summary>One of the player's computers. The saved progress on a computer is called its garden.</summary>
    sealed class Computer(string folder)
    {
        public string Folder => folder;

        /// <summary>
        /// The garden that this computer must have at the next start, because the game has just taken it from the server. Otherwise null.
        /// </summary>
        public Dictionary<string, object>? GardenAtNextStart { get; set; }

        /// <summary>The purchases that the garden on this computer must contain.</summary>
        public HashSet<string> ExpectedPurchaseIds { get; } = [];
    }

    readonly TempFolder folder = new();
    readonly Options options;
    readonly Random chance;
    readonly TimeZoneInfo zone;
    readonly Computer[] computers;
    readonly World[] servers;
    readonly HashSet<World> serversWithAccount = [];
    readonly Till till = new();
    readonly SortedDictionary<string, int> eventCounts = new(StringComparer.Ordinal);
    DateTimeOffset now;

    /// <summary>True in the last days. They have no new purchases, sign-outs or kills, so that one garden gets all purchases.</summary>
    bool isCollectingPurchases;

    // PlayOneStart sets the following fields.
    string whenAndWhere = "";
    Dictionary<string, object> lastGarden = [];
    Run run = null!;
    Computer computer = null!;
    World server = null!;

    TwoHomes(Options options, int seed)
    {
        this.options = options;
        chance = new(seed);
        now = options.Now;
        zone = TimeZoneInfo.FindSystemTimeZoneById(options.Text("zone", "UTC"));
        int computerCount = Math.Max(1, options.Int("homes", 2));  // --homes N: the player uses N computers
        computers = [.. Enumerable.Range(1, computerCount).Select(number => new Computer(Path.Combine(folder, $"{number}")))];

        // The player uses two simulated servers: one that is built into the game, and one at another address.
        var builtInServer = World.Simulated(new Clock(now, zone), seed);
        var remoteServer = World.Simulated(new Clock(now, zone), seed);
        servers = [builtInServer, remoteServer];
    }

    static PopupManager? Popups => MainContainer.PopupManager;
    static SaveSystemManager Cloud => MainContainer.SaveSystemManager;

    /// <summary>
    /// Whether this game has ended in order to be started again, because it has another garden now or because the player has signed out.
    /// </summary>
    bool IsRestarting => run.Get<Restart>().IsRequested;

    /// <summary>
    /// Plays one trial for each seed: a player uses several computers and two servers, and often chooses which garden (saved progress) to
    /// keep. The chosen garden must be complete, and must contain each purchase exactly once.
    /// </summary>
    public static int Run(Options options)
    {
        int first = options.Int("seed", 1), faults = 0;
        for (int seed = first; seed < first + options.Int("seeds", 1); seed++)
        {
            using var trial = new TwoHomes(options, seed);
            try
            {
                trial.Play(options.Int("days", 30));
                Console.WriteLine($"seed {seed}: {string.Join(", ", trial.eventCounts.Select(one => $"{one.Key} {one.Value}"))}");
            }
            catch (Exception e)
            {
                faults++;
                bool isFailedCheck = e is InvalidOperationException;  // the trial's checks throw it, and its message says all
                Console.WriteLine($"seed {seed}, {trial.whenAndWhere}: {(isFailedCheck ? e.Message : e)}");
            }
        }
        Console.WriteLine(faults == 0 ? "Each garden that was chosen was whole, nothing paid is missing, nothing came twice."
            : $"{faults} faults");
        return faults == 0 ? 0 : 1;
    }

    void Play(int days)
    {
        for (int day = 1; day <= days; day++)
        {
            int computerIndex = chance.Next(computers.Length);
            bool isAtFirstServer = day == 1 || chance.Next(4) > 0;  // the player begins at the first server
            int serverIndex = isAtFirstServer ? 0 : 1;
            PlayDay(day, computerIndex, serverIndex);
        }

        // From now on, the player buys nothing and the game isn't killed. So all purchases can be collected and counted.
        isCollectingPurchases = true;
        CollectPurchasesOnLastComputer(firstDay: days + 1);
        Require("purchases", till.Paid.Count, Purchases(lastGarden).Length);
    }

    /// <summary>
    /// Some purchases are stored at one of the two servers, others on one of the computers. The first computer fetches those of the first
    /// server. Then each computer plays at the second server, which passes all purchases on to the next computer.
    /// </summary>
    void CollectPurchasesOnLastComputer(int firstDay)
    {
        PlayDay(firstDay, computerIndex: 0, serverIndex: 0);
        for (int i = 0; i < computers.Length; i++) PlayDay(firstDay + 1 + i, computerIndex: i, serverIndex: 1);
    }

    void PlayDay(int day, int computerIndex, int serverIndex)
    {
        bool mustStartAgain;
        do mustStartAgain = PlayOneStart(day, computerIndex, serverIndex);
        while (mustStartAgain);
        now = now.AddDays(1);
    }

    /// <summary>Starts the game, plays it and ends it.</summary>
    /// <returns>Whether the game wants to be started again.</returns>
    bool PlayOneStart(int day, int computerIndex, int serverIndex)
    {
        computer = computers[computerIndex];
        server = servers[serverIndex];
        whenAndWhere = $"day {day} at home {computerIndex + 1} and server {serverIndex + 1}";
        using var run = new Run(new()
        {
            Seed = chance.Next(), Data = computer.Folder, StartsAt = now, Zone = zone, Strict = true, Unseen = true,
        });
        this.run = run;
        using var here = run.Enter();
        Prepare(day);
        if (serverIndex > 0) ConnectToSecondServer();
        run.Scenes.Open("Splash");
        PlaySitting(day);
        now = run.Clock.Utc;
        if (IsRestarting) return true;
        lastGarden = GardenNow;
        CheckAccounts();

        // The player gets the goods of open orders later, so these purchases may still be missing.
        var openOrders = run.Get<OrderJournal>().OpenOrders.Select(order => order.Id);
        var missingPurchases = computer.ExpectedPurchaseIds.Except(Purchases(lastGarden)).Except(openOrders);
        Require("purchases missing", "", string.Join(' ', missingPurchases));

        // A killed game loses its latest changes. So the game isn't killed in the last days, when all purchases are collected and counted.
        bool isKilled = !isCollectingPurchases && chance.Next(3) == 0;
        if (isKilled) Kill();
        else run.TellQuitting();
        return false;
    }

    /// <summary>Prepares the game, its server and its store for one start, and begins to count the player's coins and purchases.</summary>
    void Prepare(int day)
    {
        var savedValues = StoredValue.ReadAll(run);  // before Game.Prepare, which may change them

        // The journal contains all gains and expenses, except rewards without a source.
        run.Get<OwedRewards>().Credited += (source, reward) =>
        {
            if (reward.Type == RewardType.Coin && source == null) AddToExpectedCoins(reward.Value);
        };
        run.Get<ResourceJournal>().Added += entry =>
        {
            if (entry.Currency == Currencies.Coin) AddToExpectedCoins(entry.IsSource ? entry.Amount : -entry.Amount);
        };
        Game.Prepare(run);
        if (computer.GardenAtNextStart != null) RequireSameGarden(computer.GardenAtNextStart, GardenOf(savedValues));
        computer.GardenAtNextStart = null;
        run.WithServer(server);
        if (options.Language == "en") TranslationUtil.SetEnglish();
        till.ConnectToGame();
        run.Get<OrderJournal>().OrderSettled += sale =>
        {
            Stored.Set(PurchasesKey, $"{Stored.Text(PurchasesKey)} {sale.Order!.Id}".Trim());
            computer.ExpectedPurchaseIds.Add(sale.Order.Id);
            CountEvent($"sales: {sale.Model.Seller}");
        };
        StoryRehearsal.SkipTheOpening();
        if (day == 1) MainContainer.MetaInventory.LastLevel = FirstLevel;
        CheckAccounts();
        server.Faults.Clear();

        // In a third of the games, half of the uploads fail. All uploads take some time, so the game may end before the reply comes.
        if (!isCollectingPurchases && chance.Next(3) == 0)
            server.Faults.Add(new(UploadPath) { Share = .5, Status = chance.Next(2) == 0 ? 500 : null, LosesReply = true });
        server.Faults.Add(new(UploadPath) { LateSeconds = .3 });
    }

    static void AddToExpectedCoins(int coins)
    {
        if (coins != 0) Stored.Set(GainsMinusExpensesKey, Stored.Int(GainsMinusExpensesKey) + coins);
    }

    /// <summary>The first server runs inside the game. The second one has an address, like a server on another computer.</summary>
    void ConnectToSecondServer()
    {
        ServerAddresses.Current.Server = SecondServerAddress;
        run.Get<Web>().ReplaceNetwork(new InProcessHandler(server, run.Clock));
    }

    void PlaySitting(int day)
    {
        var bot = new BotPlayer(run)
        {
            StopsAtLevel = MainContainer.MetaInventory.LastLevel + chance.Next(2), FetchesGifts = true, FollowsStory = true,
            OpensIcons = chance.Next(3) == 0, Buys = !isCollectingPurchases,
        };
        PlayAndAnswerUntil(() => StartGate.CanLoadGame && run.Scenes.Active == "Meta");
        bool canSignIn = !IsRestarting && !GoogleSignInPref.IsSignedIn;
        if (canSignIn && (isCollectingPurchases || day == 1 || chance.Next(3) > 0)) SignIn();
        if (!IsRestarting && !isCollectingPurchases && chance.Next(2) == 0) Buy();
        int maxSeconds = chance.Next(4) == 0 ? 60 : 15;
        double end = run.Clock.Time + chance.Next(5, maxSeconds);
        PlayAndAnswerUntil(IsOver);
        if (IsRestarting)
        {
            ExpectAtNextStart(GardenAt(server));
            return;
        }

        // While a scene of the story plays, the player can't open the settings, and so can't sign out.
        bool canSignOut = !isCollectingPurchases && GoogleSignInPref.IsSignedIn && !MetaContainer.MetaStateModel.IsMetaRunningTask;
        if (canSignOut && chance.Next(6) == 0) SignOut();

        bool IsOver()
        {
            if (run.Clock.Time < end) return false;

            // To collect all purchases, the player goes on until there is no newer garden at the server.
            return !isCollectingPurchases || Cloud.NewerGarden == null;
        }

        void PlayAndAnswerUntil(Func<bool> isDone)
        {
            while (!IsRestarting && !isDone())
            {
                bot.PlayUntil(() => isDone() || Popups?.Top is TwoGardensPopup);
                AnswerWhichGarden();
            }
        }
    }

    void ExpectAtNextStart(Dictionary<string, object> garden)
    {
        CountEvent("gardens taken");
        computer.GardenAtNextStart = garden;
        computer.ExpectedPurchaseIds.UnionWith(Purchases(garden));
    }

    /// <summary>If the game asks which garden to keep, the player chooses one, or sometimes closes the question.</summary>
    void AnswerWhichGarden()
    {
        if (IsRestarting || Popups?.Top is not TwoGardensPopup) return;
        int answerCount = isCollectingPurchases ? 2 : 3;  // to collect all purchases, the player must choose
        string answer = chance.Next(answerCount) switch { 0 => "keep here", 1 => "keep there", _ => "close" };
        CountEvent(answer);
        if (answer == "close") Popups.RemoveAllDialogs();
        else
        {
            // Whichever garden the player keeps, this computer must then have the server's purchases too.
            computer.ExpectedPurchaseIds.UnionWith(Purchases(GardenAt(server)));
            Wait(1.1);  // the question ignores taps for a second
            new Hand(run).Tap(answer);
        }
        Wait(1);
    }

    /// <summary>Signs the simulated player in, by tapping and typing like a real player.</summary>
    void SignIn()
    {
        Popups!.RemoveAllDialogs();
        if (!JwtUtility.IsConnected) return;  // the player can't sign in without a connection
        var hand = new Hand(run);
        run.Watch(Cloud.SignIn(), "the sign-in");
        Wait(.6);
        bool isNew = serversWithAccount.Add(server);
        if (isNew) hand.Tap("other way");  // creates an account instead. The password is then typed twice.
        Wait(.6);
        string[] texts = isNew ? [AccountName, Password, Password] : [AccountName, Password];
        foreach (string text in texts)
        {
            hand.Type(text);
            hand.Key(EditKey.Enter);
            run.Step();
        }
        Wait(3);
        CountEvent("sign-ins");
        AnswerWhichGarden();
        if (!IsRestarting) Popups.RemoveAllDialogs();  // the game restarts if it has loaded the garden from the server
    }

    /// <summary>
    /// Tests signing out. When the game erases the garden (saved progress) on this computer, the server must have the same garden.
    /// </summary>
    void SignOut()
    {
        // The player can't open the account in a level, nor during a scene.
        if (run.Scenes.Active != "Meta" || MetaContainer.ScenarioPlayer is { IsBusy: true }) return;
        Popups!.RemoveAllDialogs();
        Dictionary<string, object> erased = [];
        run.Get<CloudSockets>().BeforeGardenErased.Add(FeaturesType.DevTools, _ => erased = GardenNow);
        var signOut = Cloud.TryToSignOut();

        // The game is ended after this method. Sometimes that is already during the sign-out.
        bool quitsEarly = chance.Next(4) == 0;
        if (quitsEarly) Wait(chance.NextDouble());
        else run.PlayUntil(() => IsRestarting || signOut.IsCompleted);
        bool hasSignedOut = IsRestarting;  // the game starts again after each successful sign-out
        if (!hasSignedOut) return;
        CountEvent("sign-outs");
        RequireSameGarden(erased, GardenAt(server));
        computer.ExpectedPurchaseIds.Clear();  // they were in the erased garden
    }

    /// <summary>The player buys coins, a subscription card or a golden ticket.</summary>
    void Buy()
    {
        Popups!.RemoveAllDialogs();
        till.LosesAnswers = chance.Next(4) == 0;
        switch (chance.Next(3))
        {
            case 0: BuyCoins(); break;
            case 1: SubscriptionCardPopup.Show(); break;
            default: Popups.ShowDialog<SeasonPassVipPopup>(SeasonPassVipPopup.Path); break;
        }
        Wait(.6);

        // The game restarts by itself when it has loaded the player's progress from the server. Then the player can't buy anything.
        if (!IsRestarting) new Hand(run).TryTap("buy");  // in the dialog of the card or the ticket
        Wait(chance.NextDouble());
    }

    static void BuyCoins()
    {
        var coins = Shop.Catalogue.LoadCurrent().Singles[0].ToPurchase();
        MainContainer.PurchaseHandler!.Purchase(coins, onSuccess: AddCoinsToStock, onFailed: null);

        static void AddCoinsToStock(Sale sale) => sale.OwedGoods.CreditAll();
    }

    /// <summary>Kills the game. One kill in three also damages the save file.</summary>
    void Kill()
    {
        run.Get<Prefs>().CloseWithoutSaving();
        CountEvent("kills");
        if (chance.Next(3) > 0) return;
        File.Delete(Path.Combine(computer.Folder, "wemble.save-wal"));
        File.WriteAllBytes(Path.Combine(computer.Folder, "wemble.save"), new byte[3000]);
        CountEvent("damaged saves");
    }

    /// <summary>Plays for some seconds, but no further if the game wants to be started again.</summary>
    void Wait(double seconds) => run.PlayUntil(() => IsRestarting, seconds);

    void CountEvent(string what) => eventCounts[what] = eventCounts.GetValueOrDefault(what) + 1;

    Dictionary<string, object> GardenNow => GardenOf(StoredValue.ReadAll(run));

    /// <summary>
    /// The values of a save that belong to the garden, by store and name. Others, such as all protected ones (store 2), belong to the
    /// computer and are left out.
    /// </summary>
    Dictionary<string, object> GardenOf(IEnumerable<StoredValue> values) =>
        values.Where(value => value.StoreIndex < 2 && !run.Get<CloudSockets>().IsExcludedFromCloudSave(value.Name))
            .ToDictionary(value => $"{value.StoreIndex} {value.Name}", value => value.Content);

    /// <summary>
    /// The values of the garden that the player has saved on this server. The keys are "0 NAME" for plain values and "1 NAME" for encrypted
    /// ones.
    /// </summary>
    static Dictionary<string, object> GardenAt(World server)
    {
        string payload = server.InTransaction(db => db.One<string>($"select data from saves"))!;
        var gardenJson = JsonNode.Parse(payload)![nameof(GardenDataMarshal)]!;
        var garden = StoredJson.Read<GardenDataMarshal>(gardenJson.ToJsonString())!;

        var values = new Dictionary<string, object>();
        foreach (var (storeIndex, content) in new[] { garden.Plain, garden.Encrypted }.Index())
        {
            foreach (var valuesOfType in new System.Collections.IDictionary[] { content.Texts, content.Whole, content.Fractions })
            {
                foreach (string name in valuesOfType.Keys) values.Add($"{storeIndex} {name}", valuesOfType[name]!);
            }
        }
        return values;
    }

    static string[] Purchases(Dictionary<string, object> garden) =>
        $"{garden.GetValueOrDefault($"0 {PurchasesKey}")}".Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>Checks that the player has the right number of coins, no purchase twice, and not too many daily gifts.</summary>
    void CheckAccounts()
    {
        int expectedCoins = MainContainer.GameEconomyConfig.DefaultCoin + Stored.Int(GainsMinusExpensesKey);
        Require("coins", expectedCoins, MainContainer.MetaInventory.CurrentCoin);

        // No purchase may be in the garden twice.
        string[] purchases = Purchases(GardenNow);
        Require("purchases", string.Join(' ', purchases.Distinct()), string.Join(' ', purchases));

        // The player can take one daily gift a day.
        var trialStart = options.Now;  // the clocks of the computers began at this time
        int days = (int)Math.Ceiling((run.Clock.Utc - trialStart).TotalDays) + 1;  // even a few hours can belong to two days
        int gifts = DailyRewardData.Time;  // despite its name, this is a number of gifts
        if (gifts > days) throw Wrong("daily gifts", days, gifts);
    }

    static void Require<T>(string what, T expected, T found)
    {
        if (!Equals(expected, found)) throw Wrong(what, expected, found);
    }

    static InvalidOperationException Wrong<T>(string what, T expected, T found) =>
        new($"wrong {what}: there should be '{expected}', there are '{found}'.");

    void RequireSameGarden(Dictionary<string, object> expected, Dictionary<string, object> found)
    {
        var differences = new List<string>();
        foreach (string name in expected.Keys.Union(found.Keys))
        {
            if (name == NewTaskMark) continue;  // may differ: nothing depends on it
            object? expectedValue = expected.GetValueOrDefault(name), foundValue = found.GetValueOrDefault(name);
            if (Equals(expectedValue, foundValue)) continue;
            differences.Add($"\n    {name}: {foundValue ?? "nothing"} instead of {expectedValue ?? "nothing"}");
        }
        if (differences.Count > 0)
            throw new InvalidOperationException($"the garden is not the one that was chosen:{string.Concat(differences)}");
    }

    public void Dispose()
    {
        foreach (var server in servers) server.Dispose();
        folder.Dispose();
    }
}
