using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Tests.Meta.StoryMap;

namespace Wemble.Tests.Meta;

public class TaskListTests
{
    static int Rows => MapScene.Popups.Top!.Object.FindAllBelow<TaskManagerItem>().Count();

    static void MarkPlayed(int taskId) => Run.Current.Get<TaskStates>().UpdateTaskStates(Store.FindTask(taskId)!);

    [Fact]
    public void StarsAreTakenASecondAfterTheTapWhateverThePlayerDoesMeanwhile()
    {
        using var map = Before(10002, stars: 1);
        map.OpenList();
        map.Hand.Tap("do 10002");
        map.Run.Play(.4);
        foreach (string other in (string[])["do 10002", "do 10003", "Messages", "close"]) map.Hand.TryTap(other);
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.5);
        Assert.Equal((1, InboxTabsState.TaskTab), (MapScene.Inventory.CurrentStar, Assert.IsType<TaskInboxPopup>(MapScene.Popups.Top).Tab));
        map.Run.Play(.2);
        Assert.Equal((0, 10002, -1), (MapScene.Inventory.CurrentStar, Playing?.Id, map.Run.Get<ResourceJournal>()
            .Balance(Currencies.Star)));
        Assert.Null(MapScene.Popups.Top);
    }

    [Fact]
    public void EscapeClosesAGiftsBubbleBeforeTheListAndItCanBeOpenedAgain()
    {
        using var map = Before(10002, stars: 1);
        map.OpenList();
        for (int time = 0; time < 2; time++)
        {
            map.Hand.Tap("gift 1");
            map.Run.Play(.5);
            Assert.NotNull(map.Run.Root.FindBelow<ProgressRewardBubble>());
            map.Hand.Key(EditKey.Back);
            map.Run.Play(.5);
            Assert.Null(map.Run.Root.FindBelow<ProgressRewardBubble>());
        }
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.5);
        Assert.Null(MapScene.Popups.Top);
    }

    [Fact]
    public void TooFewStarsAreNotTaken()
    {
        using var map = Before(10002, stars: 1, prepare: () => Store.FindTask(10002)!.TaskStarCount = 4);
        map.OpenList();
        map.Hand.Tap("do 10002");
        map.Run.Play(1.5);
        Assert.IsType<NotEnoughStarPopup>(MapScene.Popups.Top);
        Assert.Equal((1, null), (MapScene.Inventory.CurrentStar, Playing));
    }

    [Theory]
    [InlineData(.9, 3, false)]
    [InlineData(1.05, 2, true)]
    public void KilledGameHasTakenTheStarsAndStartedTheTaskOrDoneNeither(double afterTap, int stars, bool plays) => InFolder(folder =>
    {
        using (var map = Before(10002, stars: 3, folder))
        {
            map.OpenList();
            map.Hand.Tap("do 10002");
            map.Run.Play(afterTap);
            map.Run.Get<Prefs>().CloseWithoutSaving();
        }
        using var next = new MapScene(data: folder);
        Assert.Equal((stars, plays), (MapScene.Inventory.CurrentStar, Playing?.Id == 10002));
    });

    [Fact]
    public void HalfATaskCostsHalfItsStarsRoundedDownAndTheSecondHalfHasNoCard()
    {
        using var map = Before(10005, stars: 5, prepare: () => Store.FindTask(10005)!.TaskStarCount = 5);
        map.OpenList();
        map.Pay(10005);
        map.SkipScene();
        Assert.False(map.Run.PlayUntil(() => map.Run.Root.FindBelow<NewTaskItem>() != null, 3));
        Assert.Equal((3, false), (MapScene.Inventory.CurrentStar, Store.IsTaskFinished(10005)));
        map.OpenList();
        map.Pay(10005);
        map.SkipScene();
        Assert.Equal((1, true), (MapScene.Inventory.CurrentStar, Store.IsTaskFinished(10005)));
    }

    [Theory]
    [InlineData(1 / 8f, 12, 12, true)]
    [InlineData(3 / 8f, 38, 38, false)]
    [InlineData(.5f, 50, 50, true)]
    [InlineData(.49f, 49, 50, false)]
    [InlineData(7 / 10f, 70, 70, true)]
    public void ProgressIsShownRoundedButGiftsNeedTheExactShare(float share, int reads, int giftAt, bool isReached) =>
        Assert.Equal((reads, isReached), (DayProgress.ToPercent(share), DayProgress.Reaches(share, new() { Percent = giftAt })));

    [Theory]
    [InlineData("""[{"current_day":1,"reward_data":[{"p":10,"reward":[{"t":10,"v":7}]},{"p":20,"reward":[{"t":10,"v":8}]}]}]""", 2, 15)]
    [InlineData("""[{"current_day":2,"reward_data":[{"p":10,"reward":[{"t":10,"v":7}]}]}]""", 1, 50)]
    [InlineData("""[{"current_day":1,"reward_data":[null]}]""", 1, 50)]
    [InlineData("[{", 1, 50)]
    public void GiftsOfADayAreThoseOfTheServerOrTheGameAndComeOnce(string remote, int gifts, int coins)
    {
        using var map = Before(10001, stars: 0, prepare: () => ABTestRepository.TaskDayRewardConfig.Save(remote));
        int before = MapScene.Inventory.CurrentCoin;
        MarkPlayed(10001);
        MarkPlayed(10002);
        HashSet<BasePopup> opened = [];
        map.OpenList();
        map.Until("the gifts are taken", () =>
        {
            if (MapScene.Popups.Top is GiftUnpackerPopup gift && map.Hand.TryTap("go on")) opened.Add(gift);
            return opened.Count > 0 && MapScene.Popups.Top is not GiftUnpackerPopup;
        });
        Assert.Equal((null, true), (MapScene.Popups.Top, Store.HasTaskManagerNotif));
        map.OpenList();
        Assert.Equal((gifts, coins, 1), (opened.Count, MapScene.Inventory.CurrentCoin - before, Rows));
        Assert.True(map.Hand.Sees("40%"));
    }

    [Fact]
    public void GiftIsGivenAtTheNextStartIfTheGameIsKilledWhileTheBarFills() => InFolder(folder =>
    {
        int before;
        using (var map = Before(10002, stars: 0, folder))
        {
            before = MapScene.Inventory.CurrentCoin;
            MarkPlayed(10002);
            map.OpenList();
            map.Run.Get<Prefs>().CloseWithoutSaving();
        }
        using var next = new MapScene(data: folder);
        next.OpenList();
        next.Run.Play(3);
        Assert.IsType<TaskInboxPopup>(MapScene.Popups.Top);
        Assert.Equal((50, 2), (MapScene.Inventory.CurrentCoin - before, Store.GetTotalTaskFinished(1)));
    });

    [Fact]
    public void ReturningFromTheMessagesShowsEachTaskOnce()
    {
        int fetched = 0;
        using var map = Before(10002, stars: 0, prepare: () => Run.Current.Get<MapSockets>()
            .MessagesShown.Add(FeaturesType.Clan, () => fetched++));
        map.OpenList();
        map.Hand.Tap("Messages");
        map.Run.Play(.3);
        Assert.Equal((0, 1, true), (Rows, fetched, map.Hand.Sees(LocalizationTerms.Tasks.NoMessages)));
        map.Hand.Tap(LocalizationTerms.Inbox.Buttons.Task.Title);
        map.Run.Play(.3);
        Assert.Equal(2, Rows);
    }

    [Fact]
    public void DayThatIsNotDownloadedShowsOnlyADownloadButton()
    {
        using var map = Before(10002, stars: 1);
        Store.IsDayDownloaded = _ => false;
        map.OpenList();
        Assert.Equal(0, Rows);
        map.Hand.Tap("download");
        map.Until("the start is shown", () => map.Run.Scenes.IsOpen("Splash"));
    }

    [Fact]
    public void AfterTheLastDayTheListIsCompleteAndAnnouncesMore()
    {
        using var map = Before(StoryRehearsal.TheEnd, stars: 3);
        map.OpenList();
        Assert.True(map.Hand.Sees("100%") && map.Hand.Sees(LocalizationTerms.Meta.Popup.TaskManager.ToBeContinued));
        var states = map.Run.Get<TaskStates>();
        Assert.Equal((0, Store.DayCount, true), (Rows, states.FindLastDay()!.DayNumber, states.FindLastTask()!.IsDayFinishTask));
    }
}
