namespace Wemble.LocalServices;

/// <summary>
/// Thrown to refuse a request. The reply has the reason in Persian as "detail", and its key in content/texts as "term", so that the game
/// can show it in the player's language.
/// </summary>
class Refusal(int status, string term) : Exception(term)
{
    public int Status => status;

    public static Refusal BadRequest => new(400, "Server/BadRequest");
    public static Refusal NotSignedIn => new(401, "Server/NotSignedIn");
    public static Refusal NotFound => new(404, "Server/NotFound");

    public virtual Reply ToReply(World world) => Reply.Of(new { detail = world.Content.Term(Message), term = Message }, status);
}
