/*
 * Checks how the settings dialog of a level opens and closes, and that it doesn't disturb the
 * board, a lost level or a selected tool. The tests act as a player would, with taps and the Back
 * key, and play half a second or more where a dialog needs time to change.
 */
using Wemble.Level;

namespace Wemble.Tests.Level;

public class LevelSettingsTests
{
    [Fact]
    public void BoardAcceptsTapsAfterTheSettingsAreClosed()
    {
        using var played = new PlayedLevel(number: 9);
        var cell = played.Level.Grid.ChainManager.Chains.First().Cells[0];
        // The pixel is worked out before the dialog opens, so that both later taps hit the same
        // point of the screen.
        var place = cell.Grid.Object.Parent!.FindBelow<Camera>()!.ToPixel(cell.WorldPosition);
        played.Hand.Tap("settings");
        played.Run.Play(.5);
        played.Hand.TapAt(place);  // closes them
        played.Run.Play(.5);
        // The tap that closed the dialog must not also reach the cell under it.
        Assert.Equal(0, played.Level.MovesSpent);
        played.Hand.TapAt(place);
        played.Until(() => played.Level.MovesSpent == 1);
    }

    [Fact]
    public void ResumeButtonClosesTheSettings()
    {
        using var played = new PlayedLevel(number: 9);
        played.Hand.Key(EditKey.Back);
        played.Run.Play(.5);
        played.Hand.Tap("resume");
        played.Run.Play(.5);
        // TryTap returns false if the button cannot be tapped, which shows here that the dialog is
        // gone.
        Assert.False(played.Hand.TryTap("exit"));
    }

    [Fact]
    public void SettingsCanBeUsedAgainAfterALossClosedThemAndAContinue()
    {
        using var played = new PlayedLevel(number: 9);
        played.Hand.Tap("settings");
        played.Lose();
        played.Hand.Tap("continue");
        played.Run.Play(2);
        played.Hand.Tap("settings");
        played.Run.Play(.5);
        Assert.True(played.Hand.TryTap("exit"));
    }

    [Fact]
    public void SettingsCannotBeOpenedWhileAToolIsSelected()
    {
        using var played = new PlayedLevel(number: 12);
        played.Inventory.Trowel = 1;
        played.Hand.Tap("tool-trowel");
        played.Hand.Tap("settings");
        // The button and the Back key are both tried, as either would open the dialog otherwise.
        played.Hand.Key(EditKey.Back);
        Assert.False(played.Run.Root.FindBelow<LevelSettings>()!.IsOpen);
        // A second tap on the slot deselects the tool.
        played.Hand.Tap("tool-trowel");
        played.Hand.Key(EditKey.Back);
        Assert.True(played.Run.Root.FindBelow<LevelSettings>()!.IsOpen);
    }
}
