namespace Wemble.Tests.Ui;

public class GalleryTests
{
    [Fact]
    public void IdleScreenAllocatesAlmostNoMemory()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        Game.Prepare(run);
        run.Scenes.Open("gallery");
        run.Play(seconds: 2);
        long before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 600; i++) run.Step();
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 6000);  // some lists still grow a little
    }
}
