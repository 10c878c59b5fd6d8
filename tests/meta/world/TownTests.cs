using System.Numerics;
using Wemble.Map;
using Wemble.Meta;
using static Wemble.Tests.Meta.TownScene;

namespace Wemble.Tests.Meta;

public class TownTests
{
    static float Loaded(int area) => Elements.Decomposition.GetDecompositionCompletePercentage($"Ruins.{area}");

    [Fact]
    public void MapIsChangedBehindTheLoadingScreenAndOnlyAfterTheLakeIsUnlocked()
    {
        using var map = new MapScene();
        Assert.False(map.Hand.TryTap("other map"));
        ScenarioMap.SetMapIdAvailable(2, true);
        map.Run.Play(1.1);
        map.Hand.Tap("other map");
        double began = map.Run.Clock.Time;
        map.Until("the map has changed", () => ActiveMapStorage.CurrentActiveMap == 2);
        Assert.Equal(1.5 + 1.75, map.Run.Clock.Time - began, .15);
        Assert.True(MainContainer.LoadingCanvas.IsAnimationReady());
        Assert.False(MetaContainer.MetaHudPanel!.IsShown);
        MetaContainer.MapSwitchLoader!.OnMapSwitchButtonClick();
        map.Run.Play(3.1);
        Assert.True(MainContainer.LoadingCanvas.IsActive);
        map.Run.Play(1.5);
        Assert.False(MetaContainer.MapSwitchLoader.IsSwitching);
        Assert.NotNull(Elements.Engine.ObjectOf("Lake"));
        Assert.Null(Elements.Engine.ObjectOf("Fountain"));

        map.Open();
        map.Hand.Drag(PixelOf("TownSign"), PixelOf("TownSign") + new Vector2(60, 0));
        map.Run.Play(2);
        Assert.False(MetaContainer.MapSwitchLoader!.IsSwitching);
        map.Hand.TapAt(PixelOf("TownSign"));
        map.Until("the town is back", () => Elements.Engine.ObjectOf("LakeSign") != null);
    }

    /// <summary>The game is closed while the camera flies away, just before the map changes, and just after that.</summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(3, 1)]
    [InlineData(3.4, 2)]
    public void KillingTheGameDuringAMapChangeLeavesOneCompleteMapWithoutGuests(double seconds, int expected)
    {
        using var data = new TempFolder();
        string guest;
        using (var map = new MapScene(() => ScenarioMap.SetMapIdAvailable(2, true), data))
        {
            Elements.Visibility.SetVisibleState(guest = Elements.Config<HideInMapSwitchRepository>().mapElements[0], true);
            Elements.Database.SaveNow(guest);
            TownScene.Camera.SetCameraCenter(MapSpace.ToWorld(-4, 6));
            TownScene.Camera.SaveCamera();
            MetaContainer.MapSwitchLoader!.OnMapSwitchButtonClick();
            map.Run.Play(seconds);
            map.Run.Get<Prefs>().FlushNow();
            map.Run.Get<Prefs>().CloseWithoutSaving();
        }
        using (var map = new MapScene(data: data))
        {
            Assert.Equal((expected == 1, expected == 2),
                (Elements.Engine.ObjectOf("Fountain") != null, Elements.Engine.ObjectOf("Lake") != null));
            var seen = expected == 1 ? MapSpace.ToWorld(-4, 6) : MapSpace.ToWorld(12, 12);
            // The camera has moved a little at this visit.
            Assert.Equal(0, (TownScene.Camera.Object.Position - MapSpace.CameraOver(seen)).Length(), .18);
            Assert.False(Elements.Visibility.IsVisible(guest));
        }
    }

    [Fact]
    public void AreasLoadOneAfterTheOtherButNotThoseOfAClosedMap()
    {
        using var map = new MapScene();
        map.Until("area 7 is there", () => Loaded(7) == 1);
        map.Run.Play(1.9);
        Assert.Equal(0, Loaded(8));
        map.Until("area 12 is there", () => Loaded(12) == 1);
        map.Run.Play(5);
        Assert.Equal(0, Loaded(13));
    }

    [Fact]
    public void WithTheOtherSettingAnAreaLoadsWhenItComesIntoView()
    {
        using var map = new MapScene(() => MapDecompositionPref.IsMapDecompositionOrderBased = false);
        map.Run.Play(30);
        Assert.Equal((1, 0), (Loaded(3), Loaded(12)));
        TownScene.Camera.SetCameraCenter(MapSpace.ToWorld(21, 21));
        map.Run.Play(.5);
        Assert.Equal(1, Loaded(12));
    }

    /// <summary>The wide element is a gate, four tiles long. Its far end is at y = -2.</summary>
    [Theory]
    [InlineData(.7f, -1.8f, true)]
    [InlineData(-.7f, 1.8f, false)]
    [InlineData(.1f, -1, true)]
    [InlineData(-.1f, 1, false)]
    public void WideElementCoversOnlyCharactersBehindIt(float x, float y, bool isBefore)
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        var town = new SceneObject("town", run.Root).Add(new DepthSorter()).Object;
        var gate = new ThingFigure(town, new() { File = "duck", From = new(-.4f, -2), To = new(.4f, 2) }).Block;
        var walker = new ThingFigure(town, new() { File = "duck", Place = new(9, 9, 0) }, moves: true).Block;
        run.Step();
        walker.Object.Position = MapSpace.ToWorld(x, y);
        run.Step();
        Assert.Equal(isBefore, walker.Order > gate.Order);
    }

    [Theory]
    [InlineData("butterfly", true)]
    [InlineData("pigeon-flying", true)]
    [InlineData("pigeon", false)]  // sits on somebody's hat
    [InlineData("guest-book", false)]
    public void OnlyWhatHasWingsFluttersInTheAir(string picture, bool flutters)
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        var things = MapScenery.Current.Looks.Values.SelectMany(look => look.Things);
        var thing = things.First(thing => thing.File == picture && thing.Layer == SceneryLayer.Air);
        var item = new ThingFigure(new("town", run.Root), thing).Item;
        run.Play(1);
        Assert.Equal(flutters, item.Position != Vector3.Zero);
    }

    [Fact]
    public void ElementsInViewFadeInAndOut()
    {
        using var map = new MapScene();
        var before = Elements.Engine.ObjectOf("Fountain")!.FindBelow<DepthSortedBlock>()!;
        Elements.Visibility.SetVisibleState("Fountain", false);
        Elements.Visibility.SetVisibleState("Ladder", true);
        map.Run.Play(.22);
        Assert.InRange(before.Alpha, .05f, .95f);
        Assert.InRange(Elements.Engine.ObjectOf("Ladder")!.FindBelow<DepthSortedBlock>()!.Alpha, .05f, .95f);
        map.Run.Play(.3);
        Assert.True(before.IsGone);
    }

    [Fact]
    public void EveryVariantOfEveryElementCanBeBuilt()
    {
        using var map = new MapScene();
        foreach (string key in MapScenery.Current.Looks.Keys)
        {
            var made = Elements.Stage.Root!.Make(key, map.Run.Get<ElementTemplates>().Find(key)!.Build);
            Assert.NotNull(made.Find<HostEngineContainer>());
            made.Destroy();
        }
    }
}
