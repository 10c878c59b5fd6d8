namespace Wemble.Online;

public enum SignInStatus
{
    SuccessCached = -1, Success = 0, ApiNotConnected = 1, Canceled = 2, Interrupted = 3, InvalidAccount = 4, Timeout = 5,
    DeveloperError = 6, InternalError = 7, NetworkError = 8, Error = 9,
}

public sealed class SignInException(SignInStatus status) : Exception($"The sign-in ended with {status}.")
{
    public SignInStatus Status => status;

    public string TextForThePlayer => status switch
    {
        SignInStatus.InvalidAccount => LocalizationTerms.Fixed.Account.GoogleAccountInvalid,
        SignInStatus.Timeout => LocalizationTerms.Fixed.Account.GoogleTimeout,
        SignInStatus.InternalError => LocalizationTerms.Fixed.Account.GoogleInternalError,
        SignInStatus.NetworkError => LocalizationTerms.Fixed.Account.GoogleNetworkError,
        _ => LocalizationTerms.Fixed.Account.GoogleUnknownError,
    };
}

/// <summary>The server's reply to a successful sign-in: the player's account.</summary>
/// <param name="token">Proves to other servers that the player owns the account.</param>
public sealed record SocialAuthData(string id, string email, string token)
{
    public string UserName() => email.Split('@')[0];

    public override string ToString() => nameof(SocialAuthData);
}

/// <summary>
/// Asks the player for their account, in the <see cref="SignInPopup"/>. Developers can make it fail or answer late, to test the callers.
/// </summary>
public sealed class SignInService(Run run)
{
    /// <summary>The server refuses a request with this term if too many come from the same address.</summary>
    const string ServerBusyTerm = "Server/TooMany";

    const int MaxAttempts = 5;

    static readonly TimeSpan timeout = TimeSpan.FromSeconds(30);

    SocialAuthData? lastSignedIn;

    /// <summary>For developers: how every sign-in ends. With null or a success, the player is asked as usual.</summary>
    public SignInStatus? ForcedStatus { get; set; }

    /// <summary>For developers: the delay before the dialog opens. After 30 seconds or more the sign-in fails with a timeout.</summary>
    public double LateSeconds { get; set; }

    /// <summary>For developers: reports an error after the actual result, as some sign-in services do. It must be ignored.</summary>
    public bool AnswersTwice { get; set; }

    /// <returns>Null if the player cancels.</returns>
    /// <exception cref="SignInException">The sign-in failed.</exception>
    public Task<SocialAuthData?> SignIn()
    {
        var result = new TaskCompletionSource<SocialAuthData?>();
        run.Watch(SignIn(result), "the sign-in");
        return result.Task;
    }

    async Task SignIn(TaskCompletionSource<SocialAuthData?> result)
    {
        try { result.TrySetResult(await AskPlayer()); }
        catch (SignInException e) { result.TrySetException(e); }
        if (!AnswersTwice) return;
        bool isSecondAccepted = result.TrySetException(new SignInException(SignInStatus.Error));
        if (!isSecondAccepted) run.Note("A second answer to the sign-in is ignored.");
    }

    async Task<SocialAuthData?> AskPlayer()
    {
        // Developers can delay the sign-in or make it fail.
        if (LateSeconds > 0) await Delay();
        if (LateSeconds >= timeout.TotalSeconds) throw new SignInException(SignInStatus.Timeout);
        if (ForcedStatus == SignInStatus.Canceled) return null;
        if (ForcedStatus > SignInStatus.Success) throw new SignInException(ForcedStatus.Value);  // all values above Success are failures

        var signedIn = await MainContainer.PopupManager.ShowDialog<SignInPopup>(SignInPopup.Path).Answer;
        lastSignedIn = signedIn;
        return signedIn;
    }

    async Task Delay()
    {
        using var waiting = Ui.Waiting.Show();
        await Task.Delay(TimeSpan.FromSeconds(Math.Min(LateSeconds, timeout.TotalSeconds)), run.Clock);
    }

    /// <summary>Returns the account of the last sign-in, without opening a dialog.</summary>
    public SocialAuthData SignInSilently() => lastSignedIn ?? throw new SignInException(SignInStatus.InvalidAccount);

    public void SignOut() => lastSignedIn = null;

    /// <summary>
    /// Sends a request to the server that manages the players' accounts. If the server refuses it because too many come from the same
    /// address, the request is repeated after a random delay.
    /// </summary>
    internal static async Task<HttpResponse<TBody>> Send<TBody>(string path, object body) where TBody : class
    {
        for (int attempt = 1; ; attempt++)
        {
            var server = new HttpRequestHandler(ServerAddresses.Of("identity/").AbsoluteUri);
            var response = await server.SendRequestAsync<TBody>(new(path, HttpMethod.Post, body));
            if (response.RefusalTerm != ServerBusyTerm || attempt == MaxAttempts) return response;
            double randomPart = Run.Current.VisualRandom.NextDouble();  // a number from GameRandom would change the next level's tiles
            double delaySeconds = attempt * (.5 + randomPart);
            await Task.Delay(TimeSpan.FromSeconds(delaySeconds), Run.Current.Clock);
        }
    }
}
