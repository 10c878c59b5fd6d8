using Wemble.Foundation;
using Wemble.Host;
using Wemble.Splash;
using Wemble.Ui;

namespace Wemble.Tests.Splash;

public class SplashTests
{
    [Fact]
    public void TheMapWaitsBehindTheSplashUntilThePlayerIsLetIn()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        Game.Prepare(run);
        var hand = new Hand(run);
        run.Scenes.Open("Splash");
        Assert.True(run.PlayUntil(() => run.Scenes.IsOpen("Meta")));
        run.Play(3);
        Assert.False(GameLoaderManager.CanLoadGame);
        Assert.False(run.Get<Music>().Of("map").IsPlaying);

        hand.Tap("play");
        Assert.True(run.PlayUntil(() => !run.Scenes.IsOpen("Splash"), atMost: 3));
        Assert.True(run.Get<Music>().Of("map").IsPlaying);
        run.Play(1);
        hand.Tap("icon-settings");
        run.Step();
        Assert.IsType<SettingPopup2>(MainContainer.PopupManager.Top);
    }
}
