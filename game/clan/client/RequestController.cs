using Wemble.Online;

namespace Wemble.Clan;

/// <summary>Sends requests to the teams' server. The methods return null if the request has succeeded, and the failure otherwise.</summary>
static class RequestController
{
    /// <summary>Sends a request whose reply isn't needed.</summary>
    public static async Task<ClanFailureResponse?> Send(JWTRequest request)
    {
        var reply = await MainServer.Send<object>(request);
        return reply.IsShowingSuccess() ? null : new(reply);
    }

    /// <summary>Sends a request and passes the reply to <paramref name="onReply"/>.</summary>
    /// <param name="whenEmpty">Called if the server answers with an empty body. Without this function, an empty body is a failure.</param>
    public static async Task<ClanFailureResponse?> SendAndRead<T>(JWTRequest request, Action<T> onReply, Action? whenEmpty = null)
        where T : class
    {
        var reply = await MainServer.Send<T>(request);
        if (reply.ParsedBody != null)
        {
            onReply(reply.ParsedBody);
            return null;
        }
        bool isEmpty = reply.IsShowingSuccess() && (reply.RawBody.Trim() is "" or "null");
        if (isEmpty && whenEmpty != null)
        {
            whenEmpty();
            return null;
        }
        return new(reply);
    }
}
