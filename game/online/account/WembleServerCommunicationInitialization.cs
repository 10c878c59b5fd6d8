namespace Wemble.Online;

/// <summary>
/// The start-up at the maker's server, with two limits: after the countdown nobody waits for it any longer, though a success still counts;
/// after the limit of the attempts it is given up. A failure leaves the game playable.
/// </summary>
public sealed class WembleServerCommunicationInitialization(JwtContainer host, string serverBaseUrl, JwtServerConfig config)
{
    TaskCompletionSource<bool> outcome = new();
    int starts;

    public bool IsJwtInitializationDone => outcome.Task.IsCompleted;
    public bool IsJwtSuccessfullyInitialized { get; private set; }

    internal async Task<bool> Wait()
    {
        await outcome.Task;
        return IsJwtSuccessfullyInitialized;
    }

    public void Setup()
    {
        if (IsJwtInitializationDone) outcome = new();
        IsJwtSuccessfullyInitialized = false;
        var handler = new WembleJwtRequestHandler(serverBaseUrl);
        if (!handler.HttpRequestHandler.IsReachable)
        {
            host.Run.Note("Internet Is Not Reachable So the jwt is not initialized");
            outcome.SetResult(false);
            return;
        }
        int start = ++starts;
        host.Run.Watch(TryToRefreshCredentials(handler, start), "the start-up at the server");
        host.Run.Watch(CountDown(start), "the countdown of the start-up");
    }

    async Task TryToRefreshCredentials(WembleJwtRequestHandler handler, int start)
    {
        host.Run.Note($"StartTryingToRefreshCredentials {new string('*', 45)}");
        bool shouldTry = true;
        host.DelayCallback(config.tryingTimeoutDurationSeconds, () =>
        {
            shouldTry = false;
            Fail(start);
        });
        for (int tried = 0; tried < Math.Max(1, config.maxTryCount); tried++)
        {
            bool isIn = await handler.RefreshCredentials();
            if (!shouldTry || start != starts) return;
            if (!isIn) continue;
            Register(handler);
            return;
        }
        Fail(start);
    }

    async Task CountDown(int start)
    {
        for (int remained = config.jwtInitializationTimeoutInSec; remained > 0 && start == starts && !IsJwtInitializationDone; remained--)
        {
            host.Run.Note($"CountDown jwt Initialization, RemainedTime:{remained}");
            await Task.Delay(TimeSpan.FromSeconds(1), host.Run.Clock);
        }
        Fail(start);
    }

    void Register(WembleJwtRequestHandler handler)
    {
        host.Publish(handler);
        IsJwtSuccessfullyInitialized = true;
        outcome.TrySetResult(true);
        host.TellConnected();
    }

    /// <summary>Says nothing about a start that has ended, or about a later one.</summary>
    void Fail(int start)
    {
        if (start == starts) outcome.TrySetResult(false);
    }
}
