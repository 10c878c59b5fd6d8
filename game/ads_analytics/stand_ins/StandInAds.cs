namespace Wemble.AdsAnalytics;

/// <summary>How the stand-ins of the ad networks behave in this run.</summary>
public sealed class StandInAds(Run run)
{
    Dictionary<AdvertiseServices, StandInSwitches> All => run.Get<Assets>().Load<Dictionary<AdvertiseServices, StandInSwitches>>("data/AdNetworks/StandIns")!;

    /// <summary>Every film counts as watched the moment it opens.</summary>
    public bool FilmsEndAtOnce { get; private set; }

    public IEnumerable<StandInSwitches> Networks => All.Values;

    public StandInSwitches Of(AdvertiseServices network) => All[network];

    /// <summary>Before the adverts start.</summary>
    public void Switch(Dictionary<AdvertiseServices, StandInSwitches> networks)
    {
        foreach (var (network, switches) in networks) All[network] = switches;
    }

    /// <summary>For tests and bots: the adverts are started, and a film is there and over inside the call that asks for it.</summary>
    public void EndAtOnce()
    {
        using var here = run.Enter();
        FilmsEndAtOnce = true;
        foreach (var network in All.Values) network.LoadSeconds = 0;
        AdHandler.Initialize();
    }
}

/// <summary>All that can go wrong at a network.</summary>
public sealed class StandInSwitches
{
    public bool StartFails;
    public double StartSeconds, LoadSeconds;

    /// <summary>The share of requests that get an advert.</summary>
    public double FillRate = 1;

    /// <summary>A show fails with these words; null: it doesn't.</summary>
    public string? ErrorBeforeOpening, ErrorAfterOpening;

    public bool NeverAnswers, AnswersTwice;
}
