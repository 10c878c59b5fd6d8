/*
 * Runs puppets without a board to check two things the game relies on: which event of an animation
 * comes first, and that stepping and painting many of them allocates nothing once they are warmed
 * up.
 */
using SkiaSharp;

namespace Wemble.Tests.Board;

public class BoardPuppetsTests
{
    [Theory]
    [InlineData("ring-box", "Out", "Out_Gold")]
    [InlineData("pump", "Action", "Action")]
    public void FirstEventOfAnAnimationIsTheOneThatTheBoardWaitsFor(string name, string animation, string expected)
    {
        using var run = new Run(new() { Strict = true });
        var events = new List<string>();
        new SceneObject(name, run.Root).Add(new Puppet(name)).Play(animation).OnEvent(events.Add);
        run.Play(seconds: 3);
        // Later events may follow within the three seconds; only the first is compared.
        Assert.Equal(expected, events[0]);
    }

    /// <summary>A board has about thirty puppets, which move sixty times a second. Even small allocations would add up.</summary>
    [Fact]
    public void AnimatedObstaclesAndBurstsAllocateNoMemory()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        new SceneObject("camera", run.Root).Add<Camera>();
        foreach (string name in (string[])["frog", "balloon", "sunflower", "candy", "bomb"])
            for (int i = 0; i < 6; i++) new SceneObject(name, run.Root).Add(new Puppet(name));
        for (int i = 0; i < 6; i++) run.Root.StartBurst("confetti");
        // A null surface discards what is drawn, so the paint calls run without needing pixels.
        using var surface = SKSurface.CreateNull(400, 400);
        var drawing = run.Get<Drawing>();
        void PlayAndPaint(int frames)
        {
            for (int i = 0; i < frames; i++)
            {
                run.Step();
                drawing.Paint(surface.Canvas);
            }
        }
        // The first frames may allocate while code is compiled and caches are filled, so they are
        // played before counting starts.
        PlayAndPaint(frames: 40);
        // The counter covers this thread only, so work on other threads doesn't disturb the
        // result.
        long before = GC.GetAllocatedBytesForCurrentThread();
        PlayAndPaint(frames: 60);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
