namespace Wemble.LocalServices;

/// <summary>
/// A refusal in the format of the game server. The game compares some of the messages letter by letter, so they must not change.
/// </summary>
sealed class GameServerError(int status, string message) : Refusal(status, message)
{
    /// <summary>Whether requests with this path belong to the game server's protocol.</summary>
    public static bool IsUsedFor(string path) => path.StartsWith("/v2/", StringComparison.Ordinal);

    /// <summary>Turns a plain refusal into one with a message of the game server.</summary>
    public static GameServerError From(Refusal refusal) => refusal as GameServerError ?? new(refusal.Status, refusal.Status switch
    {
        401 => "Auth token invalid",
        404 => "Not found.",
        413 => "The request is too large.",
        429 => "Too many requests.",
        _ => "The request is not understood.",
    });

    /// <summary>Besides the HTTP status, the reply has one of the game server's own error codes.</summary>
    public override Reply ToReply(World world)
    {
        int code = Status switch
        {
            401 => 16,         // not signed in
            403 => 7,          // not allowed
            404 => 5,          // not found
            409 => 6,          // exists already
            413 or 429 => 8,   // too much
            _ => 3,            // wrong arguments
        };
        return Reply.Of(new { code, message = Message }, Status);
    }
}
