using System.Numerics;
using Wemble.Meta;
using Wemble.Splash;
using Wemble.Stage;
using static Wemble.Tests.Meta.Theatre;

namespace Wemble.Tests.Meta;

/// <summary>Tests of scenes whose changes are undone: previews, strolls, and the scenes of features when the map opens.</summary>
public class PreviewTests
{
    static TaskModel Busy()
    {
        var glide = Glide(Tile(12, 1), 4);
        glide.CharacterMoveInfos.Add(Walk(Toranj, Tile(1, 4), Tile(12, 1)));
        glide.CharacterInGameDialogInfo = [Bubble(Toranj, "Story/Skip", 0, 5), Bubble(AghaJoon, "Story/Skip", 3, 9)];
        glide.CharacterAnimationInfos.Add(new() { MapElementConfig = AghaJoon, CharacterAnimationV2 = "happy", CharacterAnimationDelay = 3,
            AnimationRealDuration = 9 });
        return Scene(NewGate(), glide, new() { CharacterElementHideList = ["Fountain"] });
    }

    static Step NewGate() =>
        new() { CharacterElementShowList = [AghaJoon],
        StaticItemConfigs = [new() { MapElementConfig = "Gate", EndVariationElementConfig = 3 }] };

    static void Show(TaskModel task) =>
        Previews.SetPreview(PreviewFeatureConfigurationData.WithReturn(task, "A gate", Previews.EndPreview));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PreviewThatIsClosedDuringAStepChangesNothing(bool followsAnother)
    {
        using var theatre = new Theatre();
        var (town, place, size) = (TownDescription.Now(), MapCamera.Position, MapCamera.GetZoom());
        if (followsAnother)
        {
            Show(Busy());
            theatre.Run.Play(1);
        }
        Show(Busy());
        theatre.Run.Play(1.3);
        theatre.Hand.TryTap("return");
        theatre.Run.Play(.4);
        Assert.NotEqual(town, TownDescription.Now());
        theatre.Hand.Tap("return");
        theatre.Run.Play(3.5);

        Assert.Equal(town, TownDescription.Now());
        Assert.Empty(TownDescription.SceneLeftovers());
        Assert.Equal(size, MapCamera.GetZoom());
        Assert.True(Vector3.Distance(place, MapCamera.Position) < .01f);
        Assert.False(State.IsMetaRunningTask || State.EscapeLocker);
        theatre.Hand.Tap("play");
    }

    /// <summary>Some offers close their dialog, show a preview of the prize, and open the dialog again.</summary>
    [Fact]
    public void ASceneIsNotOverWhileADialogAfterItShowsAPreview()
    {
        using var theatre = new Theatre();
        int ended = 0;
        Player.Ended += _ => ended++;
        MetaContainer.MetaGameController!.RunScenarioTask(Scene(Pause(.1f)),
            onFinished: () => MapScene.Popups.ShowDialog<TaskInboxPopup>(TaskInboxPopup.Path).OnClose = () => Show(Busy()));
        theatre.Until("the dialog is open", () => MapScene.Popups.Top is TaskInboxPopup);
        theatre.Run.Play(.5);
        theatre.Hand.Key(EditKey.Back);
        theatre.Until("the preview plays", () => Previews.IsPreviewOpen);
        theatre.Run.Play(1);
        Assert.Equal((0, true), (ended, State.IsMetaRunningTask));
        Previews.EndPreview();
        theatre.Run.Play(3.5);
        Assert.Equal((1, false), (ended, State.IsMetaRunningTask));
    }

    [Fact]
    public void NoticeThatSavingWorksAgainWaitsForTheEndOfAPreview()
    {
        using var folder = new TempFolder();
        var obstacle = Directory.CreateDirectory(Path.Combine(folder, "wemble.key.new"));  // nothing can be saved while it is there
        using var map = new MapScene(data: folder);
        map.Until("the first notice is open", () => MapScene.Popups.Top is SaveNoticePopup);
        MapScene.Popups.Top!.CloseSelf();
        map.Run.Play(1);

        Show(Busy());
        obstacle.Delete();
        map.Until("saving works again", () => !map.Run.Get<Prefs>().IsFailing);
        map.Run.Play(1);
        Previews.EndPreview();
        map.Until("the second notice is open", () => MapScene.Popups.Top is SaveNoticePopup);
    }

    [Fact]
    public void PreviewOnTheOtherMapReturnsToTheFirstMap()
    {
        using var theatre = new Theatre();
        var (map, place) = (Elements.Activation.GetCurrentActiveMap(), MapCamera.Position);
        Show(Scene(new Step { MapSwitch = true, MapId = map + 1 }));
        theatre.Until("the other map", () => Elements.Activation.GetCurrentActiveMap() != map);
        Previews.EndPreview();
        theatre.Run.Play(14);
        Assert.Equal(map, Elements.Activation.GetCurrentActiveMap());
        Assert.True(Vector3.Distance(place, MapCamera.Position) < .01f);
    }

    [Fact]
    public void ChangesOfAPreviewCanBeKeptButThoseOfTheNextAreUndone()
    {
        using var theatre = new Theatre();
        Show(Scene(NewGate()));
        Previews.ShouldRevertTaskState = false;
        Previews.EndPreview();
        Show(Scene(new Step { StaticItemConfigs = [new() { MapElementConfig = "Gate", EndVariationElementConfig = 2 }] }));
        Assert.Equal(2, Elements.Variation.GetCurrentVariationIndex("Gate"));
        Previews.EndPreview();
        Assert.Equal(3, Elements.Variation.GetCurrentVariationIndex("Gate"));
    }

    [Fact]
    public void DialogSendsAStrollingCharacterBackAtOnce()
    {
        using var theatre = new Theatre(() =>
        {
            var strolls = Run.Current.Get<StoryBook>().Strolls.First(person => person.Element == Toranj).taskModels;
            strolls.Clear();
            strolls.Add(Scene(new Step { CharacterMoveInfos = [Walk(Toranj, Tile(1, 4), Tile(1, 14))] }));
        });
        Elements.Visibility.SetVisibleState(Toranj, true);
        var home = Elements.Movement.GetEntityCurrentPosition(Toranj);
        theatre.Until("she strolls", () => !Elements.Movement.DoesEntityInert(Toranj));
        theatre.Run.Play(1);
        MapScene.Popups.ShowDialog<HelpPopup>(HelpPopup.Path);
        MapScene.Popups.ShowDialog<HelpPopup>(HelpPopup.Path);
        MapScene.Popups.RemoveLastDialog();  // the first one is still open, so she has to stay
        for (int second = 0; second < 2; second++, theatre.Run.Play(1))
            Assert.Equal(home, Elements.Movement.GetEntityCurrentPosition(Toranj));

        MapScene.Popups.RemoveAllDialogs();
        theatre.Until("she strolls again", () => !Elements.Movement.DoesEntityInert(Toranj));
        Player.Play(Scene(Pause(5)));
        theatre.Run.Play(4);
        Assert.Equal(home, Elements.Movement.GetEntityCurrentPosition(Toranj));
    }

    [Fact]
    public void OnlyOneFeatureShowsItsSceneBetweenTheStartOfADayAndTheGreetings()
    {
        var told = new List<string>();
        using var theatre = new Theatre(() =>
        {
            foreach (var feature in new[] { FeaturesType.SeasonPass, FeaturesType.ProgressiveOffer })
            {
                Run.Current.Get<StartupTasks>().Register(feature, () => new Runner(feature, told));
                Run.Current.Get<MapSockets>().Built.Add(feature, root => root.Add(new StartupTaskRunRequester(feature)));
            }
            Run.Current.Get<MetaDataRepository>().FindTask(10000)!.TaskStep = [Pause(6)];
        }, at: 10000, waits: false);
        theatre.Until("the day's start", () => Player.Playing != null);
        Player.Ended += task => told.Add($"{task.Id}");
        theatre.Until("the greetings' turn", () => State.IsTaskSchedulerDone);
        Assert.Equal(["10000", "ProgressiveOffer begins", "ProgressiveOffer is done", "SeasonPass is rejected"], told);
    }

    [Fact]
    public void WhatFollowsAFeaturesSceneOnTheOtherMapWaitsForTheEndOfTheRideBack()
    {
        var told = new List<string>();
        using var theatre = new Theatre(() =>
        {
            var lakeside = Scene(new Step { MapSwitch = true, MapId = MapSwitchLoader.Lakeside });
            Run.Current.Get<StartupTasks>().Register(FeaturesType.SeasonPass, () => new Runner(FeaturesType.SeasonPass, told, lakeside));
            Run.Current.Get<MapSockets>().Built.Add(FeaturesType.SeasonPass,
                root => root.Add(new StartupTaskRunRequester(FeaturesType.SeasonPass)));
        }, waits: false);
        theatre.Until("the lakeside", () => Elements.Activation.GetCurrentActiveMap() == MapSwitchLoader.Lakeside);
        theatre.Until("the scene's end", () => told.Contains("SeasonPass is done"));
        Assert.Equal((MapSwitchLoader.Town, false), (Elements.Activation.GetCurrentActiveMap(), MainContainer.LoadingCanvas.IsActive));
    }

    sealed class Runner(FeaturesType feature, List<string> told, TaskModel? scene = null) : IStartupTaskRunner
    {
        public FeaturesType GetFeatureType() => feature;
        public bool CheckConditionsToPlayTask() => true;
        public TaskModel GetTask() => scene ?? Scene(Pause(1));
        public TaskRunType GetTaskRunType() => TaskRunType.Preview;
        public void OnBeforeTaskStart() => told.Add($"{feature} begins");
        public void OnAfterTaskDone() => told.Add($"{feature} is done");
        public void OnTaskPlayRejected() => told.Add($"{feature} is rejected");
    }
}
