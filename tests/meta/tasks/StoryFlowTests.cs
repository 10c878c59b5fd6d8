using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Tests.Meta.StoryMap;

namespace Wemble.Tests.Meta;

public class StoryFlowTests
{
    static void GoFromCardToLevelPanel(MapScene map)
    {
        map.Learn(LocalizationTerms.Meta.Tutorial.NewTask);
        map.Learn(LocalizationTerms.Meta.Tutorial.TaskPanel);
        map.Learn(LocalizationTerms.Meta.Tutorial.DoTakFirst);
        map.Until("they are sent to the level", () => MapScene.Popups.Top is NotEnoughStarPopup && map.Hand.TryTap("go on"));
        Assert.True(Assert.IsType<LevelStartPanelManager>(MapScene.Popups.Top).IsFromTutorial);
    }

    [Fact]
    public void LessonsLeadToTheFirstLevelUntilItIsWonAndThenToTheFirstTask()
    {
        using var map = new MapScene(TranslationUtil.SetEnglish, opening: true);
        Assert.Equal(10000, Playing?.Id);
        map.SkipScene();
        map.Until("the lesson shows", () => Spotlight.Shown != null);
        map.Run.Play(1);
        Assert.False(map.Hand.TryTap("play") || map.Hand.TryTap("icon-settings"));
        GoFromCardToLevelPanel(map);

        map.Open();  // the level was lost
        GoFromCardToLevelPanel(map);

        (MapScene.Inventory.LastLevel, MapScene.Inventory.CurrentStar, MetaTutorialController.IsTutorialPart1Finished) = (2, 1, true);
        map.Open();
        map.Open();  // they left before they clicked
        map.Learn(LocalizationTerms.Meta.Tutorial.TaskManagerIcon);
        map.Learn(LocalizationTerms.Meta.Tutorial.SeeFirstTask);
        map.Until("the task plays", () => Playing?.Id == 10001);
        Assert.Equal(0, MapScene.Inventory.CurrentStar);
    }

    [Fact]
    public void PlayersOfOlderVersionsKeepTheirStarsAndNeedNoLesson()
    {
        using var map = new MapScene(() =>
        {
            TranslationUtil.SetEnglish();
            (MapScene.Inventory.LastLevel, MapScene.Inventory.CurrentStar, MetaTutorialController.IsTutorialPart1Finished) = (41, 40, true);
            MetaPopupWrapper.RequestToShowPopup(PopupName.RateUs);
        }, opening: true);
        map.SkipScene();
        map.Until("they are greeted", () => MapScene.Popups.Top is RateUsPopup);
        Assert.Equal((40, null), (MapScene.Inventory.CurrentStar, Spotlight.Shown));
    }

    [Fact]
    public void InterruptedSceneOfAPrizeIsFollowedByTheStartOfTheDay()
    {
        const int PinwheelBed = 20180;
        int opening = 0;
        using var map = new MapScene(() =>
        {
            opening = Store.FindDayModel(4)!.GetStartTask()!.Id;
            StoryRehearsal.StartAt(opening);
            Run.Current.Get<ResumeRecord>().TaskStarted(PinwheelBed);
        }, opening: true);
        Assert.Equal(PinwheelBed, Playing?.Id);
        map.SkipScene();
        map.Until("the day is opened", () => Playing?.Id == opening);
    }

    [Theory]
    [InlineData(-7)]
    [InlineData(int.MaxValue)]
    public void DamagedDayIsRestoredFromTheTasks(int stored)
    {
        using var map = Before(10030, stars: 0);
        var story = map.Run.Get<MetaDataRepository>();
        int day = story.GetCurrentDay();
        story.SaveDay(stored);
        Assert.Equal((day, true), (story.GetCurrentDay(), day > 1));
    }

    [Fact]
    public void CardsOfNewTasksAppearOneAfterAnotherAndTheButtonIsMarked()
    {
        using var map = Before(10001, stars: 1);
        map.OpenList();
        map.Pay(10001);
        map.SkipScene();
        Assert.Equal([10002, 10003], OpenTasks);
        foreach (string title in (string[])["The Sneezing Leaves", "A New Gate"])
        {
            map.Until("a card comes", () => map.Hand.Sees(title));
            double came = map.Run.Clock.Time;
            Assert.Single(map.Run.Root.FindAllBelow<NewTaskItem>());
            map.Until("it has gone", () => !map.Hand.Sees(title));
            Assert.InRange(map.Run.Clock.Time - came, 1.75, 2.1);
        }
        Assert.True(Store.HasTaskManagerNotif);
    }

    [Fact]
    public void CardsOfNewTasksWaitForADialogAndTheCameraZoomsOut()
    {
        using var map = Before(10001, stars: 1);
        map.OpenList();
        map.Pay(10001);
        map.SkipScene();
        map.Run.Play(.3);
        MetaContainer.MetaHudPanel!.ShowHeartPopup();
        map.Run.Play(8);
        Assert.Equal(MapCameraController.NearestSize, MetaContainer.MapCameraController!.GetZoom(), .01);
        MapScene.Popups.RemoveAllDialogs();
        map.Until("the first card comes", () => map.Hand.Sees("The Sneezing Leaves"));
    }

    [Fact]
    public void InterruptedSceneOfAPrizeContinuesAtTheNextStart() => InFolder(folder =>
    {
        const int PinwheelBed = 20180;
        using (var first = Before(StoryRehearsal.TheEnd, stars: 0, folder))
        {
            MetaContainer.MetaGameController!.RunScenarioTask(first.Run.Get<StoryBook>().Scene(PinwheelBed)!);
            first.Until("its second step plays", () => Playing != null && MetaContainer.ScenarioPlayer!.StepIndex == 1);
            Assert.False(Theatre.Elements.Visibility.IsVisible("ClawPinwheels"));
        }
        using var map = new MapScene(TranslationUtil.SetEnglish, folder, opening: true);
        map.Until("it goes on", () => Playing?.Id == PinwheelBed);
        map.SkipScene();
        map.Open();
        Assert.Equal((true, null), (Theatre.Elements.Visibility.IsVisible("ClawPinwheels"), Playing));
    });

    [Fact]
    public void LastTaskOfADayStartsTheNextDay()
    {
        using var map = Before(10006, stars: 1);
        map.OpenList();
        map.Pay(10006);
        map.SkipScene();
        Assert.Equal(2, Store.GetCurrentDay());
        var music = map.Run.Get<Music>().Of("map");
        map.Run.Play(3);
        Assert.Equal((Store.CurrentDay?.GetStartTask(), 0), (Playing, music.Volume));
        map.Run.Play(.6);
        Assert.True(music.Volume > 0);
    }

    [Fact]
    public void AfterTheLastDayTheMapStillGreetsAndPlaysAFeaturesScene()
    {
        using var map = Before(StoryRehearsal.TheEnd, stars: 0, prepare: () => MetaPopupWrapper.RequestToShowPopup(PopupName.RateUs));
        map.Until("they are greeted", () => MapScene.Popups.Top is RateUsPopup);
        MapScene.Popups.RemoveAllDialogs();
        bool hasEnded = false;
        MetaContainer.MetaGameController!.RunScenarioTask(new() { Id = 29999, TaskStep = Store.FindTask(10001)!.TaskStep },
            onFinished: () => hasEnded = true);
        map.SkipScene();
        map.Until("the map is theirs again", () => hasEnded && MetaContainer.MetaHudPanel!.IsShown);
        Assert.Equal(Store.DayCount + 1, Store.GetCurrentDay());
    }

    [Fact]
    public void DevelopersPlayAnyTaskUnpaidAndWithoutGreetings()
    {
        using var map = Before(10001, stars: 0);
        MetaPopupWrapper.RequestToShowPopup(PopupName.RateUs);
        new Wemble.DevTools.TaskOptions(map.Run) { Day = 2, TaskIndex = 2 }.PlayChosenTask();
        map.Until("it plays", () => Playing?.Id == 10011);
        map.SkipScene();
        map.Run.Play(2);
        Assert.Equal((true, true, null), (Store.IsTaskFinished(10006), Store.IsTaskFinished(10011), MapScene.Popups.Top));
    }

    [Fact]
    public void FinishedTaskIsFoundAlsoIfAnEarlierDayIsNotOnTheDevice()
    {
        using var map = Before(10013, stars: 0);
        Store.IsDayDownloaded = day => day != 1;
        Assert.True(map.Run.Get<TaskStates>().HasFinished(day: 2, task: 1));
    }

    [Fact]
    public void DueTaskThatIsMissingInTheListIsAddedAtTheNextVisit()
    {
        using var map = Before(10002, stars: 0);
        Store.RemoveFromCurrent(Store.FindTask(10003)!);
        map.Open();
        Assert.Equal([10002, 10003], OpenTasks);
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(30, 30)]
    public void SkippingTheLessonsNeverLowersTheLevel(int level, int after)
    {
        using var map = new MapScene(() => MapScene.Inventory.LastLevel = level);
        StoryRehearsal.SetMetaTutorialDone();
        Assert.Equal(after, MapScene.Inventory.LastLevel);
    }
}
