namespace Wemble.AdsAnalytics;

/// <summary>
/// The mediation: loads and shows adverts through several ad networks. A network that has loaded an advert moves to the front of the list.
/// A network that fails loses health, and is removed from the list when it has none left. After each show, the order is drawn again.
/// </summary>
public sealed class AdService(Run run) : IAdService
{
    const double MaxSecondsToOpen = 10;

    readonly List<AdMediationData> startedNetworks = [];

    /// <summary>For each placement, the callback of its newest request.</summary>
    readonly Dictionary<AdPlace, Action?> finishedCallbacks = [];

    /// <summary>The networks that are asked for adverts, in this order.</summary>
    List<AdMediationData> activeNetworks = [];
    List<AdMediationConfigModel>? configs;
    AdShow? lastShow;

    public IReadOnlyList<AdMediationData> ActiveMediations => activeNetworks;
    public AdMediationData? ActiveMediation => activeNetworks.FirstOrDefault();
    public bool IsOpening => lastShow is { IsOpening: true };

    public void Initialize(AdServiceConfig? config)
    {
        if (configs != null) return;
        configs = config?.Configs ?? [];
        if (configs.Count == 0) run.Note("AdServiceConfig is null or Empty");
        foreach (var entry in configs)
        {
            var mediation = CreateAdMediation(entry.MediationType);
            if (mediation != null) StartNetwork(new AdMediationData(entry, mediation));
        }
    }

    /// <summary>If a network's library throws, the game starts without that network.</summary>
    void StartNetwork(AdMediationData network)
    {
        try { network.Mediation.Initialize(OnSucceeded, OnFailed); }
        catch (Exception e) { run.Report(e, LibraryOf(network)); }

        void OnSucceeded() => AddNetwork(network);
        void OnFailed() => run.Note($"AdMediation: {network.ServiceName} failed to initialize.");
    }

    IAdMediation? CreateAdMediation(AdvertiseServices name)
    {
        var sdks = run.Get<AdSdks>();
        if (name == AdvertiseServices.ADIVERY) return new AdiveryMediation(run, sdks.Adivery);
        if (name == AdvertiseServices.TAPSELL) return new TapsellMediation(run, sdks.Tapsell);

        // The configuration may name Appodeal, but the mediation doesn't use it.
        if (name != AdvertiseServices.APPODEAL) run.Note("AdMediation not set in CreateAdMediation().");
        return null;
    }

    void AddNetwork(AdMediationData network)
    {
        if (startedNetworks.Contains(network)) return;  // some libraries report their start twice
        activeNetworks.Add(network);
        startedNetworks.Add(network);
    }

    public bool IsCached(AdPlace place)
    {
        var network = ActiveMediation;
        if (network == null) return false;
        try { return network.Mediation.IsCached(place); }
        catch (Exception e)
        {
            run.Report(e, LibraryOf(network));
            return false;
        }
    }

    public void CancelRequest(AdPlace place) => finishedCallbacks[place] = null;

    public async Task<bool> Request(AdPlace place, Action? finished)
    {
        finishedCallbacks[place] = finished;
        run.Note($"AdMediation: Request for {place}.");
        bool isLoaded = await RequestFromAllNetworks(place);
        finishedCallbacks[place]?.Invoke();
        return isLoaded;
    }

    /// <summary>Asks the networks one after another, until one has loaded an advert.</summary>
    async Task<bool> RequestFromAllNetworks(AdPlace place)
    {
        // No foreach, because other requests may change the list while this one waits.
        int position = 0;
        while (position < activeNetworks.Count)
        {
            var network = activeNetworks[position];
            run.Note($"AdMediation: Trying '{network.ServiceName}' for '{place}'.");
            bool isLoaded = await RequestFrom(network, place);
            run.Note($"AdMediation: '{network.ServiceName}' responded with '{isLoaded}'.");
            if (isLoaded)
            {
                // Adverts are always shown by the first network.
                activeNetworks.Remove(network);
                activeNetworks.Insert(0, network);
                return true;
            }

            // A network that fails too often is removed. If it was the last one, all networks are active again for the next request.
            bool wasLastActive = ReduceMediationHealthOrRefill(network);
            if (wasLastActive) return false;
            if (activeNetworks.Contains(network)) position++;  // if it was removed, the next network has moved to this position
        }
        return false;
    }

    /// <returns>False if the network has no advert, takes too long or throws.</returns>
    async Task<bool> RequestFrom(AdMediationData network, AdPlace place)
    {
        try
        {
            bool? isLoaded = await AdMediationTaskHelper.WithTimeout(network.Timeout,
                cancellation => network.Mediation.Request(place, cancellation));
            return isLoaded == true;
        }
        catch (Exception e)
        {
            run.Report(e, LibraryOf(network));
            return false;
        }
    }

    /// <summary>Called when a network has failed. Removes it from the active networks if it has no health left.</summary>
    /// <returns>True if no active network was left. All networks are active again then.</returns>
    bool ReduceMediationHealthOrRefill(AdMediationData network)
    {
        network.Hp--;
        if (network.Hp > 0) return false;
        bool wasActive = activeNetworks.Remove(network);  // another request may have removed it already
        bool isNoneLeft = activeNetworks.Count == 0;
        if (isNoneLeft) RefillActiveMediations();
        run.Note(wasActive
            ? $"AdMediations: {network.ServiceName} was removed from the list of active mediations."
            : $"AdMediations: Failed to remove {network.ServiceName} from the list of active mediations.");
        return isNoneLeft;
    }

    /// <summary>
    /// Called when no network is active any more. Makes all of them active again, in the order of the configuration and with full health.
    /// </summary>
    void RefillActiveMediations()
    {
        foreach (var entry in configs!)
        {
            // If an earlier entry has named the same network, it is active again already.
            var missing = startedNetworks.Where(network => network.ServiceName == entry.MediationType).Except(activeNetworks).ToArray();
            foreach (var network in missing)
            {
                network.Hp = entry.Hp;
                activeNetworks.Add(network);
            }
        }
    }

    public async Task<bool> Show(
        AdPlace place, Action? opened, Action<AdvertiseServices>? rewardedOrClicked, Action? closed, Action<AdErrorType>? failed)
    {
        if (IsOpening) return false;
        var network = ActiveMediation;
        if (network == null)
        {
            failed?.Invoke(AdErrorType.Unknown);
            run.Note("AdMediation: No active ad mediation.");
            return false;
        }
        run.Note($"AdMediation: Trying '{network.ServiceName}' to show '{place}'");
        var show = new AdShow(run, network.ServiceName, place, opened, rewardedOrClicked, closed, failed);
        lastShow = show;
        bool hasOpened = await Open(show, network, place);
        if (!hasOpened) ReduceMediationHealthOrRefill(network);
        activeNetworks = run.Get<MediationOrderCalculator>().RecalculateMediationOrder(activeNetworks);
        return hasOpened;
    }

    async Task<bool> Open(AdShow show, AdMediationData network, AdPlace place)
    {
        try
        {
            bool isLoaded = network.Mediation.Show(place, show.Callbacks);
            if (!isLoaded)
            {
                lastShow = null;  // no callback will end this show, so it must not count as opening
                return false;
            }
        }
        catch (Exception e)
        {
            show.OnFailed(AdErrorType.InternalError);
            run.Report(e, LibraryOf(network));
        }

        // If the show has already failed, this returns at once.
        return await show.WaitUntilOpened(MaxSecondsToOpen);
    }

    static string LibraryOf(AdMediationData network) => $"the library of {network.ServiceName}";
}
