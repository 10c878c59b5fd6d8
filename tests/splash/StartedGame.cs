using System.Net;
using System.Text;
using Wemble.Inventory;

namespace Wemble.Tests.Splash;

/// <summary>The game from its first scene on, with a server whose answers the test decides.</summary>
sealed class StartedGame : InsideRun
{
    public FakeServer Server { get; } = new();

    public StartedGame(Action<StartedGame>? before = null, string? data = null) : base(new() { Strict = true, Data = data })
    {
        Game.Prepare(Run);
        Run.Get<Web>().ReplaceNetwork(Server);
        ServerAddresses.Current.StartUpInformation = "http://server.example/";
        before?.Invoke(this);
        Run.Scenes.Open("Splash");
    }

    public static MetaInventory Inventory => MainContainer.MetaInventory;

    /// <summary>The button has come to rest.</summary>
    public void UntilThePlayerMayEnter()
    {
        Until("the play button is seen", () => Hand.Sees("بازی"));
        Run.Play(1.6);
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

        static HttpResponseMessage Say(string reply) =>
            new(HttpStatusCode.OK) { Content = new StringContent(reply, Encoding.UTF8, "application/json") };
    }
}
