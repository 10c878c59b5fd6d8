/*
 * Tests how content reaches the game as labelled packages, from choosing the labels and continuing
 * a cut download to loading pictures, days, events and levels from what arrived. A test opens a
 * game against an in-process server, waits on its tasks with Await and checks what the game then
 * offers. Opening a second game on the same folder plays the part of a restart, so the first must
 * be disposed before the second starts. Server trouble comes either from entries in World.Faults
 * or from the handlers FixedAnswers and Club, which are installed as the built-in server.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Wemble.Events;
using Wemble.Level;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Splash;
using Wemble.Stage;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Online;

public sealed class DownloadTests : InFolder
{
    /// <summary>
    /// Hides the days after 3, so later ones have to come by download. Since the data goes to the
    /// shared folder, a second call continues from what the first one stored.
    /// </summary>
    OnlineGame SmallGame(int day = 1) => new(game =>
    {
        OfflineContentReferenceContainer.Current.HideDaysAfter(3);
        Wemble.Map.ScenarioPrefs.MetaV2NormalUser = true;
        game.Run.Get<MetaDataRepository>().SaveDay(day);
    }, data: folder);

    /// <summary>
    /// Looked up again at each use, so it belongs to the run that is current at that moment and
    /// needs an open game.
    /// </summary>
    static DownloadableAssetDownloader Downloader => Run.Current.Get<DownloadableAssetDownloader>();

    /// <summary>
    /// Last is inclusive: day 5 expects Day4 to Day8, from Range(4, 5). Day 12 expects the same
    /// labels as day 9, and an old user's list starts at Day1 instead of Day4.
    /// </summary>
    [Theory]
    [InlineData(2, false, 1, 4)]
    [InlineData(5, false, 4, 8)]
    [InlineData(9, false, 8, 10)]
    [InlineData(12, false, 8, 10)]
    [InlineData(5, true, 1, 8)]
    public void EachDayDownloadsItsOwnPackageAndTheNextOne(int day, bool isOldUser, int first, int last)
    {
        using var game = new OnlineGame();
        var determiner = DependencyInjector.Instance!.GetDependency<IAssetDownloadDeterminer>()!;
        Assert.Equal(Enumerable.Range(first, last - first + 1)
            .Select(n => $"Day{n}"), determiner.GetListOfDayLabelsNeedToBeDownloaded(DayAssetRepository.Current, day, isOldUser));
    }

    [Fact]
    public void KilledDownloadContinuesAndIsUsedOnlyWhenItIsComplete()
    {
        long whole;
        using (var game = SmallGame())
        {
            // Measured before anything is stored, as the size that the continued download must
            // stay below.
            whole = game.Await(Downloader.GetDownloadSize("Day10"))!.Value;
            game.World.Faults.Add(new("/packs/files") { LateSeconds = 1 });
            // Not awaited on purpose: with answers a second late, 2.5 seconds of play leave the
            // package unfinished when the game is disposed.
            _ = Downloader.Download("Day10");
            game.Run.Play(2.5);
            Assert.Null(game.Run.Get<MetaDataRepository>().FindDayModel(10));
        }
        using (var game = SmallGame())
        {
            // A lower bound of 1 proves that something was still missing, and the upper bound that
            // part of the first attempt was kept.
            Assert.InRange(game.Await(Downloader.GetDownloadSize("Day10"))!.Value, 1, whole - 1);
            Assert.True(game.Await(Downloader.Download("Day10")));
            Assert.NotNull(game.Run.Get<MetaDataRepository>().FindDayModel(10));
            using var picture = game.Run.Get<Pictures>().CopyPixels("close-group");
        }
        // With the files gone, a new game must report the label as not downloaded, so no record
        // kept elsewhere may answer for them.
        Directory.Delete(Path.Combine(folder, "downloads"), recursive: true);
        using (SmallGame()) Assert.False(Downloader.IsLabelDownloadedCacheBase("Day10"));
    }

    [Theory]
    [InlineData("MiniSeasonPass", "mini-rug")]
    [InlineData("ProgressiveOffer", "offer-seed")]
    [InlineData("Splash", "splash-new-year#rest")]
    [InlineData("BillBoard", "iso-billboard-bakery")]
    [InlineData("LuckyWheel", "wheel-face-festive")]
    public void PicturesOfAnEventAreDownloadedOnceAndThenNeedNoServer(string label, string picture)
    {
        // The name has the form of a stored file but belongs to no package. It is written after
        // the download, when the folder exists, and the next game has to remove it.
        string stale = Path.Combine(folder, "downloads", World.Hash("last year's"));
        using (var game = new OnlineGame(data: folder))
        {
            Assert.False(game.Run.Get<Pictures>().Has(picture));
            Assert.True(game.Await(Downloader.Download(label)));
            File.WriteAllText(stale, "");
        }
        using var again = new OnlineGame(data: folder);
        Assert.True(Downloader.IsLabelDownloadedCacheBase(label));
        using var pixels = again.Run.Get<Pictures>().CopyPixels(picture);
        // The picture was read before this check, so zero requests covers the start of the game as
        // well as the loading.
        Assert.Equal((0, false), (again.RequestsTo("/packs"), File.Exists(stale)));
        again.Run.Get<Catalogue>().ClearCache(label);
        Assert.False(Downloader.IsLabelDownloadedCacheBase(label));
    }

    [Fact]
    public void DownloadFailsAsLongAsItCannotBeWritten()
    {
        using var game = new OnlineGame(data: folder);
        string inTheWay = Path.Combine(folder, "downloads");
        // A plain file with the folder's name keeps the folder from being created. The download
        // must then return false instead of throwing, and succeed in the same game once the file
        // is gone.
        File.WriteAllText(inTheWay, "");
        Assert.Equal((false, false), (game.Await(Downloader.Download("BillBoard")), Downloader.IsLabelDownloadedCacheBase("BillBoard")));
        File.Delete(inTheWay);
        Assert.True(game.Await(Downloader.Download("BillBoard")));
    }

    [Fact]
    public void StoredPassStartsOnlyWhenItsPicturesAreDownloaded()
    {
        using var game = new OnlineGame();
        var pass = MainContainer.MiniSeasonPassContainer;
        MapScene.Inventory.LastLevel = 64;
        // The period begins now and lasts a day, so the times cannot be what keeps the pass
        // inactive below.
        var times = new Wemble.LiveOps.LiveOpsActivationModel { LiveOpsStatus = Wemble.LiveOps.LiveOpsStatus.Active,
            StartTime = game.Run.Clock.Now, EndTime = game.Run.Clock.Now.AddDays(1) };
        pass.PersistentDataModel.active.isAssetReceived = true;  // as a cloud save says
        var definition = StoredJson.Read<Wemble.Passes.MiniSeasonPassDataModel>(game.Run.Get<Assets>()
            .Load<string>("data/LiveOps/MiniSeasonPass/Definition")!)!;
        // The saved flag claims that the pictures were received, yet the pass must stay inactive
        // because the package is not there. After the download, UpdateActivation checks again.
        pass.ApplyServerPass(times, definition);
        Assert.False(pass.IsCurrentlyActivated);
        game.Await(Downloader.Download("MiniSeasonPass"));
        pass.UpdateActivation();
        Assert.True(pass.IsCurrentlyActivated);
    }

    [Fact]
    public void GiftsOfARestoredDayStayClaimedIfTheDayIsDownloadedLater()
    {
        using var game = SmallGame();
        var cloud = MainContainer.SaveSystemManager.Marshals();
        game.Await(cloud.RestoreGameData("""{"TaskAndDayDataMarshal":{"CurrentDay":5,"DayRewards":{"5":[1]}}}"""));
        // Day 5 is not there yet, so its claims cannot be applied. They still have to appear in
        // the next backup, or saving now would lose them.
        Assert.Contains("\"DayRewards\":{\"5\":[1]}", game.Await(cloud.BackupGameData()));
        game.Await(Downloader.Download("Day5"));
        TaskAndDayDataMarshal.RestoreDownloadedDays();
        var story = game.Run.Get<MetaDataRepository>();
        // The gift is asked for by its percent, which comes from the day model and can therefore
        // be read only after the download.
        Assert.True(story.IsRewardGiven(5, DayProgress.GetRewardConfig(story.FindDayModel(5)!).First().Percent));
    }

    [Fact]
    public void LooksArriveInTheRequestedOrderAndMissingOnesAreEmpty()
    {
        using var map = new MapScene();
        var item = map.Run.Root.FindAllBelow<Wemble.Map.BaseMapItem>().First();
        // The first key is the default look, and the numbers given to Provide count from the key
        // after it: 0 is TomatoCar/1, 1 is Nothing/1 and 2 is TomatoCar/2.
        var provider = new Wemble.Map.SceneObjectAssetProvider(item, ["", "TomatoCar/1", "Nothing/1", "TomatoCar/2"],
            key => new(item.Object, key));
        var came = new List<SceneObject>();
        // Without numbers the callback must not run at all, not even with an empty list.
        provider.Provide(_ => Assert.Fail("Nothing was asked for."));
        provider.Provide(came.AddRange, 2, 1, 0);
        provider.ProvideDefault(came.Add);
        Assert.Equal([("TomatoCar/2", false), ("Empty", true), ("TomatoCar/1", false), ("Empty", true)],
            came.Select(look => (look.Name, look.Active)));
    }

    /// <summary>
    /// Answers at once from the path alone: text becomes a 200 response and null a 404.
    /// </summary>
    sealed class FixedAnswers(Func<string, string?> reply) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken limit) => Task.FromResult(
            reply(request.RequestUri!.AbsolutePath) is { } text
            ? new(HttpStatusCode.OK) { Content = new StringContent(text, Encoding.UTF8) }
            : new HttpResponseMessage(HttpStatusCode.NotFound));
    }

    /// <summary>The server of a club. Its package for the billboard differs from the game's own in one way.</summary>
    sealed class Club : HttpMessageHandler
    {
        const string Label = "BillBoard";

        readonly HttpMessageInvoker own;
        readonly Dictionary<string, List<PackFile>> catalogue;
        /// <summary>
        /// Contents by checksum, which is also the last part of a file's address. Whatever is not
        /// in here is answered by the game's own server.
        /// </summary>
        readonly Dictionary<string, byte[]> changed = [];

        /// <summary>
        /// Applies one change, chosen by name. The names are repeated in the tests and must match a
        /// case exactly, since an unknown one changes nothing.
        /// </summary>
        public Club(World world, string change)
        {
            own = new(new InProcessHandler(world, world.Clock));
            catalogue = world.Content.Read<Dictionary<string, PackFile[]>>("catalogue")
                .ToDictionary(pack => pack.Key, pack => pack.Value.ToList());
            byte[] Bytes(PackFile file) => File.ReadAllBytes(Path.Combine(world.Content.Folder, "packs", file.path));
            // Looked up before the switch, because the changes remove and append entries in the
            // same list.
            var (data, page, table) = (Find(file => file.path.StartsWith("data")), Find(file => file.IsPicturePage),
                Find(file => file.IsPictureTable));
            string text = Encoding.UTF8.GetString(Bytes(data));
            switch (change)
            {
                case "another event's files": catalogue[Label] = catalogue["LuckyWheel"]; break;
                // The content is broken JSON under a path of the game itself, so using it in place
                // of the game's own file would show.
                case "the game's own files too": Add("data/map/scenario_config.json", "{"u8.ToArray()); break;
                case "the game's own pictures too":
                    var pictures = PictureTable.Read(Bytes(table));
                    // Repeats the first entry under the name of a picture the game already has.
                    // The test then checks that coin still comes from the interface group.
                    Replace(table, PictureTable.Write([.. pictures, pictures[0] with { Name = "coin" }]));
                    break;
                case "a member of a newer game": Replace(data, text.Replace("\"mapId\"", "\"season\": 3, \"mapId\"")); break;
                case "a member is missing": Replace(data, text.Replace("\"mapId\"", "\"map\"")); break;
                case "another scale": Replace(data, Regex.Replace(text, @"""scale"":\s*[\d.]+", @"""scale"":3")); break;
                // The catalogue keeps the old sum while other bytes are sent. Reversing them
                // leaves the length right, so only the checksum can reveal the change.
                case "a wrong sum": changed[page.sha256] = [.. Bytes(page).Reverse()]; break;
                case "half a file": changed[page.sha256] = Bytes(page)[..^100]; break;
                // Unlike the two cases above, Replace enters the length and sum of the shortened
                // bytes. The file passes those checks and proves unusable only when it is read.
                case "half a picture": Replace(page, Bytes(page)[..^100]); break;
                case "half a table": Replace(table, Bytes(table)[..^100]); break;
            }
        }

        PackFile Find(Predicate<PackFile> which) => catalogue[Label].Find(which)!;
        void Replace(PackFile file, string text) => Replace(file, Encoding.UTF8.GetBytes(text));

        /// <summary>
        /// Keeps the path but gives the file a new length and sum, so a game that stored the former
        /// version sees a different file.
        /// </summary>
        void Replace(PackFile file, byte[] bytes)
        {
            catalogue[Label].Remove(file);
            Add(file.path, bytes);
        }

        /// <summary>
        /// The same lowercase sum goes into the catalogue and serves as the key in changed, so the
        /// game's request for the new entry finds these bytes.
        /// </summary>
        void Add(string path, byte[] bytes)
        {
            string sum = Convert.ToHexStringLower(SHA256.HashData(bytes));
            catalogue[Label].Add(new(path, bytes.Length, sum));
            changed[sum] = bytes;
        }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken limit)
        {
            // Only the last part of the address counts. The catalogue is written from the edited
            // lists, changed files are found by their sum, and other requests are passed on.
            string name = request.RequestUri!.Segments[^1];
            byte[]? bytes = name == "catalogue.json"
                ? Encoding.UTF8.GetBytes(StoredJson.Write(catalogue)) : changed.GetValueOrDefault(name);
            return bytes == null ? await own.SendAsync(request, limit) : new(HttpStatusCode.OK) { Content = new ByteArrayContent(bytes) };
        }
    }

    /// <summary>
    /// Has to run during the setup of a game, while its run is current and before it asks for the
    /// catalogue.
    /// </summary>
    static void JoinClub(string change) => Run.Current.Get<Web>().SetBuiltInServer(new Club(Run.Current.WithServer(), change));

    /// <summary>
    /// Returns null if the container cannot be loaded, since the ?. then skips the rest of the
    /// chain too.
    /// </summary>
    static BillBoardAsset? Billboard(InsideRun game)
    {
        var pack = game.Run.Get<Assets>().Load<LoadConfig>("data/LiveOps/BillBoard/BillBoardLoadConfig")!;
        return game.Await(game.Run.Get<AssetManagementService>().TryToLoadAsset<BillBoardAssetContainer>(pack))?.assetMapPairs[0].asset;
    }

    /// <summary>
    /// Surplus or foreign content leaves a billboard to show, while a missing member or damaged
    /// bytes leave none.
    /// </summary>
    [Theory]
    [InlineData("another event's files", true)]
    [InlineData("the game's own files too", true)]
    [InlineData("the game's own pictures too", true)]
    [InlineData("a member of a newer game", true)]
    [InlineData("a member is missing", false)]
    [InlineData("a wrong sum", false)]
    [InlineData("half a file", false)]
    [InlineData("half a picture", false)]
    [InlineData("half a table", false)]
    public void FaultyPackageDisablesOnlyItsEventAndOnlyUntilItIsCorrected(string fault, bool isThere)
    {
        using (var town = new MapScene(() => JoinClub(fault), data: folder))
            Assert.Equal((isThere, "interface"), (Billboard(town) != null, town.Run.Get<Pictures>().Of("coin").StoredSizes[0].Page.Group));
        // Same folder, but with the regular server: nothing left behind by the faulty package may
        // prevent the billboard from loading now.
        using var atHome = new OnlineGame(data: folder);
        Assert.NotNull(Billboard(atHome));
    }

    [Fact]
    public void DownloadedPackageIsUpdatedOrStaysInUse()
    {
        float own;
        using (var game = new OnlineGame(data: folder)) own = Billboard(game)!.scale;
        // The order matters, as each game starts with what the previous one stored. The half table
        // follows a good package with scale 3 and must leave that in use; the next package brings
        // back the game's own scale, and the last one sets 3 again for the offline check.
        foreach (var (change, scale) in (ReadOnlySpan<(string, float)>)[("another scale", 3), ("half a table", 3),
            ("a member of a newer game", own), ("another scale", 3)])
        {
            using var game = new OnlineGame(_ => JoinClub(change), data: folder);
            Assert.Equal(scale, Billboard(game)?.scale);
        }
        using var offline = new OnlineGame(game => game.World.Faults.Add(new("/packs") { IsUnreachable = true }), data: folder);
        Assert.Equal(3, Billboard(offline)?.scale);
    }

    [Fact]
    public void RequiredDownloadIsRepeatedUntilTheDaysAreThere()
    {
        using var game = SmallGame(day: 6);
        // Fails a single request, so the first attempt ends in the popup and the repeated one can
        // succeed.
        game.World.Faults.Add(new("/packs/files") { IsUnreachable = true, Times = 1 });
        game.Run.Scenes.Open("Splash");
        game.Until("the failure is told", () => MainContainer.PopupManager?.Top is DownloadFailedPopup);
        game.Run.Play(.6);
        // Pressing Back must not get the player past the failure: "go on" still has to be there to
        // tap, and it starts the download again.
        game.Hand.Key(EditKey.Back);
        game.Run.Play(.6);
        game.Hand.Tap("go on");
        game.Until("the days are there", () => Downloader.IsLabelDownloadedCacheBase("Day8"));
        Assert.Equal(8, game.Run.Get<MetaDataRepository>().GetAvailableDayDataList().Count);
    }

    [Fact]
    public void RetryCountsThePacksThatWereDownloadedBefore()
    {
        var progress = new DownloadProgress();
        progress.Begin([2_000_000, 3_000_000, 5_000_000], [2_000_000]);
        progress.BeginPack(3_000_000);
        // The stored pack counts in both texts, making the new one the second of three and 2 of 10
        // million bytes done. Percent still starts at 0.
        Assert.Equal(("2/3", "2/10Mb", 0), (progress.PackText, progress.VolumeText, progress.Percent));
    }

    [Fact]
    public void OnlineEntriesReplaceOfflineOnesAndAnAssetIsUnloadedOnce()
    {
        using var game = new OnlineGame();
        // The key is built from the first letter only, so "b" and "b'" share b_online and collide
        // in the merge. The replacement takes the old position, and the new "d" goes to the end.
        static LoadRepository Of(params string[] values) =>
            new([.. values.Select(value => new LoadConfig($"{value[0]}_online") { directAsset = value })]);
        Assert.Equal(["a", "b'", "c", "d"], LoadRepository.Merge(Of("a", "b", "c"), Of("b'", "d"), _ => { })
            .Values.Select(entry => entry.directAsset));
        var service = new AssetManagementService(game.Run);
        service.SetLists(Of("a"), null);
        // The entry is in the list but cannot be found until online content is switched on.
        Assert.Throws<KeyNotFoundException>(() => game.Await(service.LoadAssetAsync<string>("a")));
        service.ShouldLoadOnlineContent(true);
        string asset = game.Await(service.LoadAssetAsync<string>("a")).Asset;
        service.UnloadLoadAsset(asset);
        Assert.Throws<AssetNotFound>(() => service.UnloadLoadAsset(asset));
    }

    [Fact]
    public void OnlyALevelWithTheRightNumberReplacesTheGamesOwn()
    {
        var asked = new List<string>();
        using var map = new MapScene(() =>
        {
            // Two below the last level, so that exactly three levels are left to ask for.
            MapScene.Inventory.LastLevel = Run.Current.Get<LevelSource>().LastLevel - 2;
            string level = Run.Current.Get<Assets>().Load<string>($"data/levels/{MapScene.Inventory.LastLevel}")!;
            Run.Current.Get<Web>().SetBuiltInServer(new FixedAnswers(path =>
            {
                if (path.StartsWith("/levels")) asked.Add(path);
                // The first answer fits its level, the second repeats the same text for the next
                // number, and the third is broken JSON. Only the first may be cached.
                return asked.Count == 3 ? "{" : level;
            }));
        });
        int number = MapScene.Inventory.LastLevel;
        Assert.Equal(Enumerable.Range(number, 3).Select(n => $"/levels/DEF/{n}.json"), asked);
        Assert.Equal([number], LevelOnlineLoaderPrefs.GetCachedLevelsNumber());
        Assert.True(map.Run.Get<LevelSource>().TryToReplace(number, LevelOnlineLoaderPrefs.GetCachedLevel(number)));
        map.Run.Clock.Shift(TimeSpan.FromMinutes(10));
        Assert.True(LevelOnlineLoaderPrefs.KeepIfValid(number, 15));
        map.Run.Clock.Shift(TimeSpan.FromMinutes(10));
        // Now 20 minutes have passed against a limit of 15. The successful check at 10 minutes
        // must not have renewed the time, or the level would still be kept.
        Assert.False(LevelOnlineLoaderPrefs.KeepIfValid(number, 15));
    }

    [Fact]
    public void LevelWithATimeInTheFutureExpiresLikeAnyOther()
    {
        using var run = new Run();
        using var here = run.Enter();
        LevelOnlineLoaderPrefs.CacheLevel(7, "{}");
        LevelOnlineLoaderPrefs.SetLastTimeTryToCacheFromServer(7);
        // Moving the clock back puts the stored time 30 days ahead. The level is kept at first but
        // must expire 16 minutes later, not after the 30 days have gone by.
        run.Clock.Shift(TimeSpan.FromDays(-30));
        Assert.True(LevelOnlineLoaderPrefs.KeepIfValid(7, 15));
        run.Clock.Shift(TimeSpan.FromMinutes(16));
        Assert.False(LevelOnlineLoaderPrefs.KeepIfValid(7, 15));
    }

    /// <summary>
    /// The 9 tries belong to the 10 seconds played after the dialog is asked for, so the two have
    /// to be changed together.
    /// </summary>
    [Theory]
    [InlineData(true, 9)]
    [InlineData(false, 1)]
    public void RequiredLevelIsRequestedUntilTheServerAnswers(bool isDead, int tries)
    {
        using var map = new MapScene(() => Run.Current.WithServer().Faults.Add(new("/levels") { IsUnreachable = isDead }));
        map.Run.Play(10);
        ABTestRepository.ForceLevelConfigs.Save($$"""{"fdl":[{{MapScene.Inventory.LastLevel}}]}""");
        // Drops the requests made while the map was starting, so that only those caused by opening
        // the level are counted.
        map.Run.World().ReceivedRequests.Clear();
        MetaContainer.MetaGameController!.CloseAllDialogAndShowLevelStart();
        map.Run.Play(10);
        Assert.Equal(tries, map.Run.World().ReceivedRequests.Count(request => request.Path.StartsWith("/levels")));
        // The start panel must stay away while the server is unreachable, and be on top once the
        // level has been answered.
        Assert.Equal(isDead, MapScene.Popups.Top is not LevelStartPanelManager);
    }
}
