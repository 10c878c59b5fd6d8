namespace Wemble.Online;

/// <summary>A request to the main server. Most requests need the access token of the game's account.</summary>
public class JWTRequest : HttpRequest
{
    public JWTRequest(string path, HttpMethod method, bool needsAccessCredentials = true, object? body = null) : base(path, method, body)
    {
        NeedsAccessCredentials = needsAccessCredentials;

        // Always Persian: the server also sends the key of each text, by which the game finds it in the player's language.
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
