using System.Text.Json.Nodes;
using Wemble.Inventory;
using Wemble.Gifts;
using Wemble.LocalServices;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Offers;
using Wemble.Online;
using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Online;

/// <summary>Several installations of the game share a server. The tests use the real dialogs.</summary>
public sealed class CloudSaveTests : InFolder
{
    readonly World world = World.Simulated(new Clock(new RunSetup().StartsAt, TimeZoneInfo.Utc));
    public override void Dispose()
    {
        world.Dispose();
        base.Dispose();
    }

    MapScene Start(string installation, Action? before = null, World? club = null) => new(() =>
    {
        Run.Current.WithServer(world);
        if (club != null)
        {
            ServerAddresses.Current.Server = "http://127.0.0.1:7350";
            Run.Current.Get<Web>().ReplaceNetwork(new InProcessHandler(club, Run.Current.Clock));
        }
        before?.Invoke();
    }, Path.Combine(folder, installation));

    static void Tap(MapScene map, params string[] names)
    {
        foreach (string name in names)
        {
            map.Hand.Tap(name);
            map.Run.Play(1.1);
        }
    }

    static void SignIn(MapScene map, bool isNew, string password = "pomegranate")
    {
        MapScene.Popups.RemoveAllDialogs();
        AccountPopup.Entry().Open();
        map.Run.Play(.6);
        Tap(map, "sign in", "yes");
        if (MapScene.Popups.Top is SignInPopup) EnterAccount(map, isNew, password);
    }

    static void EnterAccount(InsideRun map, bool isNew, string password = "pomegranate")
    {
        if (isNew) map.Hand.Tap("other way");
        map.Run.Play(.6);
        foreach (string typed in isNew ? ["Shirin", password, password] : (string[])["shirin", password])
        {
            map.Hand.Type(typed);
            map.Hand.Key(EditKey.Enter);
            map.Run.Step();
        }
        map.Run.Play(1);
    }

    static string Payload => MainContainer.SaveSystemManager.Marshals().BackupGameData().GetAwaiter().GetResult();
    string? OnTheServer => world.InTransaction(db => db.One<string>($"select data from saves"));

    void FirstPlayerMakesAnAccount()
    {
        using var a = Start("a", () => StoryRehearsal.StartAt(10006));
        (MapScene.Inventory.LastLevel, MapScene.Inventory.CurrentCoin, MapScene.Inventory.Heart) = (30, 777, 1);
        MapItemPrefs.Save("PicnicSeat", 2);
        SignIn(a, isNew: true);
        Assert.IsType<SettingPopup2>(MapScene.Popups.Top);
        Assert.DoesNotContain(a.Run.Log, line => line.Contains("pomegranate")
            || line.Contains("players.invalid") || line.Contains("Shirin\""));
    }

    [Fact]
    public void GardenIsRestoredOnASecondComputer()
    {
        FirstPlayerMakesAnAccount();
        var saved = JsonNode.Parse(OnTheServer!)!;
        using (var b = Start("b"))
        {
            MapItemPrefs.Save("PicnicBed", 3);
            b.Run.Get<SignInService>().AnswersTwice = true;
            SignIn(b, isNew: false);
            Assert.True(b.Run.Get<Restart>().IsRequested);
        }
        using var restarted = new OnlineGame(world: world, data: Path.Combine(folder, "b"),
            now: saved["MetaInventoryDataMarshal"]!["HeartLastTime"]!.GetValue<DateTimeOffset>().AddMinutes(95));
        var restored = JsonNode.Parse(Payload)!;
        Assert.Equal(["MetaInventory", "MetaItem", "TaskAndDay", "Tutorial", "NewProgressiveOffer", "MiniSeasonPass", "Garden"],
            saved.AsObject().Select(part => part.Key.Replace("DataMarshal", "")));
        restored["TaskAndDayDataMarshal"]!["UnfinishedTaskId"] = 10006;  // means nothing while no task is unfinished
        Assert.Contains(saved["MetaItemDataMarshal"]!["MetaData"]!.AsObject(), element => element.Value!.GetValue<string>() != "");
        Assert.All(["MetaItemDataMarshal", "TaskAndDayDataMarshal", "TutorialDataMarshal"],
            part => Assert.Equal(saved[part]!.ToJsonString(), restored[part]!.ToJsonString()));
        Assert.Equal((2, 0), (MapItemPrefs.StateOf("PicnicSeat"), MapItemPrefs.StateOf("PicnicBed")));
        Assert.Equal((30, 777, 4), (MapScene.Inventory.LastLevel, MapScene.Inventory.CurrentCoin, MapScene.Inventory.Heart));
        Assert.Equal(25, MainContainer.GameHeartController!.TimeToNextHeart!.Value.TotalMinutes, tolerance: .01);

        Assert.True(JwtUtility.IsConnected);
        MapScene.Inventory.LastLevel = 35;
        restarted.Run.TellPaused(true);
        restarted.Run.RunWhileHidden();
        Assert.Contains("\"LastLevel\":35", OnTheServer);
    }

    [Fact]
    public void PasswordCanBeTypedAgainAtOnceAfterAWrongOne()
    {
        FirstPlayerMakesAnAccount();
        using var b = Start("b");
        foreach (string password in (string[])["short", "watermelon", "pomegranate"])
        {
            if (MapScene.Popups.Top is not SignInPopup) SignIn(b, isNew: false, password);
            else b.Hand.Type(password);
            b.Hand.Key(EditKey.Enter);
            b.Run.Play(1);
        }
        Assert.Equal(777, MapScene.Inventory.CurrentCoin);
    }

    [Theory]
    [InlineData("player/signin", null)]
    [InlineData("player/update/data", null)]
    [InlineData(null, "")]
    [InlineData(null, """{"MetaInventoryDataMarshal":{"Coin":5},"TaskAndDayD""")]
    [InlineData(null, """{"MetaInventoryDataMarshal":{"Coin":5},"TaskAndDayDataMarshal":{"CurrentDay":"x"}}""")]
    [InlineData(null, """{"MetaItemDataMarshal":{"MetaData":{"Map_V2_Area.1":"{\"M\":\"{\\\"CurrentPos\\\":{\\\"x\\\":1}}\"}"}}}""")]
    public void FailedSignInShowsAnErrorChangesNothingAndCanBeRepeated(string? failing, string? payload)
    {
        FirstPlayerMakesAnAccount();
        string saved = OnTheServer!;
        using var b = Start("b");
        if (failing != null) world.Faults.Add(new(failing) { Status = 500, Times = 1 });
        world.InTransaction(db => db.Run($"update saves set data = {new LongText(payload ?? saved)}"));
        int coins = MapScene.Inventory.CurrentCoin;
        SignIn(b, isNew: false);
        Assert.IsType<ErrorPopup>(MapScene.Popups.Top);
        Assert.False(MapScene.Popups.TryToGetPopup<LoadingPopup>(out _));
        Assert.Equal((coins, payload ?? saved, false), (MapScene.Inventory.CurrentCoin, OnTheServer, GoogleSignInPref.IsSignedIn));

        world.InTransaction(db => db.Run($"update saves set data = {new LongText(saved)}"));
        SignIn(b, isNew: false);
        Assert.Equal(777, MapScene.Inventory.CurrentCoin);
    }

    [Fact]
    public void ProgressIsUploadedWithinAMinuteOrWhenTheServerIsBack()
    {
        FirstPlayerMakesAnAccount();
        using var map = Start("a", () => Quiet.StopGreetings(Run.Current));
        foreach (int coins in (int[])[700, 600])
        {
            MapScene.Inventory.CurrentCoin = coins;
            world.Faults.Add(new("") { IsUnreachable = true });
            map.Run.Play(90);
            world.Faults.Clear();
            map.Run.Play(61);
            Assert.Contains($"\"Coin\":{coins}", OnTheServer);
        }
        int heard = world.ReceivedRequests.Count(request => request.Path.Contains("update/data"));
        map.Run.Play(180);
        Assert.Equal(heard, world.ReceivedRequests.Count(request => request.Path.Contains("update/data")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NewPlayerCanSignInOnTheFirstScreen(bool isNew)
    {
        if (!isNew) FirstPlayerMakesAnAccount();
        using (var b = new OnlineGame(atTheClub =>
        {
            ServerAddresses.Current.Server = "http://127.0.0.1:7350";
            atTheClub.Run.Get<Web>().ReplaceNetwork(new InProcessHandler(world, world.Clock));
        }, world, Path.Combine(folder, "b")))
        {
            b.Run.Scenes.Open("Splash");
            b.Until("the player may sign in", () => b.Hand.Sees(LocalizationTerms.Meta.Popup.Setting.ConnectGoogle));
            b.Run.Play(1.6);
            b.Hand.Tap("sign in");
            b.Run.Play(.6);
            EnterAccount(b, isNew);
            Assert.Equal((true, !isNew), (GoogleSignInPref.IsSignedIn, b.Run.Get<Restart>().IsRequested));
            if (isNew) Assert.Equal((null, false), (MapScene.Popups.Top, b.Hand.Sees(LocalizationTerms.Meta.Popup.Setting.ConnectGoogle)));
        }
        Assert.Equal(isNew ? 1 : 30, LevelAt("b"));
    }

    int LevelOnTheServer => JsonNode.Parse(OnTheServer!)!["MetaInventoryDataMarshal"]!["LastLevel"]!.GetValue<int>();

    /// <summary>Signs in on two computers. Both then have the same garden, at level 30.</summary>
    void BothHaveTheGarden()
    {
        FirstPlayerMakesAnAccount();
        using var b = Start("b");
        SignIn(b, isNew: false);
    }

    /// <returns>Whether the game wants to restart with another garden.</returns>
    bool PlayAt(string installation, int? toLevel = null, Action<MapScene>? then = null, World? club = null)
    {
        // If the player took a gift from a greeting, that would count as playing.
        using var map = Start(installation, () => Quiet.StopGreetings(Run.Current), club);
        bool IsSettled() => map.Run.Get<Restart>().IsRequested || MapScene.Popups.Top is TwoGardensPopup;
        for (int greetings = 0; !IsSettled() && (greetings < 4 || MainContainer.SaveSystemManager.NewerGarden != null); greetings++)
        {
            Assert.True(greetings < 40, "The newer garden was neither taken nor asked about.");
            MapScene.Popups.RemoveAllDialogs();
            map.Run.Play(.5);
        }
        if (toLevel is { } level) MapScene.Inventory.LastLevel = level;
        map.Run.TellPaused(true);
        map.Run.Play(1);
        then?.Invoke(map);
        return map.Run.Get<Restart>().IsRequested;
    }

    int LevelAt(string installation)
    {
        using var game = new OnlineGame(world: world, data: Path.Combine(folder, installation));
        return MapScene.Inventory.LastLevel;
    }

    [Fact]
    public void NewerGardenIsTakenWithoutAQuestionIfThisOneWasNotPlayed()
    {
        BothHaveTheGarden();
        foreach (var (player, other, level) in new[] { ("a", "b", 40), ("b", "a", 50) })
        {
            PlayAt(player, toLevel: level);
            Assert.True(PlayAt(other));
            Assert.Equal((level, level), (LevelOnTheServer, LevelAt(other)));
        }
    }

    [Theory]
    [InlineData("keep here", 35)]
    [InlineData("keep there", 60)]
    public void PlayerChoosesOneGardenIfBothWerePlayed(string answer, int level)
    {
        BothHaveTheGarden();
        world.Faults.Add(new("player/update/data") { Status = 500 });
        PlayAt("b", toLevel: 35, then: _ => GardenStamp.AddToHistory(GardenStamp.Id));  // as for an upload that never arrives
        world.Faults.Clear();
        PlayAt("a", toLevel: 60);

        void Unanswered(MapScene map) => Assert.IsType<TwoGardensPopup>(MapScene.Popups.Top);
        Assert.False(PlayAt("b", then: Unanswered));
        Assert.Equal(60, LevelOnTheServer);
        PlayAt("b", then: map =>
        {
            Unanswered(map);
            world.Faults.Add(new("player/update/data") { Status = 500, Times = 1 });  // the choice is kept if its upload fails
            Tap(map, answer);
        });
        PlayAt("b");
        Assert.Equal((level, level), (LevelOnTheServer, LevelAt("b")));
        Assert.True(PlayAt("a") == (answer == "keep here"));
    }

    /// <summary>Replaces the garden on the server, as if it had been played on another computer.</summary>
    void Replace(string payload, string stamp) =>
        world.InTransaction(db => db.Run($"update saves set data = {new LongText(payload)}, number = number + 1, stamp = {stamp}"));

    [Theory]
    [InlineData(45)]
    [InlineData(20)]
    public void GardenOfAnOlderVersionDoesNotRemoveNewerValues(int level)
    {
        FirstPlayerMakesAnAccount();
        PlayAt("a", then: _ => SeasonPassPref.IsVIP = true);
        var played = JsonNode.Parse(OnTheServer!)!.AsObject();
        played.Remove(nameof(GardenDataMarshal));
        played["MetaInventoryDataMarshal"]!["LastLevel"] = level;
        Replace(played.ToJsonString(), "");
        bool isFurther = level > 30;
        Assert.Equal(isFurther, PlayAt("a"));
        PlayAt("a", then: _ => Assert.Equal((isFurther ? level : 30, true, !isFurther),
            (MapScene.Inventory.LastLevel, SeasonPassPref.IsVIP, MapScene.Popups.Top is TwoGardensPopup)));
    }

    [Fact]
    public void RunningGameTakesEachNewerGardenAndNotOnlyTheFirst()
    {
        BothHaveTheGarden();
        world.Faults.Add(new("player/update/data") { Status = 500 });
        PlayAt("b", toLevel: 35);
        world.Faults.Clear();
        PlayAt("a", toLevel: 60);
        PlayAt("b", then: map =>
        {
            Tap(map, "keep here");
            map.Run.Play(1);
            Assert.Equal(35, LevelOnTheServer);
            var texts = JsonNode.Parse(OnTheServer!)!;
            var line = texts[nameof(GardenDataMarshal)]!["Plain"]!["Texts"]!;
            line[GardenStamp.HistoryKey] = $"{line[GardenStamp.HistoryKey]} later";
            Replace(texts.ToJsonString(), "later");
            map.Run.TellPaused(true);
            for (int i = 0; i < 20 && !map.Run.Get<Restart>().IsRequested; i++)
            {
                MapScene.Popups.RemoveAllDialogs();
                map.Run.Play(.5);
            }
            Assert.True(map.Run.Get<Restart>().IsRequested);
        });
    }

    sealed record StoredGarden(string Data, long Number, string Stamp);

    /// <summary>
    /// The server was restored from a backup. One computer continues with the older garden, and another one still has the newer garden.
    /// </summary>
    [Theory]
    [InlineData("keep here", 46)]
    [InlineData("keep there", 32)]
    public void OlderGardenOfARestoredServerNeverReplacesThisOneWithoutAQuestion(string answer, int level)
    {
        BothHaveTheGarden();
        using (var c = Start("c")) SignIn(c, isNew: false);
        var backup = world.InTransaction(db => db.One<StoredGarden>($"select data, number, stamp from saves"))!;
        PlayAt("b", toLevel: 46);
        world.InTransaction(db => db.Run($"update saves set data = {new LongText(backup.Data)}, number = {backup.Number}, stamp = {backup.Stamp}"));
        PlayAt("a", toLevel: 32);
        PlayAt("b", then: map =>
        {
            Assert.IsType<TwoGardensPopup>(MapScene.Popups.Top);
            MapScene.Popups.RemoveAllDialogs();
            map.Run.Watch(AccountPopup.SignOut(), "the account");  // must not erase a garden that no server has
            map.Run.Play(1);
            Assert.Equal((46, false), (MapScene.Inventory.LastLevel, map.Run.Get<Restart>().IsRequested));
            Tap(map, answer);
        });
        PlayAt("b");
        // Both gardens come from the one on the third computer, so nothing can be lost there.
        Assert.True(PlayAt("c"));
        Assert.Equal((level, level), (LevelOnTheServer, LevelAt("c")));
    }

    [Fact]
    public void GardenOfANewerVersionIsNeitherTakenNorOverwritten()
    {
        BothHaveTheGarden();
        var played = JsonNode.Parse(OnTheServer!)!;
        var values = played[nameof(GardenDataMarshal)]!["Plain"]!;
        values["Whole"]![GardenFormat.Key] = 99;
        values["Texts"]![GardenStamp.HistoryKey] = $"{values["Texts"]![GardenStamp.HistoryKey]} later";
        Replace(played.ToJsonString(), "later");
        string newer = OnTheServer!;
        foreach (string installation in (string[])["b", "c"])
            using (var map = Start(installation, () => Quiet.StopGreetings(Run.Current)))
            {
                if (installation == "c") SignIn(map, isNew: false);
                for (int greetings = 0; greetings < 20 && MapScene.Popups.Top is not ErrorPopup; greetings++)
                {
                    MapScene.Popups.RemoveAllDialogs();
                    map.Run.Play(.5);
                }
                Assert.True(map.Hand.Sees(LocalizationTerms.Gardens.UpdateFirst));
                MapScene.Inventory.LastLevel++;
                map.Run.TellPaused(true);
                map.Run.Play(1);
                Assert.Equal((false, newer), (map.Run.Get<Restart>().IsRequested, OnTheServer));
            }
        Play(run =>
        {
            Stored.Set(GardenFormat.Key, 99);
            run.Step();
        });
        Play(_ => Assert.Throws<NewerSaveException>(GardenFormat.ThrowIfSaveIsNewer));
    }

    /// <summary>The game still has the previous garden in memory, and an upload may have been waiting.</summary>
    [Fact]
    public void GameSendsNothingMoreOnceItTakesAnotherGarden()
    {
        using var game = new OnlineGame(world: world);
        game.Await(JwtUtility.WaitForJwtInitializationAsync());
        int heard = world.ReceivedRequests.Count;
        game.Run.Get<Restart>().Request();
        Assert.False(game.Await(MainServer.Post<object>("player/update/data/", new { save_data = "{}" })).IsFromServer);
        Assert.Equal(heard, world.ReceivedRequests.Count);
    }

    /// <summary>Older servers store gardens, but not their stamps.</summary>
    [Fact]
    public void GameRecognisesItsOwnGardenWhenAnOlderServerStartsToNumberThem()
    {
        FirstPlayerMakesAnAccount();
        PlayAt("a", toLevel: 40);
        world.InTransaction(db => db.Run($"update saves set number = 1, stamp = ''"));
        world.Faults.Add(new("player/update/data") { IsUnreachable = true });
        PlayAt("a", toLevel: 41);
        world.Faults.Clear();
        Assert.False(PlayAt("a", then: _ => Assert.IsNotType<TwoGardensPopup>(MapScene.Popups.Top)));
        Assert.Equal(41, LevelOnTheServer);
    }

    [Fact]
    public void SignOutShowsAnErrorIfTheAccountIsNoLongerLinked()
    {
        FirstPlayerMakesAnAccount();
        world.InTransaction(db => db.Run($"delete from links"));
        PlayAt("a", then: map =>
        {
            map.Run.Play(AccountPopup.SignOut);
            Assert.IsType<ErrorPopup>(MapScene.Popups.Top);
            Assert.Equal((30, false), (MapScene.Inventory.LastLevel, GoogleSignInPref.IsSignedIn));
        });
    }

    static void Buy(MapScene map)
    {
        MapScene.Popups.RemoveAllDialogs();
        Till.Open();
        bool isBought = false;
        MainContainer.PurchaseHandler!.Purchase(new("coins_1", 9900) { Goods = [new(RewardType.Coin, PayingGame.BoughtCoins)] }, sale =>
        {
            sale.OwedGoods.CreditAll();
            isBought = true;
        }, null);
        map.Until("it is bought", () => isBought);
        map.Run.TellPaused(true);
        map.Run.Play(1);
    }

    [Theory]
    [InlineData("keep here")]
    [InlineData("keep there")]
    public void PurchasesOfBothGardensAreInTheChosenOneOnce(string answer)
    {
        BothHaveTheGarden();
        world.Faults.Add(new("player/update/data") { Status = 500 });
        PlayAt("b", toLevel: 35, then: Buy);
        world.Faults.Clear();
        PlayAt("a", toLevel: 60, then: Buy);
        PlayAt("b", then: map => Tap(map, answer));
        foreach (string installation in (string[])["b", "b", "a", "a"])
            PlayAt(installation, then: map => map.Until(
                $"the coins are {777 + 2 * PayingGame.BoughtCoins}, not {Coins()}, at {installation}",
                () => map.Run.Get<Restart>().IsRequested || Coins() == 777 + 2 * PayingGame.BoughtCoins));

        static int Coins() => MapScene.Inventory.CurrentCoin + MainContainer.OwedRewards.AmountLeft(RewardType.Coin);
    }

    [Theory]
    [InlineData("keep here", 35)]
    [InlineData("keep there", 60)]
    [InlineData("close", 35)]
    public void SigningOutContinuesAfterThePlayerHasChosenAGarden(string answer, int level)
    {
        BothHaveTheGarden();
        world.Faults.Add(new("player/update/data") { Status = 500 });
        PlayAt("b", toLevel: 35, then: Buy);
        world.Faults.Clear();
        PlayAt("a", toLevel: 60);
        PlayAt("b", then: map =>
        {
            MapScene.Popups.RemoveAllDialogs();
            map.Run.Watch(AccountPopup.SignOut(), "the account");
            map.Run.Play(1);
            Tap(map, answer);
            map.Run.Play(1);
        });
        using (var b = new OnlineGame(world: world, data: Path.Combine(folder, "b")))
        {
            b.Run.Scenes.Open("Splash");
            b.Run.PlayUntil(() => b.Run.Get<Restart>().IsRequested, 8);
            Assert.Equal(answer == "keep there", b.Run.Get<Restart>().IsRequested);
        }
        bool stays = answer == "close";
        PlayAt("b", then: _ => Assert.Equal((stays ? 35 : 1, stays), (MapScene.Inventory.LastLevel, GoogleSignInPref.IsSignedIn)));
        if (stays) return;
        using (var b = Start("b")) SignIn(b, isNew: false);
        PlayAt("b", then: map => map.Until("what was paid for is there", () => MapScene.Inventory.CurrentCoin
            + MainContainer.OwedRewards.AmountLeft(RewardType.Coin) == 777 + PayingGame.BoughtCoins));
        Assert.Equal(level, LevelAt("b"));
    }

    [Fact]
    public void PurchaseAfterTheLastUploadIsAddedToTheNewerGarden()
    {
        BothHaveTheGarden();
        PlayAt("a", toLevel: 60, then: map =>
        {
            world.Faults.Add(new("player/update/data") { Status = 500 });
            Buy(map);
        });
        world.Faults.Clear();
        PlayAt("b");
        PlayAt("b", toLevel: 61);
        PlayAt("a", then: map => Tap(map, "keep there"));
        PlayAt("a", then: map => map.Until("it is there", () => MapScene.Inventory.CurrentCoin
            + MainContainer.OwedRewards.AmountLeft(RewardType.Coin) == 777 + PayingGame.BoughtCoins));
        Assert.Equal(61, LevelAt("a"));
    }

    [Fact]
    public void SigningOutAndInAgainChangesNothing()
    {
        static (int, int, bool, bool, int, bool, string, string) Garden() =>
            (MapScene.Inventory.LastLevel, MapScene.Inventory.CurrentCoin + MainContainer.OwedRewards.AmountLeft(RewardType.Coin),
            SubscriptionLogic.CanBeClaim(), SeasonPassPref.IsVIP, PiggyBankPrefs.CoinCount, InstaHeartPref.VisitedInstaOnce,
            CatProfilePrefs.GetCatName(), GeneralSettingPref.GetUserId());

        FirstPlayerMakesAnAccount();
        (int, int, bool, bool, int, bool, string, string) left;
        using (var a = Start("a"))
        {
            SubscriptionLogic.Activate();
            (SeasonPassPref.IsVIP, PiggyBankPrefs.CoinCount, InstaHeartPref.VisitedInstaOnce) = (true, 4000, true);
            CatProfilePrefs.SetCatName("Felfel");
            MainContainer.OwedRewards.Owe(null, new RewardItem(RewardType.Coin, 500));
            world.Faults.Add(new("player/update/data") { LateSeconds = 2 });
            var signingOut = MainContainer.SaveSystemManager.TryToSignOut();
            a.Run.Play(3);
            // An order is settled while the garden is being uploaded.
            MainContainer.OwedRewards.Owe(null, new RewardItem(RewardType.Coin, 1000));
            left = Garden();
            a.Run.Play(async () => Assert.Equal(SignOutResult.SignedOut, await signingOut));
            world.Faults.Clear();
        }
        using (var a = Start("a"))
        {
            Assert.NotEqual(left, Garden());
            SignIn(a, isNew: false);
        }
        using var again = Start("a");
        Assert.Equal(left, Garden());
    }

    [Fact]
    public void ServerWithoutNumbersGetsAnUploadOnlyAfterPlaying()
    {
        FirstPlayerMakesAnAccount();
        world.Faults.Add(new("player/update/data") { Status = 404 });
        int Uploads() => world.ReceivedRequests.Count(request => request.BodyText.Contains("save_data"));
        int before = Uploads();
        PlayAt("a", then: _ =>
        {
            // Older versions don't store what was exchanged with the server.
            AccountPrefs.Set("garden_exchanged", "");
            Stored.Delete("garden_stamp", GardenStamp.HistoryKey);
        });
        PlayAt("a");
        Assert.Equal(before, Uploads());
        PlayAt("a", toLevel: 31);
        Assert.Equal(before + 1, Uploads());
    }

    [Fact]
    public void GardenAtAnotherServerIsUnchangedAfterASignOutAtHome()
    {
        FirstPlayerMakesAnAccount();
        using var club = World.Simulated(world.Clock);
        PlayAt("a", toLevel: 40, then: map => SignIn(map, isNew: true), club);
        PlayAt("a", then: map => map.Run.Play(async () =>
            Assert.Equal(SignOutResult.SignedOut, await MainContainer.SaveSystemManager.TryToSignOut())));
        Assert.Equal(40, LevelOnTheServer);
        Assert.True(PlayAt("a", club: club));
        Assert.False(PlayAt("a", then: _ => Assert.Equal(40, MapScene.Inventory.LastLevel), club: club));
    }

    /// <summary>The chosen garden was uploaded at home before. So in its history, it is older than the garden that it replaces.</summary>
    [Fact]
    public void GardenThatWasChosenAtAnotherServerReachesTheOtherComputer()
    {
        FirstPlayerMakesAnAccount();
        using var club = World.Simulated(world.Clock);
        PlayAt("a", toLevel: 40, then: map => SignIn(map, isNew: true), club);
        using (var b = Start("b", club: club)) SignIn(b, isNew: false);
        PlayAt("b", toLevel: 45, club: club);
        PlayAt("a", toLevel: 60);
        PlayAt("a", then: map => Tap(map, "keep here"), club: club);
        Assert.True(PlayAt("b", club: club));
        Assert.Equal(60, LevelAt("b"));
    }

    [Fact]
    public void GameRecognisesItsOwnUploadAlthoughTheAnswerWasLost()
    {
        FirstPlayerMakesAnAccount();
        world.Faults.Add(new("player/update/data") { LosesReply = true });
        PlayAt("a", toLevel: 40);
        world.Faults.Clear();
        PlayAt("a", toLevel: 41, then: _ => Assert.Null(MainContainer.SaveSystemManager.NewerGarden));
        Assert.Equal(41, LevelOnTheServer);
    }

    [Fact]
    public void CloudSaveReplacesTheOlderCopyOfADamagedSave()
    {
        FirstPlayerMakesAnAccount();
        PlayAt("a", toLevel: 60, then: map => map.Run.Get<Prefs>().CloseWithoutSaving());
        File.Delete(Path.Combine(folder, "a", "wemble.save-wal"));
        File.WriteAllBytes(Path.Combine(folder, "a", "wemble.save"), new byte[5000]);
        Assert.True(PlayAt("a"));
        Assert.Equal((60, 60), (LevelOnTheServer, LevelAt("a")));
    }

    [Theory]
    [InlineData(SignInStatus.Canceled, 0, false)]
    [InlineData(SignInStatus.InvalidAccount, 0, true)]
    [InlineData(null, 60, true)]
    public void FailedSignInEndsWithAnErrorUnlessThePlayerCancelled(SignInStatus? status, double lateSeconds, bool isTold)
    {
        using var map = Start("a");
        (map.Run.Get<SignInService>().ForcedStatus, map.Run.Get<SignInService>().LateSeconds) = (status, lateSeconds);
        map.Run.Play(MainContainer.SaveSystemManager.SignIn);
        Assert.Equal(isTold ? typeof(ErrorPopup) : null, MapScene.Popups.Top?.GetType());
        Assert.InRange(map.Run.Clock.Real, 0, 35);
    }

    [Fact]
    public void LinkWhoseAnswerWasLostWorksAgainAndAnEmailAloneGivesNoAccess()
    {
        using var map = Start("a");
        world.Faults.Add(new("player/update/email") { LosesReply = true, Times = 1 });
        SignIn(map, isNew: true);
        Assert.IsType<ErrorPopup>(MapScene.Popups.Top);
        SignIn(map, isNew: false);
        Assert.NotNull(OnTheServer);

        string strangers = world.Tokens.Issue(TokenKind.Identity, "stranger");
        world.InTransaction(db => db.Run($"insert into identities values ('stranger', 'stranger', 'Stranger', '')"));
        map.Run.Play(async () =>
            Assert.Equal(404,
            (await CloudSaveServerCommunicationManager.SignInToServerWithSocialAuth(new("", "Shirin@players.invalid", strangers)))
            .StatusCode));
    }

    [Theory]
    [InlineData("sign out", true)]
    [InlineData(null, true)]
    [InlineData("delete", false)]
    public void LeavingTheAccountStartsANewGardenButKeepsTheComputersSettings(string? button, bool isKeptOnTheServer)
    {
        FirstPlayerMakesAnAccount();
        string machine, player;
        using (var a = Start("a", TranslationUtil.SetEnglish))
        {
            (machine, player) = (a.Run.Get<Device>().Id, GeneralSettingPref.GetUserId());
            NotificationController.NotifIdDailyReward(1)
                .Replace(NotificationHelper.CreateDailyRewardNotification(a.Run.Clock.Utc.AddDays(1)));
            MapScene.Popups.RemoveAllDialogs();
            if (button == null) SettingTab.LogOut();
            else AccountPopup.Entry().Open();
            a.Run.Play(1.1);
            Tap(a, button == null ? ["yes"] : [button, "yes"]);
            a.Run.Play(2);
        }
        using var run = new Run(new() { Data = Path.Combine(folder, "a") });
        using var here = run.Enter();
        Game.Prepare(run);
        Assert.Equal((1, false, false), (MapScene.Inventory.LastLevel, GoogleSignInPref.IsSignedIn, JwtPrefs.SigninInfo.HasSigninInfo()));
        Assert.Equal((true, machine), (TranslationUtil.IsEnglish(), run.Get<Device>().Id));
        Assert.Empty(run.Get<Notices>().Waiting);
        Assert.NotEqual(player, GeneralSettingPref.GetUserId());
        Assert.Equal((isKeptOnTheServer, isKeptOnTheServer), (OnTheServer != null, world.InTransaction(db => db.Any($"select 1 from identities"))));
    }

    [Fact]
    public void FailedDeletionIsToldAndKeepsTheGarden()
    {
        FirstPlayerMakesAnAccount();
        using var a = Start("a");
        world.Faults.Add(new("player/delete_user/") { Status = 500, Times = 1 });
        MapScene.Popups.RemoveAllDialogs();
        AccountPopup.Entry().Open();
        a.Run.Play(1.1);
        Tap(a, "delete", "yes");
        Assert.IsType<ErrorPopup>(MapScene.Popups.Top);
        Assert.Equal((false, 30, true), (a.Run.Get<Restart>().IsRequested, MapScene.Inventory.LastLevel, GoogleSignInPref.IsSignedIn));
        Assert.NotNull(OnTheServer);
    }

    [Fact]
    public void CloudSaveOfTheTownSetsOnlyItsOwnKeys()
    {
        using var game = new OnlineGame();
        game.Await(MainContainer.SaveSystemManager.Marshals().RestoreGameData("""{"MetaItemDataMarshal":{"MetaData":{"a":"{}"},"OlderItems":{"google_sign_in":1}}}"""));
        Assert.Equal((false, false), (game.Run.Get<Prefs>().Has("a"), GoogleSignInPref.IsSignedIn));
    }

    [Fact]
    public void SignUpWaitsIfManyOthersSignUpAtOnce()
    {
        using var map = Start("a");
        Behind(Environment.ProcessorCount + 1);
        Assert.Null(OnTheServer);
        map.Run.Play(4);
        Assert.NotNull(OnTheServer);

        bool Behind(int others) =>
            world.Limits.RunWithLimit(new("POST", "/", "", new Dictionary<string, string>(), []), "hashing", int.MaxValue, () =>
        {
            if (others > 1) return Behind(others - 1);
            SignIn(map, isNew: true);
            return true;
        });
    }

    [Fact]
    public void AWebPageCannotTryPasswords()
    {
        var headers = new Dictionary<string, string> { ["Origin"] = "https://elsewhere.invalid" };
        Assert.Equal(403, Pipeline.Answer(world, new("POST", "/identity/signin", "", headers, """{"account_name":"kian","password":"quince"}"""u8.ToArray())).Status);
    }

    [Theory]
    [InlineData("http://me:secret@host/bazaar/coins/token/R123?device=7", "http://host/bazaar/coins/token/*****")]
    [InlineData("http://host:7350/player/token/refresh/", "http://host:7350/player/token/refresh/")]
    public void AddressesAreLoggedWithoutSecrets(string address, string logged) => Assert.Equal(logged, Masks.ForLog(new Uri(address)));

    [Fact]
    public void WholeResponsesAreLoggedWithoutSecrets()
    {
        var response = new { StatusCode = 200, RawBody = """{"login_info":{"username":"shirin","password":"pome\"granate"}}""" };
        Assert.Equal("""{"StatusCode":200,"RawBody":"{\"login_info\":{\"username\":\"*****"}""", Masks.ForLog(StoredJson.Write(response)));
    }

    [Theory]
    [InlineData("password  KIAN", 5)]
    [InlineData("guesses ", 50)]
    public void TooManyWrongPasswordsBlockTheRightOneForAWhileToo(string counted, int most)
    {
        using var server = new LocalServices.TestServer();
        server.Post("/identity/new", new { account_name = "Kian", password = "pomegranate" });
        for (int i = 1; i < most; i++) server.World.Limits.Count(counted.Replace("KIAN", World.Hash("kian")), TimeSpan.FromMinutes(15));
        Assert.Equal(401, server.Post("/identity/signin", new { account_name = "kian", password = "quince" }).Status);
        Assert.Equal(429, server.Post("/identity/signin", new { account_name = "kian", password = "pomegranate" }).Status);
        server.Clock.Shift(TimeSpan.FromMinutes(16));
        Assert.Equal(200, server.Post("/identity/signin", new { account_name = "kian", password = "pomegranate" }).Status);
    }
}
