using Wemble.Desktop;

namespace Wemble.Tests.Desktop;

public sealed class BuiltInServerTests : InFolder
{
    [Fact]
    public void ServerThatCouldNotStartIsStartedByALaterRequest()
    {
        string inTheWay = Write("services", "");
        using var run = new Run(new() { RealTime = true, Data = folder });
        using var here = run.Enter();
        BuiltInServer.StartFor(run);
        Task<WebAnswer> Ask() =>
            run.Get<Web>().Send(new(HttpMethod.Get, new Uri(Web.BuiltInAddress, "packs/catalogue.json")), TimeSpan.FromDays(1));
        run.Play(() => Assert.ThrowsAsync<HttpRequestException>(Ask));
        File.Delete(inTheWay);
        run.Play(async () => Assert.True((await Ask()).IsSuccess));
    }
}
