using Wemble.Stage;

namespace Wemble.Tests.Gifts;

public class TownPageTests
{
    [Theory]
    [InlineData("fa", "باغ ومبل")]
    [InlineData("en", "Wemble Garden")]
    public void PageExistsInBothLanguages(string language, string title)
    {
        using var run = new Run();
        using var here = run.Enter();
        run.WithServer();
        run.Play(async () =>
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, ServerAddresses.Of($"pages/town?lang={language}"));
            var answer = await run.Get<Web>().Send(request, TimeSpan.FromSeconds(5));
            Assert.Contains($"<h1>{title}</h1>", answer.Text);
        });
    }
}
