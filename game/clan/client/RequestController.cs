using Wemble.Online;

namespace Wemble.Clan;

/// <summary>Sends a request and hands over its record. Every answer is null for success, and else the failure.</summary>
static class RequestController
{
    /// <summary>Any 2xx will do, whatever its body.</summary>
    public static async Task<ClanFailureResponse?> Send(JWTRequest request) =>
        await MainServer.Send<object>(request) is var reply && reply.IsShowingSuccess() ? null : new(reply);

    /// <param name="whenEmpty">For the few replies where no record has a meaning. One that can't be read never has.</param>
    public static async Task<ClanFailureResponse?> Read<T>(JWTRequest request, Action<T> write, Action? whenEmpty = null) where T : class
    {
        var reply = await MainServer.Send<T>(request);
        if (reply.ParsedBody is { } record) write(record);
        else if (whenEmpty != null && reply.IsShowingSuccess() && reply.RawBody.Trim() is "" or "null") whenEmpty();
        else return new(reply);
        return null;
    }
}
