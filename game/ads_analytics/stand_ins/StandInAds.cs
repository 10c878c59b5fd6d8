namespace Wemble.AdsAnalytics;

/// <summary>Controls how the stand-ins of the ad networks behave in this run.</summary>
public sealed class StandInAds(Run run)
{
    Dictionary<AdvertiseServices, StandInSwitches> SwitchesByNetwork =>
        run.Get<Assets>().Load<Dictionary<AdvertiseServices, StandInSwitches>>("data/AdNetworks/StandIns")!;

    /// <summary>Whether adverts aren't shown, but count as watched as soon as they open.</summary>
    public bool FilmsEndAtOnce { get; private set; }

    public IEnumerable<StandInSwitches> AllSwitches => SwitchesByNetwork.Values;

    public StandInSwitches SwitchesOf(AdvertiseServices network) => SwitchesByNetwork[network];

    /// <summary>Replaces the switches of some networks. This must be done before the adverts start.</summary>
    public void ReplaceSwitches(Dictionary<AdvertiseServices, StandInSwitches> networks)
    {
        foreach (var (network, switches) in networks) SwitchesByNetwork[network] = switches;
    }

    /// <summary>
    /// For tests and bots. Starts the adverts, and makes each of them load and end at once: the player has the reward when the call that
    /// asks for the advert returns.
    /// </summary>
    public void EndAtOnce()
    {
        using var here = run.Enter();
        FilmsEndAtOnce = true;
        foreach (var switches in SwitchesByNetwork.Values) switches.LoadSeconds = 0;
        AdHandler.Initialize();
    }
}

/// <summary>How long a stand-in takes, and in which ways it fails, to test how the game handles that.</summary>
public sealed class StandInSwitches
{
    public bool StartFails;
    public double StartSeconds, LoadSeconds;

    /// <summary>The share of requests for which an advert is loaded, from 0 to 1.</summary>
    public double FillRate = 1;

    /// <summary>If one of these is set, each advert fails with it as the error message, before it opens or while it runs.</summary>
    public string? ErrorBeforeOpening, ErrorAfterOpening;

    public bool NeverAnswers, AnswersTwice;
}
