namespace Wemble.AdsAnalytics;

/// <summary>What a network calls this game and its placements: content/data/AdNetworks/AdAccounts.json.</summary>
sealed class AdAccount
{
    public string AppKey { get; init; } = "";
    public string Signature { get; init; } = "";
    public Dictionary<string, string> Placements { get; init; } = [];

    public static AdAccount At(AdvertiseServices network) =>
        Run.Current.Get<Assets>().Load<Dictionary<AdvertiseServices, AdAccount>>("data/AdNetworks/AdAccounts")![network];

    public string IdOf(AdPlace place) => Placements.GetValueOrDefault(place.Name) ?? throw new ArgumentOutOfRangeException(nameof(place), place, "The account has no such placement.");

    /// <summary>An id that nobody knows counts as the hearts'.</summary>
    public VideoAdType KindOf(string id) => Enum.TryParse(Placements.FirstOrDefault(place => place.Value == id).Key, out VideoAdType kind) ? kind : VideoAdType.Heart;
}
