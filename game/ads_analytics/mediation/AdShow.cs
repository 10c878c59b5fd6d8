namespace Wemble.AdsAnalytics;

/// <summary>One advert on the screen. Whatever its network says, and how often: it opens once, earns once and ends once.</summary>
sealed class AdShow(Run run, AdvertiseServices network, AdPlace place, Action? opened, Action<AdvertiseServices>? earned, Action? closed, Action<AdErrorType>? failed)
{
    bool hasEarned;

    public bool HasOpened { get; private set; }
    public bool IsOver { get; set; }

    public AdCallbacks Callbacks => new(Open, Earn, Close, Fail);

    void Open()
    {
        if (HasOpened || IsOver) return;
        HasOpened = true;
        run.Note($"AdMediation: '{network}' opened '{place}' ad.");
        opened?.Invoke();
    }

    void Earn()
    {
        if (hasEarned || IsOver) return;
        (hasEarned, IsOver) = (true, place.IsRewarded);
        run.Note(place.IsRewarded ? $"AdMediation: '{network}' rewarded for '{place}' ad." : $"AdMediation: '{network}' rewarded for ad '{place}'");
        earned?.Invoke(network);
    }

    void Close()
    {
        if (IsOver) return;
        IsOver = true;
        closed?.Invoke();
    }

    void Fail(AdErrorType error)
    {
        if (IsOver) return;
        IsOver = true;
        run.Note($"AdMediation: '{network}' failed to show ad '{place}'");
        failed?.Invoke(error);
    }
}
