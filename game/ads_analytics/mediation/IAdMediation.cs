namespace Wemble.AdsAnalytics;

/// <summary>One network, as the mediation drives it.</summary>
public interface IAdMediation
{
    /// <summary>One of the two is called, now or later.</summary>
    void Initialize(Action succeeded, Action failed);

    /// <returns>True once an advert is ready.</returns>
    Task<bool> Request(AdPlace place, CancellationToken limit);

    /// <summary>All that follows is told through the callbacks, however late or often the network tells it.</summary>
    /// <returns>False with nothing loaded: nobody is called.</returns>
    bool Show(AdPlace place, AdCallbacks callbacks);

    bool IsCached(AdPlace place);
}

/// <param name="Earned">A film was watched to its end, and <paramref name="Closed"/> does not follow; an interstitial was clicked.</param>
public sealed record AdCallbacks(Action Opened, Action Earned, Action Closed, Action<AdErrorType> Failed);
