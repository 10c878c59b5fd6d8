namespace Wemble.AdsAnalytics;

/// <summary>Who delivers moves to the front, who fails loses health, and after every show the order is drawn anew.</summary>
public sealed class AdService(Run run) : IAdService
{
    const double SecondsToOpen = 10;

    readonly List<AdMediationData> initialized = [];
    readonly Dictionary<AdPlace, Action?> finishedOf = [];
    List<AdMediationData> active = [];
    List<AdMediationConfigModel>? configs;
    AdShow? opening;

    public IReadOnlyList<AdMediationData> ActiveMediations => active;
    public AdMediationData? ActiveMediation => active.FirstOrDefault();
    public bool IsOpening => opening is { IsAwaited: true };

    public void Initialize(AdServiceConfig? config)
    {
        if (configs != null) return;
        configs = config?.Configs ?? [];
        if (configs.Count == 0) run.Note("AdServiceConfig is null or Empty");
        foreach (var entry in configs)
        {
            if (CreateAdMediation(entry.MediationType) is not { } mediation) continue;
            var network = new AdMediationData(entry, mediation);
            Initialize(network);
        }
    }

    /// <summary>If a network's library throws, the game starts without that network.</summary>
    void Initialize(AdMediationData network)
    {
        try { network.Mediation.Initialize(() => Join(network), () => run.Note($"AdMediation: {network.ServiceName} failed to initialize.")); }
        catch (Exception e) { run.Report(e, LibraryOf(network)); }
    }

    IAdMediation? CreateAdMediation(AdvertiseServices name)
    {
        var sdks = run.Get<AdSdks>();
        if (name == AdvertiseServices.ADIVERY) return new AdiveryMediation(run, sdks.Adivery);
        if (name == AdvertiseServices.TAPSELL) return new TapsellMediation(run, sdks.Tapsell);
        if (name != AdvertiseServices.APPODEAL) run.Note("AdMediation not set in CreateAdMediation().");
        return null;
    }

    void Join(AdMediationData network)
    {
        if (initialized.Contains(network)) return;
        active.Add(network);
        initialized.Add(network);
    }

    public bool IsCached(AdPlace place)
    {
        if (ActiveMediation is not { } network) return false;
        try { return network.Mediation.IsCached(place); }
        catch (Exception e)
        {
            run.Report(e, LibraryOf(network));
            return false;
        }
    }

    public void CancelRequest(AdPlace place) => finishedOf[place] = null;

    public async Task<bool> Request(AdPlace place, Action? finished)
    {
        finishedOf[place] = finished;
        run.Note($"AdMediation: Request for {place}.");
        bool isDelivered = await AskInTurn(place);
        finishedOf[place]?.Invoke();
        return isDelivered;
    }

    /// <summary>Other requests change the list meanwhile: it is read anew at each step.</summary>
    async Task<bool> AskInTurn(AdPlace place)
    {
        for (int position = 0; position < active.Count;)
        {
            var network = active[position];
            run.Note($"AdMediation: Trying '{network.ServiceName}' for '{place}'.");
            bool isDelivered = await Ask(network, place);
            run.Note($"AdMediation: '{network.ServiceName}' responded with '{isDelivered}'.");
            if (isDelivered)
            {
                active.Remove(network);
                active.Insert(0, network);
                return true;
            }
            if (ReduceMediationHealthOrRefill(network)) return false;
            if (active.Contains(network)) position++;
        }
        return false;
    }

    /// <summary>A library that throws has not delivered, and the next network gets its turn.</summary>
    async Task<bool> Ask(AdMediationData network, AdPlace place)
    {
        try { return await AdMediationTaskHelper.Within(network.Timeout, limit => network.Mediation.Request(place, limit)) == true; }
        catch (Exception e)
        {
            run.Report(e, LibraryOf(network));
            return false;
        }
    }

    /// <returns>True when it was the last one, and all are back.</returns>
    bool ReduceMediationHealthOrRefill(AdMediationData network)
    {
        if (--network.Hp > 0) return false;
        bool wasActive = active.Remove(network), isEmpty = active.Count == 0;
        if (isEmpty) RefillActiveMediations();
        run.Note(wasActive
            ? $"AdMediations: {network.ServiceName} was removed from the list of active mediations."
            : $"AdMediations: Failed to remove {network.ServiceName} from the list of active mediations.");
        return isEmpty;
    }

    void RefillActiveMediations()
    {
        foreach (var entry in configs!)
            foreach (var network in initialized.Where(network => network.ServiceName == entry.MediationType).Except(active).ToArray())
            {
                network.Hp = entry.Hp;
                active.Add(network);
            }
    }

    public async Task<bool> Show(AdPlace place, Action? opened, Action<AdvertiseServices>? earned, Action? closed, Action<AdErrorType>? failed)
    {
        if (IsOpening) return false;
        if (ActiveMediation is not { } network)
        {
            failed?.Invoke(AdErrorType.Unknown);
            run.Note("AdMediation: No active ad mediation.");
            return false;
        }
        run.Note($"AdMediation: Trying '{network.ServiceName}' to show '{place}'");
        opening = new(run, network.ServiceName, place, opened, earned, closed, failed);
        bool hasOpened = await Open(opening, network, place);
        if (!hasOpened) ReduceMediationHealthOrRefill(network);
        active = run.Get<MediationOrderCalculator>().RecalculateMediationOrder(active);
        return hasOpened;
    }

    async Task<bool> Open(AdShow show, AdMediationData network, AdPlace place)
    {
        try
        {
            if (!network.Mediation.Show(place, show.Callbacks))
            {
                opening = null;
                return false;
            }
        }
        catch (Exception e)
        {
            show.Fail(AdErrorType.InternalError);
            run.Report(e, LibraryOf(network));
        }
        return await show.OpensWithin(SecondsToOpen);
    }

    static string LibraryOf(AdMediationData network) => $"the library of {network.ServiceName}";
}
