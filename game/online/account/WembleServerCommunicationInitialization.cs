namespace Wemble.Online;

/// <summary>
/// Connects to the main server when the game starts. There are two time limits. After the first, callers of <see cref="Wait"/> wait no
/// longer, but a later success still counts. After the second, the game stops trying. The game can be played without the server.
/// </summary>
public sealed class WembleServerCommunicationInitialization(JwtContainer container, string serverBaseUrl, JwtServerConfig config)
{
    TaskCompletionSource<bool> connectionResult = new();
    int setupCount;

    /// <summary>Whether the game has connected or failed to.</summary>
    public bool IsJwtInitializationDone => connectionResult.Task.IsCompleted;
    public bool IsJwtSuccessfullyInitialized { get; private set; }

    /// <returns>True if the game has connected.</returns>
    internal async Task<bool> Wait()
    {
        await connectionResult.Task;
        return IsJwtSuccessfullyInitialized;
    }

    /// <summary>Tries to connect to the server. If the internet isn't reachable, reports a failure at once.</summary>
    public void Setup()
    {
        if (IsJwtInitializationDone) connectionResult = new();  // later callers of Wait() wait for the new attempt
        IsJwtSuccessfullyInitialized = false;
        var handler = new WembleJwtRequestHandler(serverBaseUrl);
        if (handler.HttpRequestHandler.IsReachable) StartConnecting(handler);
        else
        {
            container.Run.Note("Internet Is Not Reachable So the jwt is not initialized");
            connectionResult.SetResult(false);
        }
    }

    void StartConnecting(WembleJwtRequestHandler handler)
    {
        setupCount++;
        int setupNumber = setupCount;  // both tasks below end when a newer call of this method has raised the count
        container.Run.Watch(TryToRefreshCredentials(handler, setupNumber), "the start-up at the server");
        container.Run.Watch(CountDown(setupNumber), "the countdown of the start-up");
    }

    /// <summary>Signs in, with several attempts if needed. Reports a failure when all have failed or the time is up.</summary>
    async Task TryToRefreshCredentials(WembleJwtRequestHandler handler, int setupNumber)
    {
        container.Run.Note($"StartTryingToRefreshCredentials {new string('*', 45)}");
        bool isTimeLeft = true;
        container.DelayCallback(config.tryingTimeoutDurationSeconds, () =>
        {
            isTimeLeft = false;
            ReportFailure(setupNumber);  // has no effect if the game has connected by then
        });
        int maxAttempts = Math.Max(1, config.maxTryCount);
        for (int attempt = 1; attempt <= maxAttempts; attempt++)
        {
            bool isSignedIn = await handler.RefreshCredentials();
            if (!isTimeLeft || setupNumber != setupCount) return;  // a failure was reported, or a newer call of Setup has begun
            if (isSignedIn)
            {
                ReportSuccess(handler);
                return;
            }
        }
        ReportFailure(setupNumber);
    }

    /// <summary>If the game hasn't connected after some seconds, reports a failure, so that the game goes on without the server.</summary>
    async Task CountDown(int setupNumber)
    {
        // Wait in steps of a second, to log each of them.
        for (int secondsLeft = config.jwtInitializationTimeoutInSec; secondsLeft > 0; secondsLeft--)
        {
            if (setupNumber != setupCount || IsJwtInitializationDone) return;  // a newer call of Setup has begun, or this one is done
            container.Run.Note($"CountDown jwt Initialization, RemainedTime:{secondsLeft}");
            await Task.Delay(TimeSpan.FromSeconds(1), container.Run.Clock);
        }
        ReportFailure(setupNumber);
    }

    void ReportSuccess(WembleJwtRequestHandler handler)
    {
        container.Publish(handler);
        IsJwtSuccessfullyInitialized = true;
        connectionResult.TrySetResult(true);
        container.RaiseConnected();
    }

    /// <summary>Ignored if the result is already known, or if a newer call of <see cref="Setup"/> has begun.</summary>
    void ReportFailure(int setupNumber)
    {
        if (setupNumber == setupCount) connectionResult.TrySetResult(false);
    }
}
