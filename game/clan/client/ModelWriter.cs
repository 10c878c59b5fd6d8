using Wemble.Online;

namespace Wemble.Clan;

/// <summary>Writes one model from replies that may overtake each other: a fetch that left before a change was answered would undo that change.</summary>
sealed class ModelWriter<T>(Action<T> write, Action? whenEmpty = null) where T : class
{
    int changes;

    public Task<ClanFailureResponse?> Fetch(JWTRequest request)
    {
        int before = changes;
        return Read(request, isNews: () => changes == before);
    }

    public Task<ClanFailureResponse?> Change(JWTRequest request) => Read(request, isNews: () =>
    {
        NoteChange();
        return true;
    });

    /// <summary>For a change whose reply does not bring the model.</summary>
    public void NoteChange() => changes++;

    Task<ClanFailureResponse?> Read(JWTRequest request, Func<bool> isNews)
    {
        void IfNews(Action take)
        {
            if (isNews()) take();
        }
        return RequestController.Read<T>(request, reply => IfNews(() => write(reply)), whenEmpty == null ? null : () => IfNews(whenEmpty));
    }
}
