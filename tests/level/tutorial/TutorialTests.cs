using System.Numerics;
using Wemble.Board;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class TutorialTests
{
    /// <summary>Opens a level without obstacles that has these steps as its lesson.</summary>
    static TestLevel LevelWithLesson(params CoreTutorialStep[] steps) =>
        new(20, hasLesson: true, before: () => Run.Current.Get<LevelScene>().Built += parts =>
    {
        parts.Level.CurrentLevelData.HasTutorial = true;
        parts.Level.CurrentLevelData.TutorialSteps = [.. steps];
    });

    static TutorialManager LessonOf(TestLevel level) => level.Run.Root.FindBelow<TutorialManager>()!;
    static Camera CameraOf(TestLevel level) => level.Grid.Object.Parent!.FindBelow<Camera>()!;
    static Vector2 PixelOf(TestLevel level, Cell cell) => CameraOf(level).ToPixel(cell.WorldPosition);

    static void Tap(TestLevel level, Cell cell)
    {
        new Hand(level.Run).TapAt(PixelOf(level, cell));
        level.Run.Play(2);
        level.Settle();
    }

    /// <summary>Makes the second step highlight one cell of each of two groups. Only the first of them can be tapped.</summary>
    static (Cell Tappable, Cell OnlyHighlighted, Cell Dark) HighlightTwoGroups(TestLevel level, CoreTutorialStep second)
    {
        level.Settle();
        Cell[] cells = [.. level.Grid.ChainManager.Chains.Take(3).Select(chain => chain.Cells[0])];
        second.IsDisableCell = true;
        second.TutorialHighlightedCell =
            [new() { Indexes = new(cells[0].X, cells[0].Y) }, new() { Indexes = new(cells[1].X, cells[1].Y), distableTouch = true }];
        new Hand(level.Run).Tap("next");
        return (cells[0], cells[1], cells[2]);
    }

    [Fact]
    public void HighlightedCellIgnoresTapsIfTheLessonOnlyShowsIt()
    {
        CoreTutorialStep second = new();
        using var level = LevelWithLesson(new(), second);
        var (tappable, onlyHighlighted, dark) = HighlightTwoGroups(level, second);
        Tap(level, onlyHighlighted);
        Tap(level, dark);
        Assert.Equal((0, true), (level.Level.MovesSpent, LessonOf(level).IsTutorialShown));
        Tap(level, tappable);
        Assert.Equal((1, false), (level.Level.MovesSpent, LessonOf(level).IsTutorialShown));
        Tap(level, level.Grid.ChainManager.Chains.Last().Cells[0]);
        Assert.Equal(2, level.Level.MovesSpent);
    }

    [Fact]
    public void GroupUnderTheDarkOverlayGetsNoOutline()
    {
        CoreTutorialStep second = new();
        using var level = LevelWithLesson(new(), second);
        var (tappable, _, dark) = HighlightTwoGroups(level, second);
        float OutlineUnder(Cell cell)
        {
            level.Run.Get<Touch>().Mouse = PixelOf(level, cell);
            level.Run.Play(.5);
            return level.Run.Root.FindBelow<GroupGlow>()!.Alpha;
        }
        Assert.Equal((0, 1), (OutlineUnder(dark), OutlineUnder(tappable)));
    }

    /// <summary>The tiles move while the board grows, so the player would hit another tile than intended.</summary>
    [Fact]
    public void BoardAcceptsNoTapsWhileItGrowsAfterALesson()
    {
        using var level = LevelWithLesson(new CoreTutorialStep { HasDialog = true, DialogAnchorPos = DialogAnchorType.BottomCenter });
        level.Settle();
        new Hand(level.Run).Tap("next");
        bool hasGrown = false;
        for (int frame = 0; frame < 60; frame++)
        {
            float size = CameraOf(level).Size;
            level.Run.Step();
            bool grows = CameraOf(level).Size != size;
            hasGrown |= grows;
            Assert.False(grows && level.Grid.AcceptsTaps);
        }
        Assert.True(hasGrown && level.Grid.AcceptsTaps);
    }

    [Fact]
    public void ATapOnALoneTileEndsAStepToo()
    {
        using var level = LevelWithLesson(new CoreTutorialStep { HasDialog = true });
        level.Settle();
        Tap(level, level.Grid.Cells.First(cell => cell.CurrentItem is SolidColor && level.Grid.ChainManager.ChainOf(cell) == null));
        Assert.False(LessonOf(level).IsTutorialShown);
    }

    [Fact]
    public void StepThatHighlightsAMissingSpecialCanBeClosed()
    {
        using var level =
            LevelWithLesson(new CoreTutorialStep
            {
                IsDisableCell = true,
                TutorialHighlightedCell = [new() { isSelectPreviousCell = true }],  // no special was made before this step
            });
        level.Settle();
        new Hand(level.Run).Tap("next");
        Assert.False(level.Level.IsTutorialLockCells);
    }

    [Fact]
    public void StepThatGivesAToolButLocksItCanBeClosed()
    {
        using var level = LevelWithLesson(new CoreTutorialStep
        {
            IsDisableCell = true, IsBoosterDisable = true, IsTrowelSelectFree = true,
        });
        level.Settle();
        new Hand(level.Run).Tap("next");
        Assert.False(level.Level.IsTutorialLockCells);
    }

    /// <summary>A lesson from a server may give the player a tool, but have no step that says where to use it.</summary>
    [Fact]
    public void AToolOfTheLastStepCanBeUsedAnywhere()
    {
        using var level = LevelWithLesson(new CoreTutorialStep { IsDisableCell = true, IsTrowelSelectFree = true,
            ObjectToHighlight = [CoreHighlightItems.Trowel] });
        level.Settle();
        new Hand(level.Run).Tap("tool-trowel");
        Tap(level, level.Grid.Cells.First(cell => cell.CurrentItem is SolidColor));
        Assert.Equal((null, false), (level.Grid.SelectedTool, LessonOf(level).IsTutorialShown));
    }

    [Theory]
    [InlineData("tool-trowel")]
    [InlineData("settings")]
    public void TapsBeforeTheLessonStartsDoNotBlockIt(string tapped)
    {
        using var level = new TestLevel(11, hasLesson: true, before: () => MainContainer.MetaInventory.Trowel = 1);
        level.Run.Play(.2);
        new Hand(level.Run).Tap(tapped);
        level.Settle();
        var highlighted = level.Level.TutorialAllowCells.First();
        if (tapped == "settings") Tap(level, highlighted);  // the first tap only closes the settings
        Tap(level, highlighted);
        Assert.Equal((1, 1), (level.Level.MovesSpent, MainContainer.MetaInventory.Trowel));
    }

    [Fact]
    public void TheBackKeyClosesADialogOverALessonAndThenDoesNothing()
    {
        using var level = new TestLevel(11, hasLesson: true);
        level.Run.Play(.2);
        var hand = new Hand(level.Run);
        hand.Tap("tool-trowel");
        level.Settle();
        Assert.True(LessonOf(level).IsTutorialShown && MainContainer.PopupManager.Top is PurchaseNoticePopup);
        for (int press = 0; press < 2; press++)
        {
            hand.Key(EditKey.Back);
            level.Run.Play(.5);
        }
        Assert.Equal((null, false), (MainContainer.PopupManager.Top, level.Run.Root.FindBelow<LevelSettings>()!.IsOpen));
    }

    /// <summary>
    /// The move is subtracted when the board rests. The last items may have reached their target by then, or still be flying there.
    /// </summary>
    [Theory]
    [InlineData("won")]
    [InlineData("won by a flying item")]
    [InlineData("lost")]
    public void NoFurtherStepAppearsAfterTheLastMove(string end)
    {
        using var level = LevelWithLesson(new(), new());
        level.Settle();
        var tile = level.Grid.ChainManager.Chains.MaxBy(chain => chain.Size)!.Cells[0].CurrentItem!;
        if (end == "won by a flying item") level.Level.Targets.SetTargets([new(tile.ItemType, tile.MatchType, Count: 1)]);
        if (end == "lost") level.Level.MoveCount = 1;
        level.TapLargestGroup();
        if (end == "won") level.Level.Decide(LevelOutcome.Won);
        Assert.False(level.Run.PlayUntil(() => LessonOf(level).IsTutorialShown, atMost: 4));
        Assert.Equal((1, true), (level.Level.MovesSpent, level.Level.recentlyStateChanged));
    }

    [Theory]
    [InlineData(1, true)]
    [InlineData(3, false)]
    public void ALessonComesAgainOnlyIfItRanToItsEnd(int steps, bool comesAgain)
    {
        using var level = LevelWithLesson([.. Enumerable.Range(0, steps).Select(_ => new CoreTutorialStep())]);
        level.Settle();
        new Hand(level.Run).Tap("next");
        level.Level.MoveCount = 0;
        Assert.True(level.Run.PlayUntil(() => MainContainer.PopupManager.Top is LosePopup));
        var load = level.Run.Scenes.Open(LevelScene.Path);
        level.Run.PlayUntil(() => load.IsDone);
        level.Settle();
        Assert.Equal(comesAgain, LessonOf(level).IsTutorialShown);
    }

    [Theory]
    [MemberData(nameof(LessonDataTests.LevelsWithLessons), MemberType = typeof(LessonDataTests))]
    public void LessonTextStandsBelowTheBoard(int number)
    {
        using var level = new TestLevel(number, hasLesson: true);
        level.Settle();
        var camera = CameraOf(level);
        foreach (string language in new[] { Localization.WemblePersian, Localization.WembleEnglish })
            foreach (var window in new Vector2[] { new(1280, 720), new(2560, 1080), new(1024, 768) })
            {
                level.Run.Get<Localization>().Language = language;
                level.Run.Get<Screen>().Resize(window);
                level.Run.Play(.35);
                var bubble = level.Run.Root.FindBelow<LessonStepView>()!.Object.FindAllBelow<PartLayout>()
                    .First(layout => layout.Object.Name == "bubble");
                var corner = bubble.Object.ToWorld(new(bubble.Size / 2, 0));
                Assert.True(corner.Y < level.Grid.Cells.Min(cell => cell.WorldPosition.Y) - .5f,
                    $"The text covers the lowest row in {language} at {window}.");
                Assert.InRange(camera.ToPixel(corner).X, 0, window.X);
            }
    }

    [Fact]
    public void BoardHasItsFullSizeAgainAfterTheLesson()
    {
        static (float, float) ViewAfterAMove(bool hasLesson)
        {
            using var level = new TestLevel(8, hasLesson: hasLesson);
            level.Settle();
            level.Grid.UserClickOnCell(level.Level.TutorialAllowCells.FirstOrDefault() ?? level.Grid.ChainManager.Chains.First().Cells[0]);
            level.Run.Play(4);
            var camera = CameraOf(level);
            return (camera.Size, camera.Object.Position.Y);
        }
        Assert.Equal(ViewAfterAMove(hasLesson: false), ViewAfterAMove(hasLesson: true));
    }
}
