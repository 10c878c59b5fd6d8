using System.Numerics;
using Wemble.Board;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class TutorialTests
{
    /// <summary>Opens a level without obstacles that has these steps as its lesson.</summary>
    static TestLevel Teaching(params CoreTutorialStep[] steps) =>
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
    static (Cell Free, Cell Shown, Cell Dark) LightTwoGroups(TestLevel level, CoreTutorialStep second)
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
    public void OfTwoLitCellsOnlyTheOneThatMayBeTappedTakesTaps()
    {
        CoreTutorialStep second = new();
        using var level = Teaching(new(), second);
        var (free, shown, dark) = LightTwoGroups(level, second);
        Tap(level, shown);
        Tap(level, dark);
        Assert.Equal((0, true), (level.Level.MovesSpent, LessonOf(level).IsTutorialShown));
        Tap(level, free);
        Assert.Equal((1, false), (level.Level.MovesSpent, LessonOf(level).IsTutorialShown));
        Tap(level, level.Grid.ChainManager.Chains.Last().Cells[0]);
        Assert.Equal(2, level.Level.MovesSpent);
    }

    [Fact]
    public void NoOutlineShowsThroughTheDark()
    {
        CoreTutorialStep second = new();
        using var level = Teaching(new(), second);
        var (free, _, dark) = LightTwoGroups(level, second);
        float OutlineUnder(Cell cell)
        {
            level.Run.Get<Touch>().Mouse = PixelOf(level, cell);
            level.Run.Play(.5);
            return level.Run.Root.FindBelow<GroupGlow>()!.Alpha;
        }
        Assert.Equal((0, 1), (OutlineUnder(dark), OutlineUnder(free)));
    }

    /// <summary>The player would hit another tile than the one that they aimed at.</summary>
    [Fact]
    public void TheBoardTakesNoTapsWhileItGrowsAfterALesson()
    {
        using var level = Teaching(new CoreTutorialStep { HasDialog = true, DialogAnchorPos = DialogAnchorType.BottomCenter });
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
        using var level = Teaching(new CoreTutorialStep { HasDialog = true });
        level.Settle();
        Tap(level, level.Grid.Cells.First(cell => cell.CurrentItem is SolidColor && level.Grid.ChainManager.ChainOf(cell) == null));
        Assert.False(LessonOf(level).IsTutorialShown);
    }

    [Fact]
    public void AStepWhoseSpecialIsMissingCanBeLeft()
    {
        using var level =
            Teaching(new CoreTutorialStep { IsDisableCell = true, TutorialHighlightedCell = [new() { isSelectPreviousCell = true }] });
        level.Settle();
        new Hand(level.Run).Tap("next");
        Assert.False(level.Level.IsTutorialLockCells);
    }

    [Fact]
    public void AStepThatGivesAToolAndLocksItCanBeLeft()
    {
        using var level = Teaching(new CoreTutorialStep { IsDisableCell = true, IsBoosterDisable = true, IsTrowelSelectFree = true });
        level.Settle();
        new Hand(level.Run).Tap("next");
        Assert.False(level.Level.IsTutorialLockCells);
    }

    /// <summary>A lesson from a server may give the player a tool, but have no step that says where to use it.</summary>
    [Fact]
    public void AToolOfTheLastStepCanBeUsedAnywhere()
    {
        using var level = Teaching(new CoreTutorialStep { IsDisableCell = true, IsTrowelSelectFree = true,
            ObjectToHighlight = [CoreHighlightItems.Trowel] });
        level.Settle();
        new Hand(level.Run).Tap("tool-trowel");
        Tap(level, level.Grid.Cells.First(cell => cell.CurrentItem is SolidColor));
        Assert.Equal((null, false), (level.Grid.SelectedTool, LessonOf(level).IsTutorialShown));
    }

    [Theory]
    [InlineData("tool-trowel")]
    [InlineData("settings")]
    public void WhatWasTappedWhileTheCurtainRoseDoesNotHoldUpTheLesson(string tapped)
    {
        using var level = new TestLevel(11, hasLesson: true, before: () => MainContainer.MetaInventory.Trowel = 1);
        level.Run.Play(.2);
        new Hand(level.Run).Tap(tapped);
        level.Settle();
        var lit = level.Level.TutorialAllowCells.First();
        if (tapped == "settings") Tap(level, lit);  // closes them
        Tap(level, lit);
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
    public void TheLastMoveShowsNoFurtherStep(string end)
    {
        using var level = Teaching(new(), new());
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
        using var level = Teaching([.. Enumerable.Range(0, steps).Select(_ => new CoreTutorialStep())]);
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
    public void TheWordsStandBelowTheBoard(int number)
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
                var bubble = level.Run.Root.FindBelow<LessonWords>()!.Object.FindAllBelow<Seat>()
                    .First(seat => seat.Object.Name == "bubble");
                var corner = bubble.Object.ToWorld(new(bubble.Size / 2, 0));
                Assert.True(corner.Y < level.Grid.Cells.Min(cell => cell.WorldPosition.Y) - .5f,
                    $"They cover the lowest row in {language} at {window}.");
                Assert.InRange(camera.ToPixel(corner).X, 0, window.X);
            }
    }

    [Fact]
    public void AfterTheLessonTheBoardHasAllTheRoomAgain()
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
