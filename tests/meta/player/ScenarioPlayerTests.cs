using System.Numerics;
using Wemble.Inventory;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Ui;
using static Wemble.Tests.Meta.Theatre;

namespace Wemble.Tests.Meta;

public class ScenarioPlayerTests
{
    [Theory]
    [InlineData(6, 1, 6)]
    [InlineData(1, 7, 7.05)]
    public void AStepEndsWithTheLastOfItsActions(float glide, float bubble, double seconds)
    {
        using var theatre = new Theatre();
        var step = Glide(Tile(1, 3), glide);
        step.CharacterMoveInfos.Add(Walk(Toranj, Tile(1, 4), Tile(1, 3)));
        step.CharacterInGameDialogInfo.Add(Bubble(Toranj, "Story/Skip", 0, bubble));
        Player.Play(Scene(step, Line()));
        Assert.InRange(theatre.Time("the next step", () => Player.StepIndex == 1), seconds - .05, seconds + .15);
        Assert.Equal(Tile(1, 3), Elements.Movement.GetEntityCurrentPosition(Toranj));
    }

    [Fact]
    public void EachBubbleComesAfterItsOwnDelay()
    {
        using var theatre = new Theatre();
        Player.Play(Scene(new Step
        {
            CharacterElementShowList = [Toranj, AghaJoon],
            CharacterInGameDialogInfo = [Bubble(Toranj, "Story/Skip", 0, 3), Bubble(AghaJoon, "Story/KeepName", 2, 3)],
        }));
        static string Says(string who) => Elements.World.Get<BubbleDialogComponent>(who).Message;
        theatre.Until("the first", () => Says(Toranj) == TranslationUtil.Get("Story/Skip"));
        Assert.InRange(theatre.Time("the second", () => Says(AghaJoon) == TranslationUtil.Get("Story/KeepName")), 1.95, 2.05);
        Assert.InRange(theatre.Time("the end", () => Player.Playing == null), 3, 3.2);
    }

    [Fact]
    public void CharacterAppearsAtHomeLaterUnlessTheNextSceneNeedsThem()
    {
        using var theatre = new Theatre();
        static float Sight() =>
            Elements.World.Get<EngineComponent>(AghaJoon).HostEngineContainer!.Object.FindAllBelow<Block>().Min(figure => figure.Alpha);
        static CharacterMoveInfo PutAt(float x, float y, float seenAfter) =>
            new() { EntityConfig = AghaJoon, CharacterEndPos = Tile(x, y), SeenAfter = seenAfter };
        void GoHome()
        {
            Player.Play(Scene(new Step { CharacterElementHideList = [AghaJoon], StepDelay = .5f },
                new Step { CharacterMoveInfos = [PutAt(1, 4, 2)] }));
            theatre.Until("the player has the map back", () => Player is { IsBusy: false });
        }

        GoHome();
        theatre.Run.Play(1.5);
        Assert.Equal(0, Sight());
        theatre.Run.Play(1);
        Assert.Equal(1, Sight());

        GoHome();
        Player.Play(Scene(new Step { CharacterMoveInfos = [PutAt(4, 1, 0)] }, Pause(2)));
        theatre.Run.Play(.6);
        Assert.Equal(1, Sight());
    }

    [Fact]
    public void DoubleClickContinuesOnceAndSoDoesEachKey()
    {
        using var theatre = new Theatre();
        Player.Play(Scene(Line(), Line(), Line(), Line()));
        theatre.Run.Play(.3);
        for (int click = 0; click < 2; click++)
        {
            theatre.Hand.Tap("go on");
            theatre.Run.Play(.1);
        }
        Assert.Equal(1, Player.StepIndex);
        foreach (var key in new[] { EditKey.Space, EditKey.Enter })
        {
            theatre.Run.Play(.3);
            theatre.Hand.Key(key);
        }
        theatre.Run.Play(.1);
        Assert.Equal(3, Player.StepIndex);
    }

    [Fact]
    public void MapCannotBeUsedDuringAScene()
    {
        using var theatre = new Theatre();
        bool DragMoves()
        {
            var before = MapCamera.Position;
            theatre.Hand.Drag(new(900, 500), new(1100, 560));
            theatre.Run.Play(.3);
            return Vector3.Distance(before, MapCamera.Position) > .2f;
        }
        Player.Play(Scene(Pause(2)));
        Assert.True(State.IsMetaRunningTask);
        theatre.Run.Play(.5);
        theatre.Hand.Key(EditKey.Back);
        Assert.False(DragMoves());
        Assert.False(theatre.Hand.TryTap("play"));
        Assert.Null(MapScene.Popups.Top);

        theatre.Until("the end", () => !State.IsMetaRunningTask);
        theatre.Run.Play(.5);
        Assert.True(DragMoves());
        theatre.Hand.Key(EditKey.Back);
        Assert.IsType<QuitGamePopup>(MapScene.Popups.Top);
    }

    [Fact]
    public void SkippingStopsAtAChoiceAndRemovesThePicture()
    {
        using var theatre = new Theatre();
        var picture = Line();
        (picture.hasCutSceneImage, picture.cutSceneImage, picture.hasCutSceneFadeIn) = (true, "close-boots", true);
        Player.Play(Scene(picture, Glide(Tile(14, 0), 30), new() { ElementDynamicConfig = "Gate" }, Line()));
        theatre.Run.Play(1);
        theatre.Hand.Tap("skip");
        Assert.InRange(theatre.Time("the picker", () => MapScene.Popups.Top is SelectionPopup), 1.2, 3);
        Assert.Empty(TownDescription.SceneLeftovers());
        Assert.True(Vector3.Distance(MapSpace.CameraOver(Tile(14, 0)), MapCamera.Position) < 6);
        Assert.False(Player.CanSkip);
    }

    [Theory]
    [InlineData(ItemDecorationVariation.FirstItem, 2)]
    [InlineData(ItemDecorationVariation.ThirdItem, 4)]
    public void AutomaticSceneChoosesALookAndNeverTheRuin(ItemDecorationVariation wanted, int look)
    {
        using var theatre = new Theatre();
        theatre.Run.Get<TaskPreviewModel>().itemDecorationVariation = wanted;
        Player.Play(Scene(Line(), new() { ElementDynamicConfig = "Gate" }), isPreviewMode: true);
        Assert.InRange(theatre.Time("the end", () => !Player.IsBusy), 4, 4.2);
        Assert.Equal(look, Elements.Variation.GetCurrentVariationIndex("Gate"));
    }

    [Fact]
    public void ResumedTaskRepeatsItsLastStepWithAZoomThatPlayersCanReach()
    {
        using var theatre = new Theatre();
        var record = theatre.Run.Get<ResumeRecord>();
        record.SetLastStepIndex(1);
        record.CameraSize = 2;
        Player.Resume(Scene(Pause(1), Line(), Pause(1)));
        theatre.Run.Play(.5);
        Assert.Equal((1, 3.6f, true), (Player.StepIndex, MapCamera.GetZoom(), MetaContainer.Scenery!.Dialogue.IsShown));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(2560, 1080)]
    public void LessonAboutAnElementPointsAtItAndIsShownOnce(int width, int height)
    {
        using var theatre = new Theatre(() => Run.Current.Get<Screen>().Resize(new(width, height)));
        var point = new Step { hasTutorialForMapElement = true,
            mapElementTutorialInfo = new() { customPrefKey = "test", mapElementConfig = "Gate", tutorialText = "Story/Skip" } };
        Player.Play(Scene(Glide(Tile(13, 1), .2f), point));
        theatre.Run.Play(1.5);
        var thing = MapCamera.MapCamera.ToPixel(Elements.Engine.ObjectOf("Gate")!.WorldPosition);
        Assert.InRange(Vector2.Distance(thing, Spotlight.Shown!.PlaceToClick), 0, height / 8f);
        theatre.Hand.TapAt(Spotlight.Shown.PlaceToClick);
        theatre.Until("the end", () => !Player.IsBusy);
        Player.Play(Scene(point));
        Assert.InRange(theatre.Time("the second end", () => !Player.IsBusy), 0, .2);
    }

    [Fact]
    public void TaskThatStartsAtTheLakesideFirstReturnsToTheTown()
    {
        using var theatre = new Theatre();
        MetaContainer.MapSwitchLoader!.SwitchToMap(MapSwitchLoader.Lakeside);
        theatre.Until("the ride is over", () => !MetaContainer.MapSwitchLoader.IsSwitching);
        Player.Play(theatre.Run.Get<MetaDataRepository>().FindTask(TaskStates.FirstPaidTask)!);
        Assert.True(theatre.Time("its first line", () => MetaContainer.Scenery!.Dialogue.IsShown) >= 5);
        Assert.Equal(MapSwitchLoader.Town, Elements.Activation.GetCurrentActiveMap());
    }

    [Fact]
    public void QuestionForTheCatsNameCannotBeSkipped()
    {
        using var theatre = new Theatre();
        Player.Play(Scene(new Step { hasForcedCatNameInput = true }));
        theatre.Run.Play(1);
        theatre.Hand.Key(EditKey.Back);
        Player.SkipAll();
        theatre.Run.Play(3);
        Assert.True(theatre.Run.Get<ResumeRecord>().HasUnfinishedTask);
        theatre.Hand.Tap("go on");
        theatre.Until("the end", () => !Player.IsBusy);
    }

    /// <summary>
    /// One of these tasks asks for a name, the other has a choice. The command "stage story try" does the same for all tasks, and also
    /// skips them.
    /// </summary>
    [Theory]
    [InlineData(10002)]
    [InlineData(10003)]
    public void TaskThatIsKilledInAnyStepEndsOnceWithTheSameTown(int taskId)
    {
        using var trial = new StoryTrial(taskId);
        Assert.Empty(trial.FindFaults(skipsSteps: false));
    }

    [Fact]
    public void OwedPrizePlaysItsSceneAtTheNextStartAndIsNoLongerOwed()
    {
        using var theatre =
            new Theatre(() => MainContainer.OwedRewards.Owe(null, new RewardItem(RewardType.Cosmetic, 1) { TaskId = 10003 }), waits: false);
        theatre.Until("its scene", () => Player.Playing?.Id == 10003);
        Assert.Empty(MainContainer.OwedRewards.OwedCosmetics);
        Assert.Equal(10003, theatre.Run.Get<ResumeRecord>().UnfinishedTaskId);
    }
}
