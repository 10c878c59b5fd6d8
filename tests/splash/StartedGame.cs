using System.Net;
using System.Text;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;

namespace Wemble.Tests.Splash;

/// <summary>The game from its first scene on, with a server whose answers the test decides.</summary>
sealed class StartedGame : IDisposable
{
    readonly Run.Entered here;

    public Run Run { get; }
    public Hand Hand { get; }
    public FakeServer Server { get; } = new();

    public StartedGame(Action<StartedGame>? before = null, string? data = null)
    {
        Run = new(new() { Strict = true, Data = data });
        here = Run.Enter();
        Game.Prepare(Run);
        Hand = new(Run);
        Run.Get<Web>().Answer(instead: Server);
        ServerAddresses.Current.StartUpInformation = "http://server.example/";
        before?.Invoke(this);
        Run.Scenes.Open("Splash");
    }

    public static MetaInventory Inventory => MainContainer.MetaInventory;

    public void Until(string what, Func<bool> isSo, double atMost = 20) => Assert.True(Run.PlayUntil(isSo, atMost), $"Never happened: {what}");

    /// <summary>The button has come to rest.</summary>
    public void UntilThePlayerMayEnter()
    {
        Until("the play button is seen", () => Hand.Sees("بازی"));
        Run.Play(1.6);
    }

    public void Dispose()
    {
        here.Dispose();
        Run.Dispose();
    }

    public sealed class FakeServer : HttpMessageHandler
    {
        readonly TaskCompletionSource<HttpResponseMessage> later = new();

        /// <summary>Null: it takes the request and says nothing.</summary>
        public string? Reply { get; set; } = """{"msg":"ok","data":{}}""";
        public bool IsDown { get; set; }
        public string? Asked { get; private set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken limit)
        {
            Asked = await request.Content!.ReadAsStringAsync(limit);
            if (IsDown) throw new HttpRequestException("refused");
            if (Reply != null) return Say(Reply);
            using var end = limit.Register(() => later.TrySetCanceled(limit));
            return await later.Task.ConfigureAwait(false);
        }

        /// <summary>Within the call: handed on by another thread, it would come some simulated seconds later.</summary>
        public void SayAtLast(string reply)
        {
            var context = SynchronizationContext.Current;
            SynchronizationContext.SetSynchronizationContext(null);
            later.SetResult(Say(reply));
            SynchronizationContext.SetSynchronizationContext(context);
        }

        static HttpResponseMessage Say(string reply) => new(HttpStatusCode.OK) { Content = new StringContent(reply, Encoding.UTF8, "application/json") };
    }
}
