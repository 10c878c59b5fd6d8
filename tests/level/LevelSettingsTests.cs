using Wemble.Board;
using Wemble.Host;

namespace Wemble.Tests.Level;

public class LevelSettingsTests
{
    [Fact]
    public void ClosedSettingsKeepNoTapsFromTheBoard()
    {
        using var played = new PlayedLevel(number: 9);
        var cell = played.Level.Grid.ChainManager.Chains.First().Cells[0];
        var place = cell.Grid.Object.Parent!.FindBelow<Camera>()!.ToPixel(cell.WorldPosition);
        played.Hand.Tap("settings");
        played.Run.Play(.5);
        played.Hand.TapAt(place);  // closes them
        played.Run.Play(.5);
        Assert.Equal(0, played.Level.MovesSpent);
        played.Hand.TapAt(place);
        played.Until(() => played.Level.MovesSpent == 1);
    }
}
