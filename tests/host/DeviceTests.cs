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
        Assert.Equal((isOpened, isOpened), (device.Open(address), device.Opened != null));
    }
}
