using System.Net;
using Wemble.Host;
using Wemble.LocalServices;

namespace Wemble.Tests.LocalServices;

public sealed class LocalServerTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wemble-services-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Theory]
    [InlineData("info", """{"delaySeconds":0,"status":200,"reply":{"msg":"ok"}}""", """{"msg":"ok"}""")]
    [InlineData("info", """{"delaySeconds":0,"status":200,"isBroken":true,"reply":{"msg":"ok"}}""", "{\"msg\"")]
    [InlineData("info", """{"delaySeconds":0,"status":500}""", null)]
    [InlineData("other", "{}", null)]
    [InlineData("..%2Finfo", "{}", null)]
    public void APathIsAnsweredAsItsFileSays(string path, string file, string? answer)
    {
        File.WriteAllText(Path.Combine(folder, "info.json"), file);
        using var server = new LocalServer(folder);
        using var run = new Run();
        run.Play(async () =>
        {
            Task<string> Ask() => run.Get<Web>().PostJson(new(server.Address + path), "{}", TimeSpan.FromSeconds(5));
            if (answer != null) Assert.Equal(answer, await Ask());
            else Assert.Contains((await Assert.ThrowsAsync<HttpRequestException>(Ask)).StatusCode!.Value, new[] { HttpStatusCode.InternalServerError, HttpStatusCode.NotFound });
        });
    }
}
