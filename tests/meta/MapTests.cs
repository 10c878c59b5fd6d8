using SkiaSharp;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Tests.Meta;

public class MapTests
{
    [Fact]
    public void LevelThatCannotBeReadShowsTheComingSoonDialog()
    {
        using var folder = new TempFolder();
        string broken = Path.Combine(folder, "12.json");
        File.WriteAllText(broken, """{ "ln": 12, "gr": [{ "c": [{ "c": "crate" }] }] }""");
        using var map = new MapScene(() =>
        {
            MapScene.Inventory.LastLevel = 12;
            Run.Current.Get<Assets>().Mount("data/levels/12", broken);
        });
        map.Hand.Tap("play");
        Assert.IsType<ComingSoonPopup>(MapScene.Popups.Top);
    }

    [Fact]
    public void PlayButtonStartsTheReachedLevel()
    {
        using var map = new MapScene(() => MapScene.Inventory.LastLevel = 12);
        map.Hand.Tap("play");
        map.Run.Play(.6);
        map.Hand.Tap("play");
        map.Until("the level is seen", () => map.Run.Scenes.IsOpen("Game") && !MainContainer.LoadingCanvas.IsActive);
        Assert.Equal(12, CoreContainer.LevelManager!.CurrentLevelData.LevelNumber);
    }

    [Fact]
    public void PlayersWhoWonEverythingAreToldThatMoreIsComing()
    {
        using var map = new MapScene(() => MapScene.Inventory.LastLevel = 100_000);
        map.Hand.Tap("play");
        Assert.IsType<Wemble.Tournaments.UpdateForNewLevel>(MapScene.Popups.Top);
    }

    [Fact]
    public void ButtonsAreHiddenDuringDialogsAndReturnEvenAfterAShortOne()
    {
        using var map = new MapScene();
        var hud = MetaContainer.MetaHudPanel!;
        MapScene.Popups.ShowDialog<HeartPopup>(HeartPopup.Path);
        map.Run.Play(.1);
        Assert.False(hud.IsShown);
        MapScene.Popups.RemoveLastDialog();
        map.Run.Play(1);
        Assert.True(hud.IsShown);
        map.Hand.Tap("icon-settings");
    }

    [Fact]
    public void BackKeyAsksBeforeItClosesTheGame()
    {
        using var map = new MapScene();
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.5);
        map.Hand.Tap("Yes");
        Assert.True(map.Run.Get<GameExit>().IsRequested);
    }

    [Fact]
    public void LessonOfAFeatureIsShownInFrontOfTheMap()
    {
        using var map = new MapScene();
        var tutorial = MetaContainer.MetaHudTutorialModel!;
        tutorial.SetTutorial(hasBubble: true, icon: null, "در 3 روز");
        map.Run.Play(.5);
        Assert.True(map.Hand.Sees("در ۳ روز"));
        map.Hand.TapAt(Spotlight.Shown!.PlaceToClick);
        map.Run.Play(.1);
        Assert.Equal((false, null), (tutorial.ShownTutorial, Spotlight.Shown));
    }

    [Theory]
    [InlineData(15, true, 0)]
    [InlineData(16, false, 0)]
    [InlineData(16, true, 1)]
    public void PlayerIsAskedForARatingOnceAfterALevel(int reached, bool isFromLevel, int times)
    {
        using var map = new MapScene(() => MapScene.Inventory.LastLevel = reached);
        int asked = 0;
        for (int visit = 0; visit < 2; visit++)
        {
            CoreContainer.GameLevelController.IsReturnFromLevel = isFromLevel;
            map.Open();
            Assert.False(CoreContainer.GameLevelController.IsReturnFromLevel);
            if (MapScene.Popups.Top is RateUsPopup) asked++;
        }
        Assert.Equal(times, asked);
    }

    [Fact]
    public void AWonLevelCountsAsTheLessonAboutNewTasksButNotAsTheFirstPart()
    {
        using var map = new MapScene(() => MetaTutorialController.IsTutorialPart1Finished = true, opening: true);
        Assert.Equal((1, false), (map.Run.Get<Prefs>().Int("Tutorial_Meta_New_Task"), MetaTutorialController.IsTutorialPart1Finished));
    }

    [Fact]
    public void StateOfTheLastVisitDoesNotBlockTheNextOne()
    {
        using var map = new MapScene();
        var state = MetaContainer.MetaStateModel;
        state.IsMetaRunningTask = state.IsMetaShowingPopup = true;
        map.Open();
        Assert.Equal((false, false, true),
            (state.IsMetaCurrentlyBusyWithStartUpTasks(), state.IsMetaShowingPopup, state.IsMetaPopupWrapperDone));
    }

    [Fact]
    public void ScreenIsNeverBlackAfterTheMapHasOpened()
    {
        using var map = new MapScene();
        var load = map.Run.Scenes.Open("Meta");
        MainContainer.LoadingCanvas.ShowItemWithAnimation();
        map.Run.Play(.5);
        map.Until("the map is open", () => load.IsDone);
        for (int i = 0; i < 25; i++)
        {
            map.Run.Play(.1);
            using var seen = SKBitmap.Decode(map.Run.TakePicture());
            Assert.True(seen.Pixels.Where((_, n) => n % 997 == 0).Average(c => (c.Red + c.Green + c.Blue) / 3.0) > 90,
                $"It is dark after {i / 10.0} seconds.");
        }
    }
}
