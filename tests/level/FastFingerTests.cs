using Wemble.Board;
using Wemble.Level;

namespace Wemble.Tests.Level;

public class FastFingerTests
{
    [Theory]
    [InlineData(3)]
    [InlineData(6)]
    public void EachMoveIsSubtractedHoweverFastThePlayerTaps(int clicksASecond)
    {
        for (int number = 4 + clicksASecond; number <= 80; number += 6)
        {
            using var played = new PlayedLevel(number: 0);
            played.Start(number, withLesson: false);
            var grid = played.Level.Grid;
            int moves = 0;
            grid.TapAccepted += _ => moves += grid.IsMovePending ? 1 : 0;  // a tap on a lone tile is accepted, but is no move
            for (int click = 0; click < 90 && !played.Level.recentlyStateChanged; click++)
            {
                grid.UserClickOnCell(grid.Cells[played.Run.VisualRandom.Next(grid.Cells.Count)]);
                played.Run.Play(1.0 / clicksASecond);
            }
            played.Until(() => !grid.IsMovePending);
            Assert.True(moves > 0 && moves == played.Level.MovesSpent,
                $"Level {number}: {moves} moves were made, but {played.Level.MovesSpent} were subtracted.");
        }
    }

    [Fact]
    public void ToolIsDeselectedWhenTheMovesRunOut()
    {
        using var played = new PlayedLevel(number: 0);
        played.Start(22, withLesson: false);
        played.Level.Grid.SelectTool(new Trowel(played.Level.Grid));
        played.Run.Step();
        Assert.True(played.Hand.Sees(LocalizationTerms.Core.Powerup.SelectTileText));
        played.Lose();
        Assert.Null(played.Level.Grid.SelectedTool);
    }

    [Fact]
    public void EnterKeyStartsALevelButNeverSpendsCoins()
    {
        using var played = new PlayedLevel(number: 22);
        played.Inventory.CurrentCoin = 5000;
        played.Lose();
        played.Hand.Key(EditKey.Enter);
        played.Run.Play(1);
        Assert.Equal((5000, true), (played.Inventory.CurrentCoin, played.Dialog is LosePopup));

        played.GiveUp();
        played.Run.Play(1);
        played.Hand.Key(EditKey.Enter);
        played.Until(() => played.Level.MoveCount > 0);
    }

    [Fact]
    public void EnterKeyOnTheMapOpensThePreLevelPanelButStartsNoLevel()
    {
        using var map = new Meta.MapScene();
        map.Hand.Key(EditKey.Enter);
        map.Run.Play(3);
        Assert.IsType<LevelStartPanelManager>(Meta.MapScene.Popups.Top);
    }
}
