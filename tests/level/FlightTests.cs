using System.Numerics;
using Wemble.Board;

namespace Wemble.Tests.Level;

public class FlightTests
{
    /// <summary>The camera zooms out for the water pipe, and back before the first tile arrives at its target icon.</summary>
    [Fact]
    public void TargetIconKeepsItsPlaceWhileTheCameraZoomsOut()
    {
        using var level = new TestLevel(4);
        level.Settle();
        var target = level.Level.Targets.GetTargets()[0];
        Vector3 Icon() => level.Level.Targets.GetTargetPos(target.Type, target.Color);
        var near = Icon();
        new WaterPipe(level.Grid).Use(level.Grid.GetCellAt(4, 4)!);
        level.Run.Play(seconds: .6);
        Assert.InRange(Vector3.Distance(near, Icon()), 0, .05f);
        level.Settle();
        Assert.InRange(Vector3.Distance(near, Icon()), 0, .01f);
    }
}
