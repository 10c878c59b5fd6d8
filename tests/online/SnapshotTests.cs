using Wemble.DevTools;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Online;

public sealed class SnapshotTests : InFolder
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void SnapshotRestoresWhatItContains(bool isLocal)
    {
        using var game = new OnlineGame(data: folder);
        var (prefs, stock) = (game.Run.Get<Prefs>(), MainContainer.MetaInventory);
        ISaveGame keeper = isLocal ? new LocalSaveGame(game.Run) : new ServerSaveGame(game.Run);
        Assert.False(game.Await(keeper.LoadAll()));
        StoryRehearsal.SetDataBase(10020);
        (stock.LastLevel, stock.Rake) = (17, 4);
        stock.AddInfinityTime(30);
        prefs.Set("UserValueKey2", 2);
        prefs.Set("Char_Pos_Zozo", "1,2,3");
        prefs.Set("Endless_Treasure_Is_Active", 0);
        string Taken() => StoredJson.Write(new GameAnalyzer(game.Run).BuildAll());
        string before = Taken();
        Assert.True(game.Await(keeper.SaveAll()));

        prefs.DeleteAll();
        prefs.Encrypted.DeleteAll();
        Assert.True(game.Await(keeper.LoadAll()));
        Assert.Equal(before, Taken());
        prefs.Set("UserValueKey2", 3);
        game.Await(keeper.LoadAll());
        Assert.Equal(3, prefs.Int("UserValueKey2"));

        Assert.Equal(!isLocal, keeper.DeleteAll());
        Assert.Equal(isLocal, prefs.Has("UserValueKey2"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TownIsRestoredTogetherWithTheStory(bool hasTown)
    {
        using var map = StoryMap.Before(10026, stars: 0, folder);
        int[] Looks() => [.. ((string[])["Fountain", "Lamps.2", "Clock"]).Select(MapServices.Current.Variation.GetCurrentVariationIndex)];
        void Load(GameDataBucket snapshot)
        {
            new GameDataLoader(map.Run).ApplySavedData(StoredJson.Read<GameDataBucket>(StoredJson.Write(snapshot))!);
            map.Open();
        }

        int[] before = Looks();
        var taken = new GameAnalyzer(map.Run).BuildAll();
        if (!hasTown) taken.town = null;
        StoryRehearsal.StartAt(StoryRehearsal.TheEnd);
        map.Open();
        Assert.NotEqual(before, Looks());
        Load(taken);
        Assert.Equal(before, Looks());
    }

    [Fact]
    public void SnapshotOfAFinishedStoryLeavesNoTaskInTheList()
    {
        using var map = StoryMap.Before(StoryRehearsal.TheEnd, stars: 0, folder);
        var finishedStory = new GameAnalyzer(map.Run).BuildAll();
        StoryRehearsal.SetDataBase(10026);
        var tasks = map.Run.Get<MetaDataRepository>().CurrentTasks;
        Assert.NotEmpty(tasks);
        new GameDataLoader(map.Run).ApplySavedData(finishedStory);
        Assert.Empty(tasks);
    }

    [Fact]
    public void FailedReadUploadsNothing()
    {
        using var map = new MapScene(() => Run.Current.WithServer().Faults.Add(new("/v2/storage") { Status = 500, Times = 1 }));
        map.Run.Play(async () => Assert.False(await new ServerSaveGame(map.Run).LoadAll()));
        Assert.Single(map.Run.World().ReceivedRequests, request => request.Path == "/v2/storage");
    }

    [Theory]
    [InlineData("a-late-identifier", "a-late-identifier")]
    [InlineData("", "DEVICE_ID_")]
    public void FirstRequestWaitsForTheAdvertisingIdentifier(string answer, string sent)
    {
        using var game = new OnlineGame(g => g.Run.Get<Device>().RequestAdvertisingId = async () =>
        {
            await Task.Delay(TimeSpan.FromSeconds(3), g.Run.Clock);
            return (answer, "");
        });
        game.Run.Scenes.Open("Splash");
        game.Until("the server is asked", () => game.RequestsTo("/info") > 0);
        Assert.Contains($"\"deviceId\":\"{sent}", game.World.ReceivedRequests.Find(request => request.Path == "/info")!.BodyText);
        Assert.DoesNotContain(game.Run.Log, line => line.Contains(ABTestRepository.GetAdvertisementId()));
    }
}
