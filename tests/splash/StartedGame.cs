using System.Net;
using System.Text;
using Wemble.Inventory;

namespace Wemble.Tests.Splash;

/// <summary>The game, started with its first scene, and a server whose answers the test decides.</summary>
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

    /// <summary>Waits until the play button has appeared and stopped moving.</summary>
    public void UntilThePlayerMayEnter()
    {
        Until("the play button is seen", () => Hand.Sees("بازی"));
        Run.Play(1.6);
    }

    public sealed class FakeServer : HttpMessageHandler
    {
        readonly TaskCompletionSource<HttpResponseMessage> later = new();

        /// <summary>If null, the server doesn't answer until <see cref="AnswerLate"/> is called.</summary>
        public string? Reply { get; set; } = """{"msg":"ok","data":{}}""";
        public bool IsDown { get; set; }
        public string? LastRequest { get; private set; }

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken limit)
        {
            LastRequest = await request.Content!.ReadAsStringAsync(limit);
            if (IsDown) throw new HttpRequestException("refused");
            if (Reply != null) return Say(Reply);
            using var end = limit.Register(() => later.TrySetCanceled(limit));
            return await later.Task.ConfigureAwait(false);
        }

        /// <summary>Answers the request that <see cref="SendAsync"/> has kept waiting.</summary>
        public void AnswerLate(string reply)
        {
            // Without a context, the game continues inside SetResult. Through another thread, it would get the answer seconds later.
            var context = SynchronizationContext.Current;
            SynchronizationContext.SetSynchronizationContext(null);
            later.SetResult(Say(reply));
            SynchronizationContext.SetSynchronizationContext(context);
        }

        static HttpResponseMessage Say(string reply) =>
            new(HttpStatusCode.OK) { Content = new StringContent(reply, Encoding.UTF8, "application/json") };
    }
}
