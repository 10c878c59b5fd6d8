using System.Numerics;
using Wemble.Map;

namespace Wemble.Tests.Map;

public class ElementTests
{
    [Fact]
    public void WalkMovesAtItsSpeedAndStopsAtItsTarget()
    {
        using var map = new SmallMap("A").Open();
        var movement = map.Services.Movement;
        movement.StartMove("A", default, new(2, 0, 0), 1);
        foreach (float x in (float[])[.5f, 1, 1.5f, 2])
        {
            map.Steps(1);
            Assert.Equal((x, false), (movement.GetEntityCurrentPosition("A").X, movement.DoesEntityInert("A")));
        }
        map.Steps(1);
        Assert.True(movement.DoesEntityInert("A"));
        Assert.Equal(new(2, 0, 0), map.Services.Engine.ObjectOf("A")!.WorldPosition);
    }

    [Fact]
    public void TurnByMinusNinetyDegreesIsReadAsTwoHundredSeventy()
    {
        using var map = new SmallMap("A").Open();
        map.Services.Rotation.StartRotate("A", default, new(0, -90, 0), 1);
        map.Steps(5);
        Assert.Equal(new(0, 270, 0), map.Services.Rotation.GetCurrentRotation("A"));
    }

    [Fact]
    public void BubbleOpensAfterItsDelayAndIsReplacedByTheNext()
    {
        using var map = new SmallMap("A").Open();
        string[] Bubbles() => [.. map.Run.Root.FindAllBelow<BubbleDialogItem>().Select(bubble => bubble.Message)];
        map.Services.BubbleDialog.ShowBubbleDialog(new("A", "one", Delay: .05f));
        map.Steps(2);
        Assert.Empty(Bubbles());
        map.Steps(1);
        Assert.Equal(["one"], Bubbles());
        map.Services.BubbleDialog.ShowBubbleDialog(new("A", "two"));
        map.Run.Play(1);
        Assert.Equal(["two"], Bubbles());
        map.Run.Play(1.5);
        Assert.Empty(Bubbles());
    }

    [Theory]
    [InlineData("A", 3, 3, 1)]
    [InlineData("B", 3, 3, 3)]
    public void ElementsOfAGroupChangeTogetherButNotThoseOfOtherGroups(string changed, params int[] variants)
    {
        using var map = new SmallMap("A", "B", "C");
        map.Table<InterdependentConfigsRepository>().interdependentCollection = [new(["A", "B"]), new(["B", "C"])];
        map.Open().Services.Variation.SetVariation(changed, 3);
        Assert.Equal(variants, (int[])[map.Variant("A"), map.Variant("B"), map.Variant("C")]);
    }

    [Fact]
    public void AllValuesOfAnElementAreStoredIncludingAMoveOfTheSameStep()
    {
        using var map = new SmallMap("A", "B");
        map.MakePrizes("A");
        var services = map.Open().Services;
        services.Variation.SetVariation("A", 3);
        services.Claim.SetClaim("A", 3, true);
        services.Animation.SetAnimation("A", "Walk");
        services.Movement.StartMove("A", default, new(4, 0, 5), IMovementService.AtOnce);
        services.Rotation.StartRotate("A", default, Facing.Left, IMovementService.AtOnce);
        services.Visibility.SetVisibleState("B", false);
        services.Database.SaveAllDbComponentsToDatabase("A");
        services.Database.SaveAllDbComponentsToDatabase("B");
        map.Steps(1);

        Assert.Equal(["A/3"], map.Open().Shown);
        Assert.Equal([3], map.Claims("A"));
        Assert.Equal("Walk", services.Animation.CurrentAnimation("A"));
        Assert.Equal(new(4, 0, 5), services.Engine.ObjectOf("A")!.WorldPosition);
        Assert.Equal(Facing.Left, services.Rotation.GetCurrentRotation("A"));

        MapJobs.DatabaseDelete.StartJob();
        map.Steps(1);
        Assert.Equal(["B/1"], map.Open().Shown);
    }

    [Theory]
    [InlineData("not base 64")]
    [InlineData("WzEsMl0=")]
    [InlineData("eyJTeXN0ZW0uSU8uRmlsZSI6e319")]
    [InlineData("eyJWIjp7ImluZGV4IjoieCJ9fQ==")]
    public void UnreadableStoredValueGivesTheDefaults(string stored)
    {
        using var map = new SmallMap("A");
        map.Prefs.Set("stored A", stored);
        Assert.Equal(["A/1"], map.Open().Shown);
    }

    [Theory]
    [InlineData(true, "A/4")]
    [InlineData(false)]
    public void FinishedLoadShowsTheVariantThatIsWantedNow(bool isVisible, params string[] shown)
    {
        using var map = new SmallMap("A").Open();
        map.Services.Movement.StartMove("A", default, Vector3.One, IMovementService.AtOnce);
        map.Loading = _ => Task.Delay(TimeSpan.FromSeconds(1), map.Run.Clock);
        foreach (int variant in (int[])[2, 3, 4])
        {
            map.Services.Variation.SetVariation("A", variant);
            map.Run.Play(.2);
        }
        map.Services.Visibility.SetVisibleState("A", isVisible);
        map.Run.Play(2);
        Assert.Equal(shown, map.Shown);
        Assert.Equal(isVisible ? Vector3.One : null, map.Services.Engine.ObjectOf("A")?.WorldPosition);
    }

    [Fact]
    public void PlaceholderOfAnAreaIsRemovedWhenTheWholeAreaIsLoaded()
    {
        using var map = new SmallMap("Area", "A", "B", "C");
        map.Table<DecompositionRepository>().decompositionConfigs = [new(new("Area"), ["A", "B", "C"])];
        var areas = map.Open().Services.Decomposition;
        map.Loading = key => Task.Delay(TimeSpan.FromSeconds(key[0] - 'A' + .5), map.Run.Clock);
        Assert.Equal(["Area/1"], map.Shown);
        areas.DecomposeMainEntityToItsSubEntities("Area");
        for (int loaded = 0; loaded <= 3; loaded++)
        {
            Assert.Equal(loaded / 3f, areas.GetDecompositionCompletePercentage("Area"));
            map.Run.Play(1);
        }
        Assert.Equal(["A/1", "B/1", "C/1"], map.Shown);
    }

    [Fact]
    public void EndingAPoseReturnsTheElementToItsHome()
    {
        using var map = new SmallMap("A");
        map.Table<MovementRepository>().movementConfig = [new("A", .5f, home: new(7, 0, 7))];
        var poses = new WonderingAnimationSubConfig { WonderingPoses = [new(new(Vector3.One, Facing.Left), "walk")] };
        map.Table<WonderingAnimationRepository>().wonderingAnimationConfigs =
            [new() { mapElementConfig = "A", hasWonderingAnimation = true, defaultWonderingAnimationSubConfig = poses }];
        var services = map.Open().Services;
        services.Wondering.DoWondering("A");
        map.Steps(2);
        Assert.Equal((Vector3.One, "walk"), (services.Movement.GetEntityCurrentPosition("A"), services.Animation.CurrentAnimation("A")));
        services.Wondering.UndoWondering("A");
        map.Steps(2);
        Assert.Equal((new(7, 0, 7), "idle"), (services.Movement.GetEntityCurrentPosition("A"), services.Animation.CurrentAnimation("A")));
        Assert.Throws<EntityDoesntWondering>(() => services.Wondering.UndoWondering("A"));
    }

    [Fact]
    public void AnimationContinuesWhenTheVariantChanges()
    {
        using var map = new SmallMap("A");
        map.Table<EngineAnimationRepository>().mapElementsConfigs = ["A"];
        var services = map.Open().Services;
        Assert.False(services.Engine.ObjectOf("A")!.Child("A/1")!.IsMoving());
        services.Animation.SetAnimation("A", "Walk");
        services.Variation.SetVariation("A", 2);
        map.Run.Play(.5);
        Assert.InRange(services.Engine.ObjectOf("A")!.Child("A/2")!.Angle, 1, 89);
    }

    [Fact]
    public void WeakElementIsShownWithOnlyOneVariantOfItsStrongElement()
    {
        using var map = new SmallMap("Pond", "Ducks");
        map.Table<StrongEntityRepository>().strongEntityConfigs = [new("Pond", [new("Ducks", 2)])];
        Assert.Equal(["Pond/1"], map.Open().Shown);
        map.Services.Variation.SetVariation("Pond", 2);
        map.Steps(5);
        Assert.Equal(["Ducks/1", "Pond/2"], map.Shown);
    }

    [Fact]
    public void TouchCallsItsListenersAndRequestsItsMapOnce()
    {
        using var map = new SmallMap("Sign");
        map.Table<EngineInteractableRepository>().interactableConfigs = [new("Sign")];
        map.Table<Engine_SwitchMapInteractable_Repository>().mapSwitchInteractableConfig = [new("Sign", 2)];
        map.Table<Engine_Arrow_Repository>().mapElementConfig = ["Sign"];
        var (services, asked) = (map.Open().Services, new List<int>());
        var arrow = services.Engine.ObjectOf("Sign")!.Child("arrow")!;
        services.SwitchMap.AddSwitchEvent(asked.Add);
        services.CustomAction.AddListener("Sign", () => services.Arrow.RemoveArrow("Sign"));
        services.Arrow.DisplayArrow("Sign");
        Assert.True(arrow.Active);
        new Hand(map.Run).Hold(map.Run.Get<Screen>().Size / 2, .5);
        map.Steps(5);
        Assert.Equal([2], asked);
        Assert.False(arrow.Active);
    }

    [Theory]
    [InlineData(.15, 0, 0)]
    [InlineData(.8, 1, 0)]
    [InlineData(1.25, 1, 0)]
    [InlineData(3, 1, 1)]
    public void HoldingShowsTheProgressRingAndThenThePickerOnce(double seconds, int rings, int pickers)
    {
        using var map = new SmallMap("A");
        map.MakePicked("A");
        map.Table<SelectionRepository>().selectionDuration = 1;
        var (services, seen) = (map.Open().Services, new List<string>());
        services.Selection.IsPopupActive = () => false;
        services.EngineSelection.SetSelectionProgressActive = _ => seen.Add("ring");
        services.EngineSelection.SetSelectionProgressDeActive = () => seen.Add("no ring");
        services.EngineSelection.ShowSelectionPopupForEntity = seen.Add;
        new Hand(map.Run).Hold(map.Run.Get<Screen>().Size / 2, seconds);
        map.Run.Play(2);
        Assert.Equal((rings, pickers), (seen.Count(s => s == "ring"), seen.Count(s => s == "A")));
        Assert.NotEqual("ring", seen.LastOrDefault());
    }

    [Theory]
    [InlineData(2)]  // another element lies there
    [InlineData(4)]  // only the ground
    public void SecondFingerEndsTheSelection(float place)
    {
        using var map = new SmallMap("A", "B");
        map.MakePicked("A");
        var (services, touch, seen) = (map.Open().Services, map.Run.Get<Touch>(), new List<string>());
        services.Selection.IsPopupActive = () => false;
        services.EngineSelection.ShowSelectionPopupForEntity = seen.Add;
        services.Movement.StartMove("B", default, new(2, 0, 0), IMovementService.AtOnce);
        map.Steps(5);
        touch.Press(0, services.Stage.Camera!.ToPixel(default));
        map.Run.Play(.2);
        touch.Press(1, services.Stage.Camera.ToPixel(new(place, 0, 0)));
        map.Run.Play(3);
        touch.Release(1, services.Stage.Camera.ToPixel(new(place, 0, 0)));
        map.Run.Play(3);
        Assert.Empty(seen);
    }
}
