using Wemble.Board;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Ui;

public class LoadingTests
{
    static LoadingCanvas Canvas => MainContainer.LoadingCanvas;
    static LoadingScreen Screen => Canvas.Object.FindBelow<LoadingScreen>()!;

    [Theory]
    [InlineData(true, 1.61)]
    [InlineData(false, .7)]
    public void TheLevelLoadsWithItsBoostersWhenTheLoadingScreenIsReady(bool withHints, double coverSeconds)
    {
        using var map = new MapScene();
        map.Run.Get<Assets>().Load<LoadingSpritesModel>("data/LoadingSprites")!.IsAnEnabledFeature = withHints;
        var next = CoreContainer.GameLevelController;
        var driver = MetaContainer.MetaGameController!;
        driver.LoadLevelScene(next.LoadLevelModel(21), new HashSet<ItemType> { ItemType.Rocket, ItemType.DiscoBall });
        driver.LoadLevelScene(next.LoadLevelModel(22), new HashSet<ItemType> { ItemType.Bomb });
        Assert.Equal((21, true, false, true), (next.LoadedLevelNumber, next.HasBoosterRocket, next.HasBoosterBomb, next.HasBoosterDisco));
        map.Until("the cover comes", () => Canvas.IsActive);
        double came = map.Run.Clock.Time;
        Assert.Equal(withHints, Screen.Hint != null);
        map.Until("the map is gone", () => !map.Run.Scenes.IsOpen("Meta"));
        Assert.InRange(map.Run.Clock.Time - came, coverSeconds - .02, coverSeconds + .2);
    }

    [Fact]
    public void LoadingScreenShowsNoHintTwiceInARow()
    {
        using var map = new MapScene(() => CoreContainer.GameLevelController.LoadedLevelNumber = 10);
        var hints = new List<int>();
        for (int start = 0; start < 20; start++)
        {
            Canvas.ShowItemWithAnimation(withHint: true);
            hints.Add(Screen.Hint!.Value.Index);
        }
        Assert.DoesNotContain(hints.Zip(hints.Skip(1)), pair => pair.First == pair.Second);
    }

    [Fact]
    public void ChangingTheMapShowsATaxiAndAMessageIfItTakesLong()
    {
        using var map = new MapScene();
        Canvas.LoadMapSwitchEnterAnimation(isHomeward: false);
        map.Until("the cover rests", Canvas.IsAnimationReady);
        Assert.Contains("loading-ride#taxi", Screen.Object.FindAllBelow<Sprite>().Select(s => s.Picture!.Name));
        Canvas.ShowItemWithAnimation();
        map.Run.Play(.1);
        var flowers = Screen.Object.FindBelow<LeafFrame>();
        Assert.NotNull(flowers);
        Canvas.StartToShowMaybeWaitALittleText();
        map.Run.Play(1);
        Assert.False(map.Hand.Sees(PlainTerms.Scene_Loading));
        map.Run.Play(3);
        Assert.True(map.Hand.Sees(PlainTerms.Scene_Loading));
        Assert.Same(flowers, Screen.Object.FindBelow<LeafFrame>());
        Canvas.StopShowingWaitALittleText();
        map.Run.Play(.1);
        Assert.False(map.Hand.Sees(PlainTerms.Scene_Loading));
    }
}
