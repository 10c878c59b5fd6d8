namespace Wemble.AdsAnalytics;

/// <summary>
/// The game's account at an ad network: its keys, and the network's id for each placement. It is read from
/// content/data/AdNetworks/AdAccounts.json.
/// </summary>
sealed class AdAccount
{
    public string AppKey { get; init; } = "";
    public string Signature { get; init; } = "";

    /// <summary>The network's ids, by the name of the placement.</summary>
    public Dictionary<string, string> Placements { get; init; } = [];

    public static AdAccount At(AdvertiseServices network) =>
        Run.Current.Get<Assets>().Load<Dictionary<AdvertiseServices, AdAccount>>("data/AdNetworks/AdAccounts")![network];

    public string IdOf(AdPlace place) =>
        Placements.GetValueOrDefault(place.Name)
        ?? throw new ArgumentOutOfRangeException(nameof(place), place, "The account has no such placement.");

    /// <returns>The placement with this id. For an unknown id, it is <see cref="VideoAdType.Heart"/>.</returns>
    public VideoAdType TypeOf(string id)
    {
        string? name = Placements.FirstOrDefault(placement => placement.Value == id).Key;
        return Enum.TryParse(name, out VideoAdType type) ? type : VideoAdType.Heart;
    }
}
