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

    /// <summary>Sends a request that only reads.</summary>
    public Task<ClanFailureResponse?> Fetch(JWTRequest request) => Send(request, isChange: false);

    /// <summary>Sends a request that changes something, and whose reply contains the new model.</summary>
    public Task<ClanFailureResponse?> SendChange(JWTRequest request) => Send(request, isChange: true);

    /// <summary>Call it after a change whose reply doesn't contain the model. Replies to earlier requests are outdated then.</summary>
    public void IgnoreEarlierRequests() => changeCount++;

    Task<ClanFailureResponse?> Send(JWTRequest request, bool isChange)
    {
        int countAtStart = changeCount;

        void WriteUnlessOutdated(Action writeReply)
        {
            bool isOutdatedRead = !isChange && changeCount != countAtStart;  // the model was changed after the read had begun
            if (isOutdatedRead) return;
            if (isChange) changeCount++;
            writeReply();
        }

        Action? writeEmptyReply = whenEmpty == null ? null : () => WriteUnlessOutdated(whenEmpty);
        return RequestController.SendAndRead<T>(request, reply => WriteUnlessOutdated(() => write(reply)), writeEmptyReply);
    }
}
