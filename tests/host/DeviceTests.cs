namespace Wemble.Tests.Host;

public class DeviceTests
{
    [Theory]
    [InlineData("https://example.org/news?id=1", true)]
    [InlineData("mailto:help@example.org", true)]
    [InlineData("file:///usr/bin/true", false)]
    [InlineData("ms-settings:display", false)]
    [InlineData("calc", false)]
    public void OnlyPagesAndMailsAreOpened(string address, bool isOpened)
    {
        using var run = new Run();
        var device = run.Get<Device>();
        Assert.Equal((isOpened, isOpened), (device.Open(address), device.LastOpenedAddress != null));
    }

    sealed class Opener(Run run) : Device(run)
    {
        public void End() => HandleOpeningFailure(LastOpenedAddress!);
    }

    [Fact]
    public void RefusedAddressDoesNotHearThatTheOneBeforeFailed()
    {
        using var run = new Run();
        var device = new Opener(run);
        var failed = new List<string>();
        device.Open("https://example.org/", () => failed.Add("page"));
        device.Open("calc", () => failed.Add("program"));
        device.End();
        run.Step();
        Assert.Equal(["program", "page"], failed);
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(60, false)]
    public void BrowserThatEndsMuchLaterCountsAsOpened(double seconds, bool isReported)
    {
        using var run = new Run();
        var device = new Opener(run);
        bool reported = false;
        device.Open("https://example.org/", () => reported = true);
        run.Play(seconds);
        device.End();
        run.Step();
        Assert.Equal(isReported, reported);
    }
}
