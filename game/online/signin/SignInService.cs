namespace Wemble.Online;

public enum SignInStatus
{
    SuccessCached = -1, Success = 0, ApiNotConnected = 1, Canceled = 2, Interrupted = 3, InvalidAccount = 4, Timeout = 5, DeveloperError = 6, InternalError = 7,
    NetworkError = 8, Error = 9,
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

/// <summary>Who has signed in, with the id token that other services trust.</summary>
public sealed record SocialAuthData(string id, string email, string token)
{
    public string UserName() => email.Split('@')[0];

    public override string ToString() => nameof(SocialAuthData);
}

/// <summary>Asks the player who they are, by <see cref="SignInPopup"/> and the server's identities.</summary>
public sealed class SignInService(Run run)
{
    const string AskAgainSoon = "Server/TooMany";
    const int MostTries = 5;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(30);

    SocialAuthData? last;

    /// <summary>For developers: every sign-in ends so.</summary>
    public SignInStatus? ForcedStatus { get; set; }

    /// <summary>For developers: it takes that long to begin; from 30 s on it times out.</summary>
    public double LateSeconds { get; set; }

    /// <summary>For developers: an error follows the answer, as some sign-in services do it.</summary>
    public bool AnswersTwice { get; set; }

    /// <returns>Null: the player has cancelled. The first answer counts.</returns>
    /// <exception cref="SignInException">It failed.</exception>
    public Task<SocialAuthData?> SignIn()
    {
        var first = new TaskCompletionSource<SocialAuthData?>();
        run.Watch(Answer(first), "the sign-in");
        return first.Task;
    }

    async Task Answer(TaskCompletionSource<SocialAuthData?> first)
    {
        try { first.TrySetResult(await AskThePlayer()); }
        catch (SignInException e) { first.TrySetException(e); }
        if (AnswersTwice && !first.TrySetException(new SignInException(SignInStatus.Error))) run.Note("A second answer to the sign-in is ignored.");
    }

    async Task<SocialAuthData?> AskThePlayer()
    {
        if (LateSeconds > 0) await BeLate();
        if (LateSeconds >= patience.TotalSeconds) throw new SignInException(SignInStatus.Timeout);
        if (ForcedStatus == SignInStatus.Canceled) return null;
        if (ForcedStatus is > SignInStatus.Success and var status) throw new SignInException(status);
        return last = await MainContainer.PopupManager.ShowDialog<SignInPopup>(SignInPopup.Path).Answer;
    }

    async Task BeLate()
    {
        using var waiting = Ui.Waiting.Show();
        await Task.Delay(TimeSpan.FromSeconds(Math.Min(LateSeconds, patience.TotalSeconds)), run.Clock);
    }

    /// <summary>Without a dialog: whoever has signed in during this run.</summary>
    public SocialAuthData SignInSilently() => last ?? throw new SignInException(SignInStatus.InvalidAccount);

    public void SignOut() => last = null;

    /// <summary>A server checks few passwords at once for one address. Where many players share it, they wait here for their turn, each for another while.</summary>
    internal static async Task<HttpResponse<TBody>> Ask<TBody>(string path, object body) where TBody : class
    {
        for (int tries = 1; ; tries++)
        {
            var response = await new HttpRequestHandler(ServerAddresses.Of("identity/").AbsoluteUri).SendRequestAsync<TBody>(new(path, HttpMethod.Post, body));
            if (response.RefusalTerm != AskAgainSoon || tries == MostTries) return response;
            await Task.Delay(TimeSpan.FromSeconds(tries * (.5 + Run.Current.VisualRandom.NextDouble())), Run.Current.Clock);
        }
    }
}
