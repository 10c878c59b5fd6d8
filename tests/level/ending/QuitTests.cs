using Wemble.Events;
using Wemble.Level;

namespace Wemble.Tests.Level;

public sealed class QuitTests : InFolder
{
    [Theory]
    [InlineData(4, 0, 0)]
    [InlineData(3, 1, 0)]
    [InlineData(4, 1, 1)]
    public void LeavingCostsOneHeartAfterAMoveFromLevelFourOn(int number, int moves, int hearts)
    {
        using var played = new PlayedLevel(number);
        for (int i = 0; i < moves; i++) played.Level.SpendMove();
        CoreContainer.LevelExit!.QuiteLevel();
        played.Run.Play(.4);
        if (moves > 0) played.Hand.Tap("leave");
        for (int again = 0; again < 3; again++) CoreContainer.LevelExit.ExitCurrentLevel();
        played.Until(() => played.Run.Scenes.IsOpen("Meta"));
        Assert.Equal((5 - hearts, false), (played.Inventory.Heart, GameLoopPref.CanDecreaseMove));
    }

    [Theory]
    [InlineData(0, "", true)]
    [InlineData(1, "", false)]
    [InlineData(1, "yes", true)]
    [InlineData(1, "once more", true)]
    [InlineData(1, "", true, 3)]
    [InlineData(1, "", true, 4, true)]
    [InlineData(1, "", false, 4, true, 1)]
    public void ClosingTheWindowAsksFirstIfItCostsAHeartOrAStreak(int moves, string answer, bool leaves, int level = 4,
        bool hasEndlessHearts = false, int streak = 0)
    {
        using var played = new PlayedLevel(level);
        if (hasEndlessHearts) played.Inventory.AddInfinityTime(15);
        (HotStreakPref.IsActive, HotStreakPref.Level) = (true, streak);
        for (int i = 0; i < moves; i++) played.Level.SpendMove();
        var leaving = played.Run.Get<GameExit>();
        leaving.OnWindowCloseButton();
        played.Run.Play(.5);
        if (answer == "yes") played.Hand.Tap("yes");
        if (answer == "once more") leaving.OnWindowCloseButton();
        Assert.Equal(leaves, leaving.IsRequested);
    }

    [Theory]
    [InlineData(0, -1, 5)]
    [InlineData(5, 5, 4)]
    public void HeartDependsOnTheMovesSpentAndNotOnTheMovesLeft(int spent, int given, int hearts)
    {
        using var played = new PlayedLevel();
        for (int i = 0; i < spent; i++) played.Level.SpendMove();
        played.Level.MoveCount += given;
        Assert.Equal(spent > 0, GameLoopPref.CanDecreaseMove);
        CoreContainer.LevelExit!.ExitCurrentLevel();
        Assert.Equal(hearts, played.Inventory.Heart);
    }

    [Fact]
    public void TheToolsUsedInALevelAreReportedBeforeTheMapOpens()
    {
        using var played = new PlayedLevel();
        played.Level.SpendMove();
        played.Level.TrowelUse = 2;
        CoreContainer.LevelExit!.ExitCurrentLevel();
        Assert.Equal(-2, played.Run.Get<ResourceJournal>().Balance(Currencies.Trowel));
    }

    [Fact]
    public void LevelThatIsWonWhileTheQuitDialogIsOpenCannotBeLeft()
    {
        using var played = new PlayedLevel();
        played.Level.SpendMove();
        CoreContainer.LevelExit!.QuiteLevel();
        played.Run.Play(.4);
        played.Win();
        Assert.Null(played.Dialog);
        CoreContainer.LevelExit.ExitCurrentLevel();
        played.Until(() => played.Dialog is WinPopup);
        Assert.Equal(5, played.Inventory.Heart);
    }

    [Fact]
    public void QuitDialogIsClosedWhenTheLevelIsLost()
    {
        using var played = new PlayedLevel();
        played.Level.SpendMove();
        CoreContainer.LevelExit!.QuiteLevel();
        played.Lose();
        Assert.False(MainContainer.PopupManager.TryToGetPopup<QuiteLevelPopup>(out _));
    }

    [Theory]
    [InlineData(true, 4)]
    [InlineData(false, 5)]
    public void UnfinishedLevelCostsItsHeartAndStreakOnceIfTheGameIsClosedOrKilled(bool isClosed, int heartsAtTheEnd)
    {
        using (var played = new PlayedLevel(data: folder))
        {
            (HotStreakPref.IsActive, HotStreakPref.Level) = (true, 2);
            played.Level.SpendMove();
            played.Run.Step();
            if (isClosed) played.Run.TellQuitting();
            Assert.Equal(heartsAtTheEnd, played.Inventory.Heart);
        }
        for (int start = 0; start < 2; start++)
        {
            using var next = new PlayedLevel(number: 0, data: folder);
            Assert.Equal((4, 0), (next.Inventory.Heart, HotStreakPref.Level));
        }
    }

    [Fact]
    public void RewardThatAnOlderVersionHasSavedIsGivenOnce()
    {
        using (var played = new PlayedLevel(number: 0, data: folder))
        {
            GameLoopPref.ReserveCoin = 50;
            GameLoopPref.ReserveStar = 1;
            GameLoopPref.ReserveToAddCoinAndStar = true;
            played.Run.Step();
        }
        for (int start = 0; start < 2; start++)
        {
            using var next = new PlayedLevel(number: 0, data: folder);
            Assert.Equal((2050, 1), (next.Inventory.CurrentCoin, next.Inventory.CurrentStar));
        }
    }
}
