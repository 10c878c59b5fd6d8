namespace Wemble.Online;

/// <summary>
/// A request to the main server. It always asks for Persian texts. With them the server sends the keys of its texts, by which the game
/// finds them in the player's language.
/// </summary>
public class JWTRequest : HttpRequest
{
    public JWTRequest(string path, HttpMethod method, bool needsAccessCredentials = true, object? body = null) : base(path, method, body)
    {
        NeedsAccessCredentials = needsAccessCredentials;
        Headers["Accept-Language"] = "fa";
    }

    public bool NeedsAccessCredentials { get; }
}

/// <summary>The two tokens of an account: one for requests, one to refresh it. SAVE: don't rename the members.</summary>
public sealed record JWTCredentials(string? AccessKey, string? RefreshKey)
{
    internal bool IsValid => AccessKey != null && RefreshKey != null;

    public override string ToString() => nameof(JWTCredentials);
}
