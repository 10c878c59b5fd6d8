using SkiaSharp;
using Wemble.Host;

namespace Wemble.Tests.Board;

public class BoardPuppetsTests
{
    /// <summary>Rules wait for these by name: a renamed one would only pause, and nobody would see why.</summary>
    [Theory]
    [InlineData("rocket", "Fly")]
    [InlineData("bomb", "Exp")]
    [InlineData("pinwheel", "Idle Action")]
    [InlineData("pinwheel-bomb", "Action")]
    [InlineData("pinwheel-rocket", "Action")]
    [InlineData("double-pinwheel", "Action")]
    [InlineData("double-bomb", "Exp")]
    [InlineData("rocket-bomb", "Action")]
    [InlineData("pinwheel-ray", "Shine")]
    [InlineData("rake", "1 2")]
    [InlineData("trowel", "animation")]
    [InlineData("water-pipe", "animation")]
    [InlineData("watermelon", "Move Idle")]
    [InlineData("watermelon-giant", "Move Idle")]
    [InlineData("blossom", "1 2")]
    [InlineData("sunflower", "0 1 2 3 4")]
    [InlineData("spider-web", "Idle Lock Broken")]
    [InlineData("water-bucket", "Explosion")]
    [InlineData("ice-cream", "Full 1 1_Idle 2 2_Idle 3 3__Idle Out")]
    [InlineData("candy", "1 2 3 4 5")]
    [InlineData("chain-cover", "Tuch Idle")]
    [InlineData("grass", "Creation")]
    [InlineData("gas-bottle", "Open Idle_open Idle")]
    [InlineData("ring-box", "Opening Open Closing Close Out Empty")]
    [InlineData("snail", "Snail_To_Soft Idle_Soft Soft_To_Snail Idle_Snail Down_Soft_Fall Down_Snail_Fall Down_Soft_End Down_Snail_End")]
    [InlineData("chicks", "In Idle Out")]
    [InlineData("frog", "Action Idle")]
    [InlineData("pump", "Action Idle")]
    [InlineData("magic-hat", "Move Creation Idle")]
    [InlineData("ladybug", "Move")]
    [InlineData("lantern", "On Off")]
    [InlineData("cat-statue", "1 2 3")]
    [InlineData("light-string", "5 4 3 2 1")]
    [InlineData("toranj", "Idle Happy Victory Sad Fear z_Fear2 Acknowledgement")]
    public void TheBoardsAnimationsAreThere(string name, string animations)
    {
        using var run = new Run(new() { Strict = true });
        var puppet = new SceneObject(name, run.Root).Add(new Puppet(name));
        foreach (string animation in animations.Split(' ')) puppet.Play(animation);
        Assert.Empty(run.Log);
    }

    [Theory]
    [InlineData("ring-box", "Out", "Out_Gold")]
    [InlineData("pump", "Action", "Action")]
    public void TheEventThatTheRuleWaitsForComesFirst(string name, string animation, string expected)
    {
        using var run = new Run(new() { Strict = true });
        var events = new List<string>();
        new SceneObject(name, run.Root).Add(new Puppet(name)).Play(animation).OnEvent(events.Add);
        run.Play(seconds: 3);
        Assert.Equal(expected, events[0]);
    }

    /// <summary>Sixty times a second, and thirty of them on the board: the smallest leftover would add up.</summary>
    [Fact]
    public void LivingObstaclesAndFlyingGrainsLeaveNoGarbage()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        new SceneObject("camera", run.Root).Add<Camera>();
        foreach (string name in (string[])["frog", "balloon", "sunflower", "candy", "bomb"])
            for (int i = 0; i < 6; i++) new SceneObject(name, run.Root).Add(new Puppet(name));
        for (int i = 0; i < 6; i++) run.Root.Throw("confetti");
        using var surface = SKSurface.CreateNull(400, 400);
        var drawing = run.Get<Drawing>();
        void Show(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                run.Step();
                drawing.Paint(surface.Canvas);
            }
        }
        Show(frames: 40);
        long before = GC.GetAllocatedBytesForCurrentThread();
        Show(frames: 60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
