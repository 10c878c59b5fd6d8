using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Tests.Meta;

public class MapTests
{
    [Fact]
    public void ThePlayButtonOpensTheReachedLevel()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        Game.Prepare(run);
        MainContainer.MetaInventory.LastLevel = 12;
        run.Scenes.Open("Meta");
        Assert.True(run.PlayUntil(() => run.Scenes.IsOpen("Meta")));
        run.Play(1);

        new Hand(run).Tap("play");
        Assert.True(run.PlayUntil(() => run.Scenes.IsOpen("Game")));
        Assert.Equal(12, CoreContainer.LevelManager!.CurrentLevelData.LevelNumber);
    }
}
