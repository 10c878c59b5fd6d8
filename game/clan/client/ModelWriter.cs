using Wemble.Online;

namespace Wemble.Clan;

/// <summary>
/// Writes the replies of the server into a model. If a request changes something while an earlier one is still fetching the model, the
/// earlier reply is outdated. It is ignored, because it would undo the change.
/// </summary>
/// <param name="write">Writes a reply into the model.</param>
/// <param name="whenEmpty">Called for an empty reply. Null: an empty reply is a failure.</param>
sealed class ModelWriter<T>(Action<T> write, Action? whenEmpty = null) where T : class
{
    int changeCount;

    /// <summary>Fetches the model from the server.</summary>
    public Task<ClanFailureResponse?> Fetch(JWTRequest request)
    {
        int changeCountBefore = changeCount;
        return Send(request, reply =>
        {
            bool isOutdated = changeCount != changeCountBefore;
            if (!isOutdated) WriteReply(reply);
        });
    }

    /// <summary>Sends a request that changes the model on the server. The reply contains the new model.</summary>
    public Task<ClanFailureResponse?> SendChange(JWTRequest request) => Send(request, reply =>
    {
        IgnoreRunningFetches();
        WriteReply(reply);
    });

    /// <summary>Call it after each change that wasn't sent with <see cref="SendChange"/>.</summary>
    public void IgnoreRunningFetches() => changeCount++;

    /// <summary>Sends a request and passes on the reply. An empty reply is passed on as null.</summary>
    Task<ClanFailureResponse?> Send(JWTRequest request, Action<T?> onReply) =>
        RequestController.SendAndRead<T>(request, onReply, whenEmpty == null ? null : () => onReply(null));

    void WriteReply(T? reply)
    {
        if (reply != null) write(reply);
        else whenEmpty!();
    }
}
