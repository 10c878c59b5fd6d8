namespace Wemble.LocalServices;

/// <summary>Thrown by a handler: a 4xx with the Persian text under "detail", and its term, which the game shows in the player's language.</summary>
class Refusal(int status, string term) : Exception(term)
{
    public int Status => status;

    public static Refusal BadRequest => new(400, "Server/BadRequest");
    public static Refusal NotSignedIn => new(401, "Server/NotSignedIn");
    public static Refusal NotFound => new(404, "Server/NotFound");

    public virtual Reply ToReply(World world) => Reply.Of(new { detail = world.Content.Term(Message), term = Message }, status);
}
