namespace Wemble.Online;

/// <summary>A request to the maker's API. The server is always asked for Persian; its terms bring the player's own language.</summary>
public class JWTRequest : HttpRequest
{
    public JWTRequest(string path, HttpMethod method, bool needsAccessCredentials = true, object? body = null) : base(path, method, body)
    {
        NeedsAccessCredentials = needsAccessCredentials;
        Headers["Accept-Language"] = "fa";
    }

    public bool NeedsAccessCredentials { get; }
}

/// <summary>SAVE: the members' names.</summary>
public sealed record JWTCredentials(string? AccessKey, string? RefreshKey)
{
    internal bool IsValid => AccessKey != null && RefreshKey != null;

    public override string ToString() => nameof(JWTCredentials);
}
