using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Ui;

public class IntroTests
{
    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 17)]
    public void TheIntroOpensTheMapWhenItIsOverOrSkipped(bool skipped, double leastSeconds)
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        Game.Prepare(run);
        run.Scenes.Open("Cinematic");
        run.Play(1);
        if (skipped)
        {
            new Hand(run).Tap("skip");
            run.Root.FindBelow<CinematicManager>()!.Skip();
        }
        Assert.True(run.PlayUntil(() => run.Get<Prefs>().Int("CinematicFinishedKey") == 1));
        Assert.InRange(run.Clock.Time, leastSeconds, 20);
        Assert.True(run.PlayUntil(() => run.Scenes.IsOpen("Meta") && !run.Scenes.IsOpen("Cinematic")));
        run.Play(1);
        Assert.Single(run.Root.FindAllBelow<MetaGameController>());
        Assert.True(run.Get<Music>().Of("map").IsPlaying);
    }
}
