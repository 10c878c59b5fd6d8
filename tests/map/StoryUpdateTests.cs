using System.Numerics;
using Wemble.Map;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Map;

/// <summary>Builds the game's real town with its real story, but without the rest of the map's scene.</summary>
public sealed class StoryUpdateTests : InsideRun
{
    readonly MetaDataRepository story;
    readonly MapServices map;

    public StoryUpdateTests()
    {
        Game.Prepare(Run);
        (story, map) = (Run.Get<MetaDataRepository>(), MapServices.Current);
        ScenarioPrefs.MetaV2NormalUser = true;
        Run.Scenes.Register("town", root =>
        {
            map.Stage.Open(new("elements", root), null);
            root.Add(new MapInitializationStarter());
        });
    }

    List<string> Elements => map.Config<MapElementRepository>().collection;
    DayModel Today => story.FindDayModel(Math.Min(3, story.DayCount))!;

    void Open(InitializerKind expected)
    {
        var load = Run.Scenes.Open("town");
        Assert.True(Run.PlayUntil(() => load.IsDone && (map.Initializer.IsInitialized || map.Initializer.Failure != null)));
        Assert.Null(map.Initializer.Failure);
        Assert.Equal(expected, map.Initializer.Kind);
    }

    /// <summary>Plays the steps for a player who always chooses the last look.</summary>
    void Play(IEnumerable<Step> steps)
    {
        foreach (var step in steps)
        {
            if (step.MapSwitch && map.Activation.GetCurrentActiveMap() != step.MapId) SwitchMap(step);
            if (step.ElementDynamicConfig is { } shown) map.Visibility.SetVisibleState(shown, true);
            TownChanges.ApplyToElements(step);
            if (step.ElementDynamicConfig is { } chosen) map.Variation.SetVariation(chosen, 4);
        }
        Run.Play(.1);
        Elements.ForEach(map.Database.SaveNow);
    }

    void SwitchMap(Step step)
    {
        if (step.SwitchScenarioMap) ScenarioMap.LastMapId = step.MapId;
        map.Activation.SwitchMap(step.MapId);
        TownChanges.CharactersHiddenByMapSwitch.ForEach(character => map.Visibility.SetVisibleState(character, false));
    }

    void PlayUpToTask(int number)
    {
        Open(InitializerKind.Common);
        var next = Today.Tasks[number - 1];
        Play(story.GetDayDataList().SelectMany(day => day.Tasks).TakeWhile(task => task != next).SelectMany(task => task.AllSteps));
        StoryRehearsal.SetDataBase(next.Id);
    }

    void AddUpdate(bool isHard, params string[] changed)
    {
        var config = map.Config<ScenarioConfig>();
        config.scenarioVersionData.Add(new(++config.version, isHard));
        map.Config<ChangeLogRepository>().changeLogData.Add(new(config.version, [.. changed]));
    }

    string[] DescribeTown() => [.. Elements.Where(map.Config<DatabaseRepository>().Contains).Select(element =>
        $"{element} {map.Visibility.IsVisible(element)} {map.Variation.GetCurrentVariationIndex(element)} {map.Animation.CurrentAnimation(element)} "
        + (map.Config<MovementRepository>()
            .Contains(element) ? $"{map.Movement.GetEntityCurrentPosition(element)} {map.Rotation.GetCurrentRotation(element)}" : ""))];

    [Fact]
    public void HardUpdateKeepsTheTownAsThePlayerLeftIt()
    {
        PlayUpToTask(3);
        map.Claim.SetClaim("RobotGolAfarin", 1, true);
        map.Visibility.SetVisibleState("RobotGolAfarin", true);
        map.Database.SaveNow("RobotGolAfarin");
        string[] played = DescribeTown();
        var record = Run.Get<ResumeRecord>();
        record.TaskStarted(1);
        record.SetLastStepIndex(4);

        AddUpdate(isHard: true);
        Open(InitializerKind.Upgrade);
        Assert.Equal(played, DescribeTown());
        Assert.Equal([Today.Tasks[2]], story.CurrentTasks);
        Assert.Equal((Today.Tasks[2].Id, 0), (record.UnfinishedTaskId, record.LastStepDone));
        Open(InitializerKind.Common);
        Assert.Equal(played, DescribeTown());
    }

    [Fact]
    public void HardUpdateContinuesTheSceneOfAPrizeAndNotAnUnpaidTask()
    {
        const int PinwheelBed = 20180;
        PlayUpToTask(2);
        var record = Run.Get<ResumeRecord>();
        record.TaskStarted(PinwheelBed);
        record.SetLastStepIndex(1);

        AddUpdate(isHard: true);
        Open(InitializerKind.Upgrade);
        Assert.Equal((PinwheelBed, 0, true), (record.UnfinishedTaskId, record.LastStepDone, record.HasUnfinishedTask));
    }

    [Fact]
    public void HardUpdateCountsFinishedTasksAndKeepsPaidOnes()
    {
        PlayUpToTask(2);
        var (second, third) = (Today.Tasks[1], Today.Tasks[2]);
        var half = Today.Tasks[4];
        (half.IsTwoStepTask, second.IsTwoStepTask, third.IsTwoStepTask) = (true, false, false);
        story.SaveTaskFinished(half);
        story.AddTaskToDone(third);
        story.SaveTaskFinished(third);

        AddUpdate(isHard: true);
        Open(InitializerKind.Upgrade);
        Assert.Equal((true, false), (story.IsTaskFinished(second), story.IsTaskFinished(third)));
        Assert.Equal([second], story.DoneTasks);
        Assert.Equal((1, false), (story.GetTwoStepTaskProgress(half), story.IsTaskFinished(half)));
    }

    [Fact]
    public void SoftUpdateChangesOnlyTheElementsThatItNames()
    {
        PlayUpToTask(Today.Tasks.Count);
        string walker = Today.Tasks[0].AllSteps.SelectMany(step => step.CharacterMoveInfos).First().EntityConfig;
        map.Variation.SetVariation("Fountain", 3);
        map.Database.SaveNow("Fountain");
        string[] played = DescribeTown();
        map.Movement.StartMove(walker, Vector3.One, Vector3.One, IMovementService.AtOnce);
        map.Database.SaveNow(walker);

        AddUpdate(isHard: false, "Gate", walker);
        Open(InitializerKind.Update);
        Assert.StartsWith("Gate True 2", Assert.Single(DescribeTown().Except(played)), StringComparison.Ordinal);
    }

    [Fact]
    public void SoftUpdateOfOneElementKeepsItEqualToItsGroup()
    {
        Open(InitializerKind.Common);
        List<TaskModel> tasks = [.. story.GetDayDataList().SelectMany(day => day.Tasks)];
        Play(tasks.SelectMany(task => task.AllSteps));
        tasks.FindAll(task => task.IsTwoStepTask).ForEach(story.ProgressTwoStepTask);
        tasks.ForEach(story.SaveTaskFinished);
        string[] played = DescribeTown();
        AddUpdate(isHard: false, "Lamps.2", "Beds.2", "Lanterns.2");
        Open(InitializerKind.Update);
        Assert.Equal(played, DescribeTown());
    }

    /// <summary>Day 4 isn't downloaded yet. The player is on day 3, or has just begun day 4.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(4)]
    public void HardUpdateWorksWithoutADayThatIsNotDownloadedYet(int day)
    {
        PlayUpToTask(3);
        if (day == 4) Today.Tasks.ForEach(story.SaveTaskFinished);
        story.SaveDay(day);
        Run.Get<Wemble.Online.Catalogue>().Hide(Wemble.Online.DayAssetRepository.LabelOf(4));
        AddUpdate(isHard: true);
        Open(InitializerKind.Upgrade);
        Assert.Equal((day, 3), (story.GetCurrentDay(), story.CurrentOrLastDay()!.DayNumber));
        Assert.Equal(day == 4, story.IsTaskFinished(Today.Tasks[^1]));
        Assert.True(Run.Get<TaskStates>().HasReached(2, 1));
    }

    [Fact]
    public void SoftUpdateTakesNoPrizeAway()
    {
        const string prize = "RobotGolAfarin";
        Open(InitializerKind.Common);
        map.Claim.SetClaim(prize, 1, true);
        map.Visibility.SetVisibleState(prize, true);
        map.Database.SaveNow(prize);
        AddUpdate(isHard: false, prize);
        Open(InitializerKind.Update);
        Assert.True(map.Claim.IsClaimed(prize, 1) && map.Visibility.IsVisible(prize));
    }

    [Fact]
    public void HardUpdateLeavesNoGuestsOnTheMap()
    {
        StoryRehearsal.StartAt(StoryRehearsal.TheEnd);
        Open(InitializerKind.Upgrade);
        Assert.DoesNotContain(map.Config<HideInMapSwitchRepository>().mapElements, map.Visibility.IsVisible);
    }

    [Theory]
    [InlineData(true, InitializerKind.Common)]
    [InlineData(false, InitializerKind.Upgrade)]
    public void MapOpensWithAStoredDayBeyondTheLast(bool isNormalUser, InitializerKind kind)
    {
        ScenarioPrefs.MetaV2NormalUser = isNormalUser;
        story.SaveDay(11);
        Open(kind);
        Assert.Equal((11, !isNormalUser), (story.GetCurrentDay(), story.IsTaskFinished(story.CurrentOrLastDay()!.Tasks[^1])));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyOldSavesAreConvertedToTheNewMap(bool isOld)
    {
        ScenarioPrefs.MetaV2NormalUser = !isOld;
        MapItemPrefs.Save("FestivalLamp", 2);
        var place = MapSpace.ToWorld(3, 4);
        _ = new CharacterPrefs("RobotGolAfarin") { IsActive = true, Position = place, Animation = "idle" };
        Open(isOld ? InitializerKind.Upgrade : InitializerKind.Common);
        Open(InitializerKind.Common);
        Assert.Equal(isOld ? ["KeepsakeCushions", "KeepsakeLamp", "KeepsakeRug", "RobotGolAfarin"] : [],
            map.Config<ClaimRepository>().claimConfigs.Select(row => row.mapElementConfig).Where(map.Visibility.IsVisible).Order());
        Assert.Equal(isOld, map.Movement.GetEntityCurrentPosition("RobotGolAfarin") == place);
    }

    [Fact]
    public void ConversionTablesOfTheOldMapNameExistingVariants()
    {
        Open(InitializerKind.Common);
        var records = LocalizationUtil.LoadSingleConfig<ConversionRepository>("OldMetaLegacyConfigs", "ConversionRepository")!;
        Assert.All(records.conversions,
            item => Assert.All(item.mappings, mapping => Assert.Equal(Mapping.KindFor(item.kind), mapping.type)));
        foreach (var (_, element, states) in records.conversions.SelectMany(item => item.mappings)
            .Concat(records.characterConversions.SelectMany(c => c.mappings)))
            Assert.All(states, state => Assert.NotNull(map.Config<VariationRepository>().GetConfigFromFeatureRepository(element)
                .Find(state + 1)));
    }
}
